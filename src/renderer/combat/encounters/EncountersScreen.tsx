import { Button, Empty, ScreenFrame, ScreenHeader, useSidePanel } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { findById } from '@shared/basics/findById';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';
import { useState } from 'react';
import { EncounterBuilder } from './builder/EncounterBuilder';
import { useBuild } from './builder/useBuild';
import { EncounterEditor } from './EncounterEditor';
import { EncounterList } from './EncounterList';
import { newEncounter } from './encounterActions';

/** The list and the map lie on the table, the encounter on paper. */
export function EncountersScreen() {
  const view = useAnswer('encounters:view');
  const party = view && `${counted(view.party.size, 'character')} of level ${view.party.level}`;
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
  const { encounters } = view;
  const last = useLastShown(encounters);
  const shown = last && findById(encounters, last.id);
  const { style, grip } = useSidePanel('enc-list', 'left', 252);
  return (
    <>
      <EncounterList view={view} shown={shown} style={style} grip={grip} />
      {shown ? (
        <EncounterEditor key={shown.id} encounter={shown} view={view} />
      ) : last && encounters.length > 0 ? (
        <section className="enc on-paper" aria-label="Gone">
          <Empty emblem="emblem-encounter" title={`“${last.name}” is gone`}>
            Undo or History brings it back. The other encounters are in the list.
          </Empty>
        </section>
      ) : (
        <FirstEncounter view={view} />
      )}
    </>
  );
}

/**
 * The chosen encounter, else the first. It stays until another one is chosen in this window: whoever is
 * typing there while it goes, or another comes before it, doesn't go on in the wrong one.
 */
function useLastShown(encounters: readonly EncounterView[]): EncounterView | undefined {
  const chosen = useWindow((s) => s.encounterId);
  const [last, setLast] = useState<{ chosen: string | null; shown?: EncounterView }>();
  const before = last?.chosen === chosen ? last.shown : undefined;
  const shown =
    findById(encounters, chosen ?? '') ??
    (before && findById(encounters, before.id)) ??
    before ??
    encounters[0];
  if (!last || last.chosen !== chosen || last.shown !== shown) setLast({ chosen, shown });
  return shown;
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
