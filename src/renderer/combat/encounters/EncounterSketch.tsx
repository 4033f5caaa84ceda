import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { SketchDrawing } from '@renderer/battleMaps/sketch/SketchDrawing';
import { SketchEditor } from '@renderer/battleMaps/sketch/SketchEditor';
import { BATTLE_SKETCH_TOOLS } from '@renderer/battleMaps/sketch/tools';
import { Button } from '@renderer/kit';
import { changeSketch, SKETCH_SIZE } from '@renderer/store/editEncounter';
import { windowStore } from '@renderer/store/stores';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import type { EncounterView } from '@shared/combat/encounters';
import { Minimize2, Sparkles } from 'lucide-react';
import { PlannedFace } from './PlannedFace';

/** Whether the plan lies in the middle, until the window closes. */
const useLarge = windowStore(() => ({ isLarge: false }));
export const useLargeSketch = (): boolean => useLarge((s) => s.isLarge);
const enlarge = (isLarge: boolean) => useLarge.setState({ isLarge });

export const DrawMapButton = ({ encounterId }: { encounterId: string }) => (
  <Button
    icon={Sparkles}
    title="An AI draws it from the scene text and your sketch"
    onClick={() => openBattleMap({ kind: 'encounter', id: encounterId })}
  >
    Generate a map
  </Button>
);

/** The plan of a fight, small at the side; it is drawn in the middle. */
export function SmallSketch({ encounter: { sketch } }: { encounter: EncounterView }) {
  if (useLargeSketch()) {
    return (
      <>
        <p className="in-the-middle">The sketch lies in the middle.</p>
        <Button
          icon={Minimize2}
          onClick={async () => {
            if (await saveTypedTexts()) enlarge(false);
          }}
        >
          Minimize to the side
        </Button>
      </>
    );
  }
  const title = 'Draw the layout square by square in the middle';
  return (
    <>
      {sketch && (
        <button type="button" className="small-plan" title={title} onClick={() => enlarge(true)}>
          <SketchDrawing sketch={sketch} label="Battle map sketch" />
        </button>
      )}
      <Button title={title} onClick={() => enlarge(true)}>
        {sketch ? 'Go on sketching' : 'Sketch a map here'}
      </Button>
    </>
  );
}

/** The plan as large as fits, under those who fight on it. */
export function LargeSketch({ encounter }: { encounter: EncounterView }) {
  const { id, name, sketch, creatures } = encounter;
  return (
    <>
      <ul className="sketch-fighters">
        {creatures.map(({ entityId, name, count, notes, type, portrait }) => (
          <li key={entityId}>
            <PlannedFace type={type} {...portrait} />
            <span>
              <b>{count > 1 ? `${count} × ${name}` : name}</b>
              {notes}
            </span>
          </li>
        ))}
      </ul>
      <SketchEditor
        key={id}
        sketch={sketch}
        size={SKETCH_SIZE}
        tools={BATTLE_SKETCH_TOOLS}
        label={`Battle map sketch for ${name}`}
        onChange={(change) => changeSketch(id, change)}
      />
    </>
  );
}
