import { extractJson } from '@main/ai/readJson';
import { upperFirst } from '@shared/basics/upperFirst';
import { SpellRules, textSpellRules } from '@shared/combat/fight/spellRules';
import { ABILITIES6, CONDITIONS, CREATURE_TYPES, SIZES } from '@shared/combat/fight/words';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';

const conditions = CONDITIONS.filter((name) => name !== 'Concentrating' && name !== 'Bloodied');

export const SPELL_RULES_SYSTEM = `You read a D&D 5e spell (2024 rules where they differ) and fill in what a combat \
tracker checks. Reply with one JSON object and nothing else. Its keys: "level" (a number, 0 for a cantrip), "time" \
("action", "bonus", "reaction" or "other"), "attack" (its spell attack: "", "melee" or "ranged"), "save" ("" or one of \
${ABILITIES6.join(', ')}), "halfOnSave" (true when a success still takes half the damage), "damage" (a list from: \
${DAMAGE_TYPES.join(', ')}), "together" (true when each of those types has dice of its own, false when it is one of \
them), "heal" (true when it restores hit points), "conditions" (what a hit or a failed save \
gives, a list from: ${conditions.join(', ')}), "types" (the only creature types it works on, empty for any, a list \
from: ${CREATURE_TYPES.join(', ')}), "notTypes" (the types it has no effect on), "maxSize" ("" or the largest size it \
works on: ${SIZES.join(', ')}), "sizeAll" (true when larger creatures aren't affected at all, false when only a part \
such as a push fails), "verbal", "somatic", "material", "concentration" (true or false), "rounds" (how many rounds its \
conditions last, 10 for a minute, null when instantaneous or until removed), "noReactions" (true when a hit keeps the \
target from taking reactions), "again" (true when the target repeats the save as each of its turns ends), "trigger" (when a reaction spell is cast, else ""). Use only what the spell says, or \
what the published spell of that name does.`;

export const spellRulesPrompt = (name: string, description: string): string =>
  `Spell: ${name}\nAs written on the character sheet: ${description.slice(0, 4000) || '(nothing written)'}`;

/** A field that the answer lacks, or has out of bounds, is what the spell's own text says. */
export function parseSpellRules(reply: string, description: string): SpellRules {
  const said = extractJson(reply);
  const rules: Record<string, unknown> = textSpellRules(description);
  for (const [key, field] of Object.entries(SpellRules.shape)) {
    if (!(key in said)) continue;
    const read = field.safeParse(prepared(key, said[key]));
    if (read.success) rules[key] = read.data;
  }
  const { maybe, brief, ...others } = SpellRules.parse(rules);
  const isGiven = (name: string) => others.conditions.includes(name);
  return { ...others, maybe: maybe.filter(isGiven), brief: brief.filter(isGiven) };
}

const capital = (text: unknown) => upperFirst(String(text).toLowerCase());

/** The words of an answer as the rules write them: "Wisdom" → "WIS". */
function prepared(key: string, value: unknown): unknown {
  if (key === 'save' && typeof value === 'string') return value.slice(0, 3).toUpperCase();
  if (key === 'maxSize' && typeof value === 'string') return capital(value);
  if (!Array.isArray(value)) return value;
  return value.map((each) => (key === 'damage' ? String(each).toLowerCase() : capital(each)));
}
