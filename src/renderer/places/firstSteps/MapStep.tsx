import { D20Prop } from '@renderer/calendar/props';
import { Button, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import { guidePlace } from '../guidePlace';
import { openDrawWorld } from '../worldDrawing/openDrawWorld';
import { useIsFurtherMap } from './useIsFurtherMap';
import { Way, Ways } from './Ways';

/** The ways to a map of the world. */
export function MapStep({ onMake }: { onMake: () => void }) {
  const deskMap = useAnswer('desk:view')?.map;
  const isFurther = useIsFurtherMap();
  const [importMap, isImporting] = useOnce(async () => {
    const map = await act('map:importDialog');
    if (map) guidePlace.set({ step: 'regions', mapId: map.id, isMade: false });
  });
  return (
    <Ways
      lead="On a map everything has its place: shops, people, fights, and the party on its way. A rough outline will do for now."
      foot={
        !isFurther && (
          <>
            {deskMap && (
              <Button
                look="link"
                onClick={() =>
                  guidePlace.set({ step: 'regions', mapId: deskMap.id, isMade: false })
                }
              >
                Use the desk map, {deskMap.name}
              </Button>
            )}
            <Button look="link" onClick={() => guidePlace.set({ step: 'notes' })}>
              No map for now
            </Button>
          </>
        )
      }
    >
      <Way
        title="I have a map"
        picture="drawn"
        button={
          <Button disabled={isImporting} onClick={() => void importMap()}>
            Import a map or background image…
          </Button>
        }
      >
        <p>
          Use a picture of your own world map: a drawing, a scan or a map from a published setting
          (PNG, JPEG, WebP or GIF).
        </p>
        <p className="muted">Next, try out Find regions with AI, or create regions yourself.</p>
      </Way>
      <Way
        title="Create a basic map here"
        picture="world"
        isMain
        prop={<D20Prop />}
        button={
          <Button look="main" onClick={onMake}>
            Create a world map
          </Button>
        }
      >
        <p>
          Corvane can draw a world for you with seas, forests, mountains, deserts, farmland, cities,
          towns and villages.
        </p>
        <p className="muted">Don’t like the map? Roll another.</p>
      </Way>
      <Way
        title="Have the AI draw one"
        picture="city"
        button={<Button onClick={openDrawWorld}>Describe and draw…</Button>}
      >
        <p>Say what your world is like. The more you say, the closer the map comes.</p>
        <p className="muted">
          Uses the image service in AI services; online services charge per picture.
        </p>
      </Way>
    </Ways>
  );
}
