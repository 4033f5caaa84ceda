import { type RequestTable, request } from '@shared/basics/contract';
import { Id, Name } from '@shared/basics/schemas';
import { z } from 'zod';
import { FightChange } from './fight/changes';
import type { CombatView } from './fight/fightView';
import { type OwnSpellRules, SpellRules } from './fight/spellRules';
import type { BattlePlanView } from './planner/battlePlan';

export const fightRequests = {
  /** For the running fight as it stands, else for the encounter as it would begin. */
  'encounter:plan': request(z.object({ id: Id })).answers<BattlePlanView>(),
  /** Answers the fight's id; a running one is gone on with. */
  'combat:start': request(z.object({ encounterId: Id })).answers<string>(),
  /** Null when the fight is gone, as after taking back its start. */
  'combat:view': request(z.object({ id: Id })).answers<CombatView | null>(),
  /**
   * Changes the fight as it is by then, so that no press is lost. The view tells by its `key` that it
   * holds the change.
   */
  'combat:change': request(
    z.object({ id: Id, change: FightChange, key: z.string().max(60).optional() }),
  ),
  /** Only once: a fight that has ended stays as it is. */
  'combat:end': request(
    z.object({
      id: Id,
      /** Cards that are over and done with. */
      resolveIds: z.array(Id).max(200).default([]),
      /** Told in the session log. */
      summary: z.string().max(5_000).default(''),
      /** Experience points for each of these characters. */
      xp: z.object({ each: z.int().min(0).max(1_000_000), pcIds: z.array(Id).max(50) }).optional(),
    }),
  ),
  'spells:rules': request().answers<OwnSpellRules>(),
  /** null: what the rules, or the spell's text, say. */
  'spells:setRules': request(z.object({ name: Name, rules: SpellRules.nullable() })),
} satisfies RequestTable;
