import { isRecord } from '@shared/basics/isRecord';
import { upperFirst } from '@shared/basics/upperFirst';
import type { PackSpell } from '@shared/rulebooks/homebrewPack';
import { entriesText, untag } from './fivetoolsText';
import { type Entry, entriesOf, firstDice, listOf, recordOf, textOf, wordIn } from './values';

const SCHOOLS = new Map([
  ['A', 'Abjuration'],
  ['C', 'Conjuration'],
  ['D', 'Divination'],
  ['E', 'Enchantment'],
  ['V', 'Evocation'],
  ['I', 'Illusion'],
  ['N', 'Necromancy'],
  ['T', 'Transmutation'],
  ['P', 'Psionic'],
]);

export function homebrewSpell(entry: Entry): PackSpell {
  const [name, source] = [textOf(entry.name), textOf(entry.source)];
  const [duration = {}] = entriesOf(entry.duration);
  const desc = entriesText(entry.entries);
  return {
    key: `hb:${source}:${name}`.toLowerCase(),
    name,
    level: levelOf(entry.level),
    school: wordIn(SCHOOLS, textOf(entry.school)),
    time: entriesOf(entry.time).map(timeText).join(' or '),
    range: rangeText(recordOf(entry.range)),
    components: componentsText(recordOf(entry.components)),
    duration: durationText(duration),
    concentration: Boolean(duration.concentration),
    ritual: Boolean(recordOf(entry.meta).ritual),
    attack: listOf(entry.spellAttack).length > 0,
    save: upperFirst(textOf(listOf(entry.savingThrow)[0])),
    dice: firstDice(desc),
    types: listOf(entry.damageInflict).map((type) => upperFirst(textOf(type))),
    classes: entriesOf(recordOf(entry.classes).fromClassList)
      .map((from) => textOf(from.name))
      .filter(Boolean),
    desc,
    higher: entriesText(entry.entriesHigherLevel),
  };
}

function levelOf(value: unknown): number {
  const level = Number(value ?? 0);
  if (!Number.isInteger(level) || level < 0) throw new Error('Spells have no such level');
  return level;
}

/** "1 reaction, which you take when you are hit" */
function timeText({ number, unit, condition }: Entry): string {
  const time = `${textOf(number)} ${unit === 'bonus' ? 'bonus action' : textOf(unit)}`.trim();
  return [time, untag(textOf(condition))].filter(Boolean).join(', ');
}

const AREAS = ['radius', 'sphere', 'cone', 'line', 'cube', 'hemisphere', 'cylinder', 'emanation'];

/** "60 feet", "Self (15-foot cone)", "Touch" */
function rangeText({ type, distance }: Entry): string {
  if (type === 'special') return 'Special';
  const { type: unit, amount } = recordOf(distance);
  if (AREAS.includes(textOf(type))) {
    return `Self (${textOf(amount)}-${unit === 'miles' ? 'mile' : 'foot'} ${type})`;
  }
  if (!['self', 'touch', 'sight', 'unlimited'].includes(textOf(unit))) {
    return `${textOf(amount)} ${textOf(unit)}`.trim();
  }
  return upperFirst(textOf(unit));
}

function durationText({ type, concentration, duration }: Entry): string {
  switch (type) {
    case undefined:
      return '';
    case 'instant':
      return 'Instantaneous';
    case 'permanent':
      return 'Until dispelled';
    case 'special':
      return 'Special';
  }
  const { amount, type: unit } = recordOf(duration);
  const several = Number(amount) > 1 ? 's' : '';
  const time = `${textOf(amount)} ${textOf(unit)}${several}`.trim();
  return concentration ? `Concentration, up to ${time}` : time;
}

/** "V, S, M (a pinch of soot)" */
function componentsText({ v, s, m }: Entry): string {
  const material = untag(textOf(isRecord(m) ? m.text : m));
  return [v && 'V', s && 'S', m && (material ? `M (${material})` : 'M')].filter(Boolean).join(', ');
}
