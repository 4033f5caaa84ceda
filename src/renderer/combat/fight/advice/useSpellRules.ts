import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import type { CombatView } from '@shared/combat/fight/fightView';
import { type SpellRules, spellRulesFor } from '@shared/combat/fight/spellRules';
import { useCallback } from 'react';

/** Finds the rules of any spell in a fight, by its name and text. */
export function useSpellRules({
  spellRules,
}: CombatView): (name: string, text: string) => SpellRules {
  const srdSpells = useRulesList(srdAttacks).list?.spells;
  return useCallback(
    (name, text) => spellRulesFor(name, text, spellRules, srdSpells ?? []).rules,
    [spellRules, srdSpells],
  );
}
