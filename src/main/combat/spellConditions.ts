import type { Campaign } from '@main/campaign';
import { srdAttacks } from '@main/rulebooks/srdView';
import { protectionBy } from '@shared/combat/fight/armorNow';
import { spellRulesFor } from '@shared/combat/fight/spellRules';
import type { Condition } from '@shared/combat/fight/state';

/**
 * "Mage Armor" counts in the armour class however it came onto somebody: typed in the fight or on a sheet, as
 * well as cast.
 */
export function asSpellSays(campaign: Campaign, condition: Condition): Condition {
  const { name } = condition;
  const { rules, source } = spellRulesFor(name, '', campaign.spellRules(), srdAttacks().spells);
  if (source === 'text') return condition;
  return { ...protectionBy(rules), ...(rules.leaves && { leaves: rules.leaves }), ...condition };
}
