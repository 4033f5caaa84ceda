import { formatModifier } from '@shared/basics/numbers';
import { ABILITY_KEYS, type AbilityKey, abilityModifier, SKILLS } from '@shared/store/statBlock';
import type { Proof } from './proof';
import { NUMBER, oneDigitFix } from './scannedNumbers';
import type { PrintedScores } from './scores';

const withModifier = (key: AbilityKey, modifier: number) =>
  `${key.toUpperCase()} ${formatModifier(modifier)}`;

export function proveScores(
  printed: PrintedScores,
  pb: number | null,
  proof: Proof,
): Record<AbilityKey, number> {
  const hasSaves = Object.values(printed).some(({ save }) => !Number.isNaN(save));
  const proven = { str: 10, dex: 10, con: 10, int: 10, wis: 10, cha: 10 };
  for (const key of ABILITY_KEYS) {
    const { score = Number.NaN, modifier = Number.NaN, save = Number.NaN } = printed[key] ?? {};
    if (Number.isNaN(score)) continue;
    const name = key.toUpperCase();
    const isScore = (n: number) => n >= 1 && n <= 30;
    let own = score;
    if (!isScore(score)) {
      proof.problems.push(`${name} ${score} is not a score`);
      proven[key] = Math.min(30, Math.max(0, score)) || 10;
      continue;
    }
    if (!Number.isNaN(modifier) && modifier !== abilityModifier(score)) {
      const fix = oneDigitFix(score, (n) => isScore(n) && abilityModifier(n) === modifier);
      const why = `its modifier ${formatModifier(modifier)}`;
      if (fix === null) proof.problems.push(`${name} ${score} does not fit ${why}`);
      else {
        proof.fixed.push(`${name} ${score} → ${fix}: fits ${why}`);
        own = fix;
      }
    }
    proven[key] = own;
    if (hasSaves && Number.isNaN(save)) proof.problems.push(`${name} save not read`);
    if (Number.isNaN(save) || pb === null) continue;
    const mine = abilityModifier(own);
    const why = `${withModifier(key, mine)}, PB +${pb}`;
    proof.check(save, (n) => n === mine || n === mine + pb, `${name} save`, why, false);
  }
  return proven;
}

type ModifierOf = (key: AbilityKey) => number;

export function proveSaves(
  value: string,
  printed: PrintedScores,
  modifierOf: ModifierOf,
  pb: number | null,
  proof: Proof,
): string {
  if (!value) {
    return ABILITY_KEYS.flatMap((key) => {
      const save = printed[key]?.save ?? Number.NaN;
      if (Number.isNaN(save) || save === modifierOf(key)) return [];
      return `${key[0]!.toUpperCase()}${key.slice(1)} ${formatModifier(save)}`;
    }).join(', ');
  }
  if (pb === null) return value;
  proof.sawScan(proof.isRecognised && hasLostNumber(value));
  const save = new RegExp(String.raw`\b(str|dex|con|int|wis|cha)[a-z]*\s+(${NUMBER})`, 'gi');
  return value.replace(save, (whole, name: string, token: string) => {
    const n = proof.number(token);
    if (Number.isNaN(n)) return whole;
    const key = name.toLowerCase() as AbilityKey;
    const mine = modifierOf(key);
    const why = `${withModifier(key, mine)}, PB +${pb}`;
    proof.check(n, (one) => one === mine + pb, `${name} save`, why, false);
    return `${name} ${formatModifier(n)}`;
  });
}

/** "Wis +6, Chaves" */
const hasLostNumber = (list: string): boolean =>
  list !== '' && list.split(',').some((one) => !/\d/.test(one));

export function proveSkills(
  value: string,
  modifierOf: ModifierOf,
  pb: number | null,
  proof: Proof,
): string {
  if (pb === null) return value;
  proof.sawScan(proof.isRecognised && hasLostNumber(value));
  const item = new RegExp(String.raw`([a-z][a-z ]{2,20}?)\s+(${NUMBER})(?=\s*(?:,|;|$))`, 'gi');
  return value.replace(item, (whole, name: string, token: string) => {
    const wanted = name
      .trim()
      .toLowerCase()
      .replace(/^l(?=n)/, 'i');
    const skill = SKILLS.find((one) => one.name.toLowerCase() === wanted);
    const n = proof.number(token);
    if (!skill && proof.isRecognised) proof.problems.push(`${name.trim()} is no skill`);
    if (!skill || Number.isNaN(n)) return whole;
    const mine = modifierOf(skill.ability);
    const why = `${withModifier(skill.ability, mine)}, PB +${pb}`;
    const fits = (one: number) => [mine, mine + pb, mine + 2 * pb].includes(one);
    const own = proof.check(n, fits, skill.name, why, proof.isRecognised);
    return `${/^\s*/.exec(name)![0]}${skill.name} ${formatModifier(own)}`;
  });
}

const INITIATIVE = new RegExp(String.raw`^(${NUMBER})\s*\(\s*(${NUMBER})\s*\)`);

/** The bonus, where it isn't just that of Dexterity. */
export function proveInitiative(
  value: string,
  dex: number,
  pb: number | null,
  proof: Proof,
): string {
  const found = INITIATIVE.exec(value);
  if (!found || pb === null) return '';
  const [bonus, score] = [proof.number(found[1]), proof.number(found[2])];
  if (Number.isNaN(bonus)) return '';
  const hasScore = !Number.isNaN(score);
  const isNear = (n: number) =>
    !hasScore || score === 10 + n || oneDigitFix(score, (one) => one === 10 + n) !== null;
  const fits = (n: number) => [dex, dex + pb, dex + 2 * pb].includes(n) && isNear(n);
  const why = `${withModifier('dex', dex)}, PB +${pb}`;
  const proven = proof.check(bonus, fits, 'Initiative', why, hasScore);
  const own = proven === dex ? '' : formatModifier(proven);
  if (!fits(proven) || !hasScore) return own;
  proof.check(
    score,
    (n) => n === 10 + proven,
    'Initiative score',
    `10 + Initiative ${formatModifier(proven)}`,
    true,
    String,
  );
  return own;
}

export function provePerception(
  senses: string,
  skills: string,
  wis: number | null,
  proof: Proof,
): string {
  const passive = new RegExp(String.raw`(passive perception)\s+(${NUMBER})`, 'i');
  return senses.replace(passive, (whole, words: string, token: string) => {
    const n = proof.number(token);
    if (Number.isNaN(n) || wis === null) return whole;
    const skill = /Perception\s+([+-]?\d+)/.exec(skills)?.[1];
    const wanted = 10 + (skill === undefined ? wis : Number(skill));
    const why = `10 + ${skill === undefined ? 'WIS' : 'Perception'}`;
    return `${words} ${proof.check(n, (one) => one === wanted, 'Passive Perception', why, true, String)}`;
  });
}
