import { formatModifier } from '@shared/basics/numbers';
import {
  ABILITY_KEYS,
  abilityModifier,
  SKILLS,
  type StatBlock,
  saveBonus,
  skillBonus,
} from '@shared/store/statBlock';
import { abilityOfName } from './statBlocks';

/*
 * The saving throws and skills of a stat block are texts, as they are printed: "Dex +5, Wis +2".
 * `saveBonus` and `skillBonus` read them; here they are changed.
 */

type SaveTexts = Pick<StatBlock, 'saves' | 'skills' | 'initiative'>;

/** "Dex" and "+5": the name that an entry begins with, and its bonus. */
const ENTRY = /^(\s*)([a-z][a-z'’ ]*?)(\s*)([+\-−])\s*(\d+)/i;

/** Sets the bonus of one entry, or takes it away with null. */
export function setSaveBonus(text: string, name: string, bonus: number | null): string {
  const entries = text
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean);
  const at = entries.findIndex((entry) => isEntryOf(entry, name));
  const entry = bonus === null ? [] : [`${name} ${formatModifier(bonus)}`];
  return at < 0 ? [...entries, ...entry].join(', ') : entries.toSpliced(at, 1, ...entry).join(', ');
}

/** "Dexterity +5" is an entry of "Dex", too. */
function isEntryOf(entry: string, name: string): boolean {
  const found = ENTRY.exec(entry)?.[2]?.toLowerCase();
  const wanted = name.toLowerCase();
  return found === wanted || (wanted.length === 3 && found?.slice(0, 3) === wanted);
}

/** What a tick counts while neither level nor rating tells the proficiency bonus. */
const UNTOLD_PROFICIENCY = 2;

/** 1 for proficiency, 2 for expertise; undefined where a bonus has something else in it. */
const timesIn = (more: number, proficiency: number): number | undefined =>
  [1, 2].find((times) => more === times * proficiency);

/** Moves the saves and skills of a changed stat block along with its scores and its proficiency. */
export function rescaleBonuses(
  before: StatBlock,
  proficiencyBefore: number | null,
  after: StatBlock,
  proficiency: number | null,
): SaveTexts {
  const timesBefore = (more: number) => {
    if (proficiency === null) return undefined;
    if (proficiencyBefore !== null) return timesIn(more, proficiencyBefore);
    // What fits the new level already was typed from a sheet.
    return timesIn(more, proficiency) ?? timesIn(more, UNTOLD_PROFICIENCY);
  };
  const moved = (text: string) =>
    eachEntry(text, (bonus, ability) => {
      const old = abilityModifier(before[ability]);
      const modifier = abilityModifier(after[ability]);
      const times = timesBefore(bonus - old);
      return times ? modifier + times * proficiency! : bonus + modifier - old;
    });
  const aura = addedToAll(before);
  const saves = eachEntry(after.saves, (bonus, ability) => {
    const old = abilityModifier(before[ability]);
    const own = bonus - old - aura;
    // There is no expertise in saves: what is more than proficiency is an aura, or a ring.
    const isProficient = proficiencyBefore !== null && own >= proficiencyBefore;
    const more = isProficient ? proficiencyBefore : own;
    const now = timesBefore(more) ? proficiency! : more;
    return abilityModifier(after[ability]) + aura + (own - more) + now;
  });
  return {
    saves,
    skills: moved(after.skills),
    initiative: asDexterity(after.initiative, moved),
  };
}

/** Initiative has Dexterity in it, and sometimes the proficiency bonus: it moves as such an entry does. */
const asDexterity = (bonus: string, moved: (text: string) => string): string =>
  bonus && moved(`Dex ${bonus}`).replace(/^Dex /, '');

/** What something adds to all six saves, beside proficiency. */
const addedToAll = (block: StatBlock): number =>
  Math.min(...ABILITY_KEYS.map((key) => saveBonus(block, key).bonus - abilityModifier(block[key])));

function eachEntry(
  text: string,
  change: (bonus: number, ability: NonNullable<ReturnType<typeof abilityOfName>>) => number,
): string {
  const entries = text.split(',').map((entry) =>
    entry.replace(ENTRY, (whole, before, name, gap, sign, digits) => {
      const ability = abilityOfName(name);
      if (!ability) return whole;
      const bonus = sign === '+' ? Number(digits) : -Number(digits);
      return `${before}${name}${gap}${formatModifier(change(bonus, ability))}`;
    }),
  );
  return entries.join(',');
}

const PASSIVE = /(passive (perception|investigation|insight)[^\d,;]*)(\d+)/gi;

/** The senses with their passive scores, which move along with their skills. */
export function movedSenses(before: StatBlock, after: StatBlock): string {
  return after.senses.replace(PASSIVE, (_, words, name, score) => {
    const skill = SKILLS.find((skill) => skill.name.toLowerCase() === name.toLowerCase())!;
    const bonusIn = (block: StatBlock) => skillBonus(block, skill.name, skill.ability).bonus;
    return `${words}${Number(score) + bonusIn(after) - bonusIn(before)}`;
  });
}

/**
 * The saves and skills of a creature whose proficiency bonus moves by so much. Stat blocks can list
 * all six saves: one that is no more than the ability's modifier has no proficiency in it.
 */
export function followProficiency(block: StatBlock, by: number): SaveTexts {
  const moved = (text: string) => {
    const entries = text.split(',').map((entry) => {
      const ability = abilityOfName(entry.replace(/[+-]\d.*/s, ''));
      return entry.replace(/[+-]\d+/g, (bonus) =>
        ability && Number(bonus) === abilityModifier(block[ability])
          ? bonus
          : formatModifier(Number(bonus) + by),
      );
    });
    return entries.join(',');
  };
  const { saves, skills, initiative } = block;
  return by === 0
    ? { saves, skills, initiative }
    : {
        saves: moved(saves),
        skills: moved(skills),
        initiative: asDexterity(initiative, moved),
      };
}
