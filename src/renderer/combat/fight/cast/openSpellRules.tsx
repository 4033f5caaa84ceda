import { openDialog } from '@renderer/kit';
import { srdAttacks } from '@renderer/store/rulesLists';
import { useAnswer } from '@renderer/store/useAnswer';
import { query } from '@renderer/store/useWindow';
import { type OwnSpellRules, spellRulesFor } from '@shared/combat/fight/spellRules';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { SpellRulesDialog } from './SpellRulesDialog';

/** Shows the rule fields of a spell outside of a fight. */
export async function openSpellRules(name: string, text: string): Promise<void> {
  const own = await query('spells:rules');
  if (!own) return;
  const spells = await srdAttacks.ask().then(
    (list) => list.spells,
    () => [], // its text then tells
  );
  openDialog((onClose) => <OpenSpellRules {...{ name, text, own, spells, onClose }} />);
}

interface OpenSpellRulesProps {
  name: string;
  text: string;
  own: OwnSpellRules;
  spells: readonly SrdSpell[];
  onClose: () => void;
}

function OpenSpellRules({ name, text, own, spells, onClose }: OpenSpellRulesProps) {
  const newest = useAnswer('spells:rules') ?? own;
  const known = spellRulesFor(name, text, newest, spells);
  return <SpellRulesDialog name={name} text={text} {...known} onClose={onClose} />;
}
