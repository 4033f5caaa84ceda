import { Button, storylineBannerUrl, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { Difficulty } from '@shared/combat/budgets';
import type { DraftInput } from '@shared/combat/creatureRequests';
import { DraftFoes } from '../encounters/builder/DraftFoes';
import { PartyLevel } from '../encounters/builder/PartyLevel';
import type { useRolledFight } from './useRolledFight';

interface RolledFightProps {
  fight: ReturnType<typeof useRolledFight>;
  /** The dialog has done its work. */
  onDone: () => void;
}

export function RolledFight({ fight, onDone }: RolledFightProps) {
  const { difficulty, draft, problem, roll } = fight;
  const party = useAnswer('encounters:view')?.party;
  const [start, isStarting] = useOnce(async () => {
    if (draft && (await startFight(draft))) onDone();
  });
  const [edit, isOpening] = useOnce(async () => {
    const { goTo, openEncounter } = useWindow.getState();
    const id = draft && (await act('encounter:keepDraft', { draft, stash: true }));
    if (id === undefined) return;
    onDone();
    await (id ? openEncounter(id) : goTo('encounters'));
  });
  return (
    <>
      {draft && (
        <img className="fight-view" src={storylineBannerUrl(draft.banner ?? 'sky')} alt="" />
      )}
      <div className="made-body">
        {draft && (
          <DraftFoes draft={draft}>
            {withCommas(draft.totalXp)} XP of a {withCommas(draft.budget)} XP budget
            {draft.placeName && ` · ${draft.placeName}`}
          </DraftFoes>
        )}
        {party && <PartyLevel party={party} onChange={() => void roll(difficulty)} />}
        {problem && (
          <p className="problem" role="alert">
            {problem}
          </p>
        )}
        <Button
          look="link"
          title="Opens it on Encounters: pick monsters yourself, or include cards"
          disabled={isOpening}
          onClick={() => void edit()}
        >
          More options…
        </Button>
      </div>
      <footer>
        <Button onClick={() => void roll(difficulty)}>Roll again</Button>
        <select
          className="select"
          aria-label="How hard"
          value={difficulty}
          onChange={({ target }) => void roll(target.value as Difficulty)}
        >
          <option value="low">Low</option>
          <option value="moderate">Moderate</option>
          <option value="high">High</option>
        </select>
        <Button look="main" disabled={!draft || isStarting} onClick={() => void start()}>
          Start the fight
        </Button>
      </footer>
    </>
  );
}

/** Answers whether the fight is kept: from then on it stands on Encounters, also if it can't start. */
async function startFight(draft: DraftInput): Promise<boolean> {
  const { openCombat } = useWindow.getState();
  const encounterId = await act('encounter:keepDraft', { draft, stash: false });
  if (!encounterId) return false;
  const id = await act('combat:start', { encounterId });
  if (id) await openCombat(id);
  return true;
}
