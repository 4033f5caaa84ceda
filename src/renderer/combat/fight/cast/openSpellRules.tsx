import { openDialog } from '@renderer/kit';
import { srdAttacks } from '@renderer/store/rulesLists';
import { query } from '@renderer/store/useWindow';
import { spellRulesFor } from '@shared/combat/fight/spellRules';
import { SpellRulesDialog } from './SpellRulesDialog';

/** Shows the rule fields of a spell outside of a fight. */
export async function openSpellRules(name: string, text: string): Promise<void> {
  const own = await query('spells:rules');
  if (!own) return;
  const spells = await srdAttacks.ask().then(
    (list) => list.spells,
    () => [], // its text then tells
  );
  const known = spellRulesFor(name, text, own, spells);
  openDialog((onClose) => (
    <SpellRulesDialog name={name} text={text} {...known} onClose={onClose} />
  ));
}
