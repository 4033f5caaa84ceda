import { Button, Empty, ScreenFrame, ScreenHeader, useSidePanel } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import type { EncountersView } from '@shared/combat/encounters';
import { EncounterBuilder } from './builder/EncounterBuilder';
import { useBuild } from './builder/useBuild';
import { EncounterEditor } from './EncounterEditor';
import { EncounterList } from './EncounterList';
import { newEncounter } from './encounterActions';

/** The list and the map lie on the table, the encounter on paper. */
export function EncountersScreen() {
  const view = useAnswer('encounters:view');
  const party = view && `${view.party.size} characters of level ${view.party.level}`;
  return (
    <ScreenFrame>
      <ScreenHeader title="Encounters" beside={`DM prep · ${party ?? ''}`} />
      <main className="workspace encounters" aria-label="Encounters">
        {view ? <Encounters view={view} /> : <p className="loading">Sharpening blades…</p>}
      </main>
    </ScreenFrame>
  );
}

function Encounters({ view }: { view: EncountersView }) {
  const chosen = useBoard((s) => s.encounterId);
  const { encounters } = view;
  const shown = encounters.find(({ id }) => id === chosen) ?? encounters[0];
  const { style, grip } = useSidePanel('enc-list', 'left', 252);
  return (
    <>
      <EncounterList view={view} shown={shown} style={style} grip={grip} />
      {shown ? (
        <EncounterEditor key={shown.id} encounter={shown} view={view} />
      ) : (
        <FirstEncounter view={view} />
      )}
    </>
  );
}

function FirstEncounter({ view }: { view: EncountersView }) {
  const build = useBuild();
  return (
    <section className="enc on-paper first-enc" aria-label="Plan your first encounter">
      <Empty
        emblem="emblem-encounter"
        title="Plan your first encounter"
        actions={<Button onClick={() => void newEncounter('Encounter 1')}>New encounter</Button>}
      >
        Pick where and how hard, then Suggest. Or start an empty one.
      </Empty>
      <EncounterBuilder build={build} view={view} />
    </section>
  );
}
