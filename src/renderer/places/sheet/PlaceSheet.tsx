import { Button, CardPicture, Icon, pictureOf, TypeEmblem } from '@renderer/kit';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useUnits } from '@renderer/store/useWindow';
import { distanceText } from '@shared/basics/units';
import { PLACE_KIND_LABELS, type RegionView } from '@shared/places/places';
import { labelPoint } from '@shared/places/regionAt';
import { LocateFixed } from 'lucide-react';
import { proposeMove, useMoveOn } from '../travel/travels';
import type { MapCamera } from '../view/MapCamera';
import { useMapSheet } from './mapPart';

/** On a phone the chosen place lies under the map, with the way there. */
export function PlaceSheet() {
  const { view, pickedId } = useMapSheet();
  const isPlanning = useMoveOn('sheet') !== null;
  const region = view.regions.find(({ id }) => id === pickedId);
  return region && !isPlanning && <Chosen key={region.id} region={region} />;
}

function Chosen({ region }: { region: RegionView }) {
  const { view, mode } = useMapSheet();
  const { answer: detail } = useAnswerOrFailure('region:detail', { regionId: region.id });
  const isHere = view.party?.locationId === region.locationId && !view.party.road;
  const open = (id: string) => usePhoneSheet.getState().open(id, 'other', 'half');
  return (
    <section className="place-sheet on-paper" aria-label={region.name}>
      <h2>{region.name}</h2>
      <p>
        {PLACE_KIND_LABELS[region.kind ?? 'region']}
        <FromParty region={region} />
      </p>
      {detail && detail.hereNow.length > 0 && (
        <div className="place-people">
          {detail.hereNow.map(({ id, cardId, name, type, portrait }) => (
            <button key={id} type="button" onClick={() => open(cardId)}>
              {portrait && pictureOf(portrait) ? (
                <CardPicture card={portrait} width={96} />
              ) : (
                <TypeEmblem type={type} size={30} />
              )}
              {name}
            </button>
          ))}
        </div>
      )}
      <div className="btn-row">
        <Button onClick={() => open(region.locationId)}>Card</Button>
        {view.map.kind === 'world' && view.party && (
          <Button
            look="main"
            disabled={isHere || mode !== 'view'}
            onClick={() => void proposeMove(view, labelPoint(region, view.regions))}
          >
            {isHere ? 'The party is here' : 'Move party here'}
          </Button>
        )}
      </div>
    </section>
  );
}

/** ", 32 miles from the party", as the crow flies. */
function FromParty({ region }: { region: RegionView }) {
  const { map, party, regions } = useMapSheet().view;
  const units = useUnits();
  if (!party || !map.widthKm || !map.width || party.locationId === region.locationId) return null;
  const [x, y] = labelPoint(region, regions);
  const km = (Math.hypot(x - party.x, y - party.y) / map.width) * map.widthKm;
  return `, ${distanceText(km, units)} from the party`;
}

/** Brings the party back into sight. */
export function ShowParty({ camera }: { camera: { current: MapCamera | null } }) {
  const { party } = useMapSheet().view;
  if (!party) return null;
  return (
    <button
      type="button"
      className="show-party"
      aria-label="Show the party"
      title="Show the party"
      onClick={() => camera.current?.centre([party.x, party.y])}
    >
      <Icon icon={LocateFixed} size={26} />
    </button>
  );
}
