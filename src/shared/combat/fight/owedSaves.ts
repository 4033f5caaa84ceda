import type { FightChange } from './changes';
import type { Combatant } from './state';

export interface OwedSave {
  /** "CON DC 12" */
  words: string;
  /** "to keep concentrating", "against Hold Person" */
  why: string;
  /** It is no roll: what the two answers are called. */
  answers?: readonly [made: string, failed: string];
  /** It can't succeed any more. */
  isLost?: boolean;
  /** What is stored once it has been rolled. */
  after: (made: boolean, resists?: boolean) => FightChange;
}

/** The saves that somebody has to roll now, the most urgent first. */
export function owedSaves(one: Combatant): OwedSave[] {
  const { id, owes, conditions, out } = one;
  if (out) return [];
  const due = new Map(
    conditions.flatMap(({ again }) => (again?.due ? [[again.spell, again] as const] : [])),
  );
  return [
    ...standingUp(one),
    ...owes.map((dc) => ({
      words: `CON DC ${dc}`,
      why: 'to keep concentrating',
      after: (made: boolean, resists = false) =>
        ({ kind: 'concentrationSave', id, made, resists }) as const,
    })),
    ...[...due.values()].map(({ spell, save, dc, onlyIf }) => ({
      words: `${save} DC ${dc ?? '?'}`,
      why: `against ${spell}${onlyIf ? `, ${onlyIf}` : ''}`,
      after: (made: boolean, resists = false) =>
        ({ kind: 'saveAgain', id, spell, made, resists }) as const,
    })),
  ];
}

/** At 0 hit points, when a trait decides whether that is the end. */
function standingUp({ id, lastStand }: Combatant): OwedSave[] {
  if (!lastStand?.due) return [];
  const { trait, dc, hp } = lastStand;
  const after = (stands: boolean) => ({ kind: 'lastStand', id, stands }) as const;
  if (dc) return [{ words: `CON DC ${dc}`, why: `to stay up (${trait})`, after }];
  const answers = [`Up with ${hp} HP`, 'Down'] as const;
  return hp > 0
    ? [{ words: trait, why: 'at 0 HP', answers, after }]
    : [
        {
          words: trait,
          why: 'doesn’t work after the damage it took',
          answers,
          isLost: true,
          after,
        },
      ];
}
