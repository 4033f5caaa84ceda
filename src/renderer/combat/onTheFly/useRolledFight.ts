import type { Difficulty } from '@shared/combat/budgets';
import type { DraftInput } from '@shared/combat/creatureRequests';
import { useCallback, useEffect, useState } from 'react';
import { rollEncounter } from '../encounters/builder/rollEncounter';

/** A fight for where the party is; one is rolled at once. */
export function useRolledFight() {
  const [difficulty, setDifficulty] = useState<Difficulty>('moderate');
  const [draft, setDraft] = useState<DraftInput | null>(null);
  const [problem, setProblem] = useState<string | null>(null);

  const roll = useCallback(async (next: Difficulty) => {
    setDifficulty(next);
    setProblem(null);
    const ask = { difficulty: next, place: { locationId: null }, include: [] };
    const rolled = await rollEncounter(ask, NOTHING_FITS);
    if (rolled.draft !== undefined) setDraft(rolled.draft);
    setProblem(rolled.problem);
  }, []);
  useEffect(() => void roll('moderate'), [roll]);

  return { difficulty, draft, problem, roll };
}

const NOTHING_FITS =
  'No themed group fits here at that difficulty. Try another, or build one on Encounters.';
