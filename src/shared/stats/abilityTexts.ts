import { formatModifier } from '@shared/basics/numbers';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import type { AbilityKind } from '@shared/store/cardTypes';

/* What the texts of attacks, spells and actions tell the program. */

const ABILITY = '(Strength|Dexterity|Constitution|Intelligence|Wisdom|Charisma)';
const SIGNED = '[+\\-−]\\s*\\d+';
const ATTACK = new RegExp(`Attack Roll:\\s*(${SIGNED})|(${SIGNED})\\s+to hit`, 'i');
const SAVE = new RegExp(`${ABILITY} Saving Throw:\\s*DC (\\d+)`, 'i');
const SAVE_AFTER_DC = new RegExp(`DC (\\d+) ${ABILITY}(?! check| \\()`, 'i');

/** "15 DEX": what the targets roll, and against what. */
function saveIn(text: string): { dc: string; ability: string } | null {
  const [, ability, dc] = SAVE.exec(text) ?? [];
  if (ability && dc) return { dc, ability };
  const [, dcFirst, abilityAfter] = SAVE_AFTER_DC.exec(text) ?? [];
  return dcFirst && abilityAfter ? { dc: dcFirst, ability: abilityAfter } : null;
}

/** The level of a spell as its text begins: "Cantrip …", "Level 3 …". null for other texts. */
export function spellLevel(description: string): number | null {
  if (/^\s*cantrip\b/i.test(description)) return 0;
  const [, level] = /^\s*level\s*(\d)/i.exec(description) ?? [];
  return level ? Number(level) : null;
}

/** What an ability's row in a table shows. Each is "" where the text doesn't tell. */
export interface AbilityFacts {
  time: string;
  range: string;
  /** "+5" or "DEX 15" */
  hitDc: string;
  /** "2d6+3 Fire", "1d10+8 Slashing + 2d4 Fire" */
  effect: string;
  notes: string;
  /** It makes an attack roll. */
  attack: boolean;
  /** It can't be used again and again. */
  limited: boolean;
}

const TIME_OF: { [Kind in AbilityKind]?: string } = {
  ACTION: 'action',
  BONUS_ACTION: 'bonus action',
  REACTION: 'reaction',
};
const DICE = '\\d+d\\d+(?:\\s*[+\\-−]\\s*\\d+)?';
const HEALING = new RegExp(`(?:\\((${DICE})\\)|\\b(\\d+))\\s*Hit Points regained`, 'i');
const TYPES = DAMAGE_TYPES.join('|');
/** "7 (1d8 + 3) Slashing", "2d6 radiant or necrotic", "1 Piercing" */
const PART = `(?:\\d+ \\()?(${DICE}|\\d+(?= (?:${TYPES})))\\)?\\s+(?:([a-z]+(?: or [a-z]+)?)\\s+)?damage`;
/** What befalls the caster when a spell goes wrong is no effect of it. */
const DAMAGE = new RegExp(`(?<!you take )\\b${PART}(?: plus ${PART})?`, 'i');
const USES = /\((?:Recharge [^)]*|\d+\/Day[^)]*)\)/i;
const LIMITED = /\(Recharge|\/Day|once per (?!turn|round)|per (?:long|short) rest/i;

/** `name` can tell how often it can be used: "Fire Breath (Recharge 5–6)". */
export function abilityFacts(text: string, kind: AbilityKind, name = ''): AbilityFacts {
  const [head = ''] = text.split(/\.\s/, 1);
  const parts = head.includes('·') ? head.split('·').map((part) => part.trim()) : [];
  const [, bonus, bonusToHit] = ATTACK.exec(text) ?? [];
  const attack = bonus ?? bonusToHit;
  const save = saveIn(text);
  const notes = [
    parts.slice(3).some((part) => /concentration/i.test(part)) && 'Concentration',
    parts.some((part) => /ritual/i.test(part)) && 'Ritual',
    USES.exec(text)?.[0],
  ];
  return {
    time: parts[1] ?? TIME_OF[kind] ?? '',
    range: parts[2] ?? distancesIn(text),
    hitDc: attack ?? (save ? `${save.ability.slice(0, 3).toUpperCase()} ${save.dc}` : ''),
    // The first paragraph of a spell tells what it does; those after it, what else may happen.
    effect: effectIn(parts.length > 0 ? text.split('\n\n', 1)[0]! : text),
    notes: notes.filter(Boolean).join(', '),
    attack: attack !== undefined,
    limited: LIMITED.test(`${name} ${text}`),
  };
}

function distancesIn(text: string): string {
  const found = [...text.matchAll(/(?:reach|range) ([\d/]+ (?:ft\.|feet))/gi)];
  return found.map(([, distance]) => distance).join(' or ');
}

function effectIn(text: string): string {
  const bare = (dice: string) => dice.replaceAll(/\s/g, '');
  const [, healingDice, healing = healingDice] = HEALING.exec(text) ?? [];
  if (healing) return `${bare(healing)} Healing`;
  const [, dice = '', type = '', more = '', otherType = ''] = DAMAGE.exec(text) ?? [];
  const parts = [`${bare(dice)} ${type}`, `${bare(more)} ${otherType}`];
  return parts
    .map((part) => part.trim())
    .filter(Boolean)
    .join(' + ');
}

/** A text as the chat of a virtual tabletop takes it: braces would end its fields. */
export const clean = (text: string): string =>
  text.replaceAll(/[{}]/g, '').replaceAll(/\s+/g, ' ').trim();

/** How much of a text a macro shows. */
export const MACRO_TEXT_LENGTH = 900;

interface MacroSource {
  name: string;
  description: string;
  macroText: string;
}

const ROLLED = /\d+\s*\((\d+d\d+)(?:\s*([+\-−])\s*(\d+))?\)\s*([a-z]+(?: or [a-z]+)?)\s+damage/gi;
/**
 * The second breath of a metallic dragon asks for a "save": it works every time, and a breath that
 * asks for a "saving throw" counts as one that has to recharge.
 */
const MACRO_SAVE = new RegExp(`DC (\\d+) ${ABILITY} sav(?:e\\b|ing throw)`, 'i');

/** An ability's Roll20 script: its own, else one that is read out of its description. */
export function macroFor({ name, description, macroText }: MacroSource): string {
  if (macroText.trim()) return macroText.trim();
  const [, bonus, bonusToHit] = ATTACK.exec(description) ?? [];
  const attack = bonus ?? bonusToHit;
  const rolls = [...description.matchAll(ROLLED)].map(([, dice, sign, plus, type], at) => {
    const roll = sign ? `${dice}${sign === '+' ? '+' : '-'}${plus}` : dice;
    return `{{damage${at === 0 ? '' : ` ${at + 1}`}=[[${roll}]] ${type}}}`.toLowerCase();
  });
  const [, dcFirst, abilityAfter] = MACRO_SAVE.exec(description) ?? [];
  const [, abilityFirst, dcAfter] = SAVE.exec(description) ?? [];
  const save = abilityAfter ?? abilityFirst;
  return [
    `&{template:default} {{name=${clean(name)}}}`,
    attack && `{{attack=[[1d20${formatModifier(signedNumber(attack))}]]}}`,
    ...rolls,
    save && `{{save=DC ${dcFirst ?? dcAfter} ${save.slice(0, 3)}}}`,
    description.trim() && `{{description=${clean(description).slice(0, MACRO_TEXT_LENGTH)}}}`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** The macro of a changed description, where it only said what the old one said; else undefined. */
export function macroAfter(ability: MacroSource, description: string): string | undefined {
  const isRead = ability.macroText === macroFor({ ...ability, macroText: '' });
  return isRead ? macroFor({ ...ability, description, macroText: '' }) : undefined;
}

/** "− 1" is -1. */
const signedNumber = (text: string) => Number(text.replace('−', '-').replaceAll(/\s/g, ''));
