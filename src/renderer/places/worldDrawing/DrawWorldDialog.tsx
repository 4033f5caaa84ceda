import { Field, Segments } from '@renderer/kit';
import { StoredFold } from '@renderer/kit/panels/StoredFold';
import { Choice } from '@renderer/pictures/drawing/Choice';
import { DrawingDialog } from '@renderer/pictures/drawing/DrawingDialog';
import { LayoutChoice } from '@renderer/pictures/drawing/LayoutChoice';
import { MoreWords } from '@renderer/pictures/drawing/MoreWords';
import { StudioSheet } from '@renderer/pictures/drawing/StudioSheet';
import { StyleExamples } from '@renderer/pictures/drawing/StyleExamples';
import { outlineForRequest } from '@renderer/pictures/drawing/strokes';
import { useStudio } from '@renderer/pictures/drawing/useStudio';
import { act } from '@renderer/store/useWindow';
import type { DrawnPicture } from '@shared/pictures/drawn';
import type { MapInfo } from '@shared/places/maps';
import { WORLD_CLIMATES } from '@shared/worlds/world';
import { FIRST_MAP_NAME, guidePlace } from '../guidePlace';
import { useWorldWords } from './useWorldWords';

const SHEET_RATIO = 1.5;

interface DrawWorldDialogProps {
  onKept: (map: MapInfo) => void;
  onClose: () => void;
}

/** Has a map of the world drawn to the game master's words, and to a sketch of its coasts. */
export function DrawWorldDialog({ onKept, onClose }: DrawWorldDialogProps) {
  const studio = useStudio('world:draw');
  const { service } = studio;
  const look = useWorldWords(service);
  const name = guidePlace.use((place) => place.mapName);
  const { world, setWorld, prompt, sentOutline } = look;

  const draw = () =>
    studio.ask({
      prompt,
      styleIds: look.styleIds,
      smaller: look.form.smaller,
      outline: outlineForRequest(sentOutline, SHEET_RATIO),
    });
  const keep = async ({ pendingId }: DrawnPicture) => {
    const kept = { pendingId, name: name.trim() || FIRST_MAP_NAME, widthKm: null };
    const map = await act('world:keep', kept);
    if (map) onKept(map);
    return map;
  };
  const told = (
    <>
      <Field
        id="world-description"
        label="Describe your world"
        hint="The more descriptive the better. Rather than “do not include roads”, write “only natural terrain”."
      >
        <textarea
          id="world-description"
          className="area"
          data-nothing-lost
          rows={4}
          maxLength={1500}
          placeholder="A long northern coast with a mountain spine down the left of the map, a great inland forest, a desert empire in the south…"
          value={world.description}
          onChange={({ target }) => setWorld({ description: target.value })}
        />
      </Field>
      <Choice
        id="world-drawn-climate"
        label="Climate"
        value={world.climate}
        choices={WORLD_CLIMATES}
        onChange={(climate) => setWorld({ climate })}
      />
      <div className="field">
        <span className="field-label">Style</span>
        <Segments
          label="Style"
          value={world.style}
          choices={[
            { value: 'painted', label: 'Painted' },
            { value: 'parchment', label: 'Inked parchment' },
          ]}
          onChange={(style) => setWorld({ style })}
        />
      </div>
      {service.plan && <LayoutChoice look={look} />}
      <StoredFold title="More" of="drawing a world" brief="examples, style, words being sent">
        {service.examples > 0 && <StyleExamples look={look} />}
        <MoreWords look={look} use={null} service={service} />
      </StoredFold>
    </>
  );
  return (
    <DrawingDialog
      studio={studio}
      title="Draw your world"
      label="Draw the map"
      what={sentOutline ? 'your words and your sketch' : 'your words'}
      prompt={prompt}
      told={told}
      name={
        <Field id="world-drawn-name" label="Map name">
          <input
            id="world-drawn-name"
            className="input"
            data-nothing-lost
            maxLength={200}
            value={name}
            onChange={({ target }) => guidePlace.set({ mapName: target.value })}
          />
        </Field>
      }
      onDraw={draw}
      onKeep={keep}
      keepLabel="Keep this map"
      onDecided={look.clear}
      onClose={onClose}
      easel={<StudioSheet look={look} studio={studio} ratio={SHEET_RATIO} />}
    />
  );
}
