import type { PackSpell } from '@shared/rulebooks/homebrewPack';
import type { SpellDamage, SrdSpell } from '@shared/rulebooks/srd';
import { damageInText } from '@shared/stats/spellDice';

/** A spell as books print it, in the form that the rules' own have: sheets and fights read only that. */
export function rulesSpell(printed: PackSpell): SrdSpell {
  const { time, components, duration, higher, dice, types, attack, ...spell } = printed;
  const [, parts = '', material = ''] = /^([^(]*)(?:\((.*)\))?/s.exec(components) ?? [];
  const lasting = duration.replace(/^concentration,?\s*/i, '');
  return {
    ...spell,
    ...timeOf(time),
    ...rollsOf(printed),
    attack: attack ? (/\bmelee spell attack\b/i.test(spell.desc) ? 'melee' : 'ranged') : '',
    higher: higher.replace(HIGHER, ''),
    level: Math.min(9, Math.max(0, Math.round(spell.level))),
    ritual: spell.ritual || /\britual\b/i.test(time),
    components: parts.trim(),
    ...(material && { material }),
    concentration: spell.concentration || lasting !== duration,
    duration: (lasting === duration ? lasting : lasting.replace(/^up to /i, '')).toLowerCase(),
  };
}

/** The book names the first dice and every type of damage; which belong together, its text tells. */
function rollsOf({
  level,
  desc,
  higher,
  dice,
  types,
}: PackSpell): Pick<SrdSpell, 'damage' | 'healing'> {
  if (!dice) return { damage: [] };
  const isCantrip = level === 0 && /\b5\b.*\b11\b.*\b17\b/s.test(higher);
  const [, increase = isCantrip ? dice : ''] = /\bincreases? by (\d+d\d+)/i.exec(higher) ?? [];
  // More beams are no more dice for one of them.
  const more = increase && !/\bbeam/i.test(higher) ? { more: increase } : {};
  if (types.length === 0 && /\bregains?\b/i.test(desc)) {
    const modifier = /\bregains?\b[^.]*\bspellcasting (?:ability )?modifier/i.test(desc);
    return { damage: [], healing: { dice, ...more, modifier } };
  }
  const told = damageInText(desc);
  const parts: SpellDamage[] = told[0]?.dice === dice ? told : [{ dice, types }];
  const modifier = desc.includes(`${dice} + your spellcasting`);
  const grows = ({ types: [type = ''] }: SpellDamage) =>
    parts.length === 1 || new RegExp(`\\b${type} damage`, 'i').test(higher);
  return { damage: parts.map((part) => ({ ...part, ...(grows(part) && more), modifier })) };
}

/** Whoever shows a spell says so itself. */
const HIGHER =
  /^[*\s]*(?:using a higher[- ]level spell slot|at higher levels|cantrip upgrade)[.:]?[*\s]*/i;

/** "1 reaction, which you take when you fall" as "reaction" and "when you fall" */
function timeOf(printed: string): Pick<SrdSpell, 'time' | 'trigger'> {
  const [time = '', ...rest] = printed.split(/,\s*/);
  const trigger = rest.join(', ').replace(/^which you (?:take|use)\s+/i, '');
  if (/\breaction\b/i.test(time)) return { time: 'reaction', trigger };
  if (/\bbonus[ -]action\b/i.test(time)) return { time: 'bonus-action', trigger: '' };
  if (/\baction\b/i.test(time)) return { time: 'action', trigger: '' };
  const [, count = '', unit = ''] = /(\d+)\s*(minute|hour|day)/i.exec(time) ?? [];
  const several = Number(count) > 1 ? 's' : '';
  return { time: count ? count + unit.toLowerCase() + several : time.toLowerCase(), trigger: '' };
}
