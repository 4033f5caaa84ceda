import type { Campaign } from '@main/campaign';
import { srdAttacks } from '@main/rulebooks/srdView';
import { protectionBy } from '@shared/combat/fight/armorNow';
import { type SpellRules, spellRulesFor } from '@shared/combat/fight/spellRules';
import type { Condition } from '@shared/combat/fight/state';

/** What the game master or the rules say of a spell, if they know it. */
export function rulesOfSpell(campaign: Campaign, name: string): SpellRules | undefined {
  const { rules, source } = spellRulesFor(name, '', campaign.spellRules(), srdAttacks().spells);
  return source === 'text' ? undefined : rules;
}

/**
 * "Mage Armor" counts in the armour class however it came onto somebody: typed in the fight or on a sheet, as
 * well as cast.
 */
export function asSpellSays(campaign: Campaign, condition: Condition): Condition {
  const rules = rulesOfSpell(campaign, condition.name);
  if (!rules) return condition;
  return { ...protectionBy(rules), ...(rules.leaves && { leaves: rules.leaves }), ...condition };
}
