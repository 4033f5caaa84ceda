import { query } from '@renderer/store/useWindow';
import type { Difficulty } from '@shared/combat/budgets';
import { useCallback, useEffect, useState } from 'react';
import { rollEncounter } from '../encounters/builder/rollEncounter';
import { rememberRoll } from '../rollTables/recentRolls';
import { quickNow, setQuick, useQuick } from './quickNow';

/** A fight for where the party is. The first one there is rolled at once. */
export function useRolledFight() {
  const { difficulty, fight: draft } = useQuick();
  const [problem, setProblem] = useState<string | null>(null);

  const roll = useCallback(async (difficulty: Difficulty) => {
    setQuick({ difficulty });
    setProblem(null);
    const instead = quickNow().fight?.name;
    const ask = { difficulty, place: { locationId: null }, include: [], instead };
    const rolled = await rollEncounter(ask, NOTHING_FITS);
    if (rolled.draft !== undefined) setQuick({ fight: rolled.draft });
    if (rolled.draft) {
      const foes = rolled.draft.groups.map(({ count, name }) => `${count} × ${name}`).join(', ');
      rememberRoll({ name: 'Quick encounter', text: `${rolled.draft.name}: ${foes}` });
    }
    setProblem(rolled.problem);
  }, []);
  useEffect(() => {
    const { fight, difficulty } = quickNow();
    if (!fight) return void roll(difficulty);
    // The party may have gone on since.
    void query('live:where').then((where) => {
      if (where && (where.place?.locationId ?? null) !== fight.locationId) void roll(difficulty);
    });
  }, [roll]);

  return { difficulty, draft, problem, roll };
}

const NOTHING_FITS =
  'No themed group fits here at that difficulty. Try another, or build one on Encounters.';
