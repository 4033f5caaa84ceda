import type { FightChange } from './changes';
import { averageHit, type Hit } from './damage';
import type { Combatant, Condition } from './state';

export interface OwedSave {
  /** "CON DC 12" */
  words: string;
  /** "to keep concentrating", "against Hold Person" */
  why: string;
  /** It is no roll: what the two answers are called. */
  answers?: readonly [made: string, failed: string];
  /** It can't succeed any more, or there is nothing to succeed in. */
  isLost?: boolean;
  /** What it costs: the average, until something is typed for it. */
  harm?: { hit: Hit; halfOnSave: boolean };
  /** What is stored once it has been rolled. */
  after: (made: boolean, resists?: boolean, hit?: Hit) => FightChange;
}

/** "Ana makes a save, CON DC 12, to keep concentrating"; "Ana: 4d4 slashing from Cloud of Daggers" */
export const owedWords = (who: string, { words, why, harm, isLost }: OwedSave): string =>
  harm && isLost ? `${who}: ${words} ${why}`.trim() : `${who} makes a save, ${words}, ${why}`;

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
    ...conditions.flatMap((condition) => harmNow(id, condition)),
    ...[...due.values()].map(({ spell, save, dc, onlyIf, damage = '' }) => {
      const harm = { hit: averageHit(damage), halfOnSave: false };
      return {
        words: `${save} DC ${dc ?? '?'}`,
        why: `against ${spell}${onlyIf ? `, ${onlyIf}` : ''}`,
        ...(damage && { harm }),
        after: (made: boolean, resists = false, hit = harm.hit) =>
          ({ kind: 'saveAgain', id, spell, made, resists, hit }) as const,
      };
    }),
  ];
}

/** What somebody takes on the turn of whoever has swallowed them. */
export const harmBy = ({ id, conditions, out }: Combatant, byId: string): OwedSave[] =>
  out ? [] : conditions.filter(({ harm }) => harm?.of === byId).flatMap((one) => harmNow(id, one));

/** What a condition deals on its bearer's turns, such as the fire of a Searing Smite. */
function harmNow(id: string, { name, harm }: Condition): OwedSave[] {
  if (!harm?.due) return [];
  const average = averageHit(harm.damage);
  return [
    {
      words: harm.damage,
      why: `from ${harm.by ?? name}`,
      isLost: true,
      harm: { hit: average, halfOnSave: false },
      after: (_made, _resists, hit = average) => ({ kind: 'harm', id, name, hit }),
    },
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
