import { AiError } from '@main/ai/aiError';
import { extractJson, isReply, type Reply, repliesIn, textOf } from '@main/ai/readJson';
import { parseStatBlock, STATBLOCK_FORM } from '@main/ai/readStatBlock';
import { fenced, SOURCE_RULE } from '@main/ai/source';
import { formatModifier, wholeWithin } from '@shared/basics/numbers';
import type { Attributes, CardRef } from '@shared/cards/cards';
import { normName } from '@shared/cards/normName';
import { totalLevel } from '@shared/stats/levels';
import { type ReadSheet, SHEET_TEXTS } from '@shared/stats/readSheet';
import { isBlankBlock } from '@shared/stats/statBlocks';
import { AbilityKind } from '@shared/store/cardTypes';
import { type CharacterClass, castingNumbers, classesOf, usesOf } from '@shared/store/characters';
import {
  ABILITY_KEYS,
  abilityModifier,
  proficiencyBonus,
  SKILLS,
  type StatBlock,
} from '@shared/store/statBlock';

const MOST_WORDS = 60_000;
const MOST_ACTIONS = 80;
const MOST_USES = 20;
const SPELL_LEVELS = 9;

export const CHARSHEET_SYSTEM = `You copy the sheet of a D&D 5e player character onto a card for the game master. \
${SOURCE_RULE} The sheet can come in several files: the main sheet, a background, notes. Copy, never invent: what the \
files don't say stays "" or null. Reply with one JSON object and nothing else. Its keys: "name"; "level" (of all \
classes together, as text); "current_hp" (a number or null); "spell_slots" (nine whole numbers, the most slots of the \
spell levels 1 to 9, 0 for none; Pact Magic slots count at their level); ${STATBLOCK_FORM}. In the stat block \
creatureType reads like "humanoid (elf)", acDetail is the armor that is worn, hp the most hit points, saves and skills \
name every one whose total is more or less than the ability modifier, with the total that the sheet has, senses has \
the passive scores, and cr stays "". Further keys: "classes" (a list of {"name", "subclass", "level"}); "save_notes" \
(advantage and other notes on saving throws); "proficiencies" (armor, weapons and tools); "spell_ability" (one of \
${ABILITY_KEYS.join(', ')}, or ""); "prepared" (the names of the prepared spells); "inspiration" (true when Heroic \
Inspiration is there, else false); "uses" (a list of {"name", "max", "used", "reset": "short" or "long"}); "skill_adv" \
(an object from the name of a skill to "A" where it always has advantage, "D" where it has disadvantage); "initiative" \
(such as "+2"); "prof_bonus", "spell_save_dc", "spell_attack", "temp_hp", "xp", "exhaustion" (each a number or null); \
"fields" (an object of texts with the keys ${SHEET_TEXTS.filter((key) => key !== 'proficiencies').join(', ')}: summary \
is species, class and level in one line, notes has equipment, money, allies and all else that is worth keeping). \
Copy every number as the sheet has it, without working it out anew, and every attack, spell, feature, trait and feat. \
"traits" has those that take no action, bonus action or reaction, with their whole text. "actions" here also takes the \
kinds SPELL and OTHER. It has every attack with its bonus, range, damage and properties, such as "Melee Attack Roll: \
+5, reach 5 ft. 1d6 + 3 Slashing damage. Finesse, Light."; every feature that takes an action, bonus action or \
reaction; and every spell that is known or prepared once, as a SPELL, such as "Level 3 Evocation · 1 action · 150 feet \
· V, S, M. Dexterity Saving Throw: DC 15. 8d6 Fire damage. What it does, in one or two sentences." A cantrip begins \
with "Cantrip", a spell attack says "Spell Attack Roll: +7", and where a spell comes from is kept. "uses" has \
everything that can be used so often between two rests; used is max without what the sheet says is left. Where the \
sheet has no spell slots, take those of the 2024 class tables.`;

/** A file with a character in it: its words, or a line that says that its picture comes along. */
export interface SheetFile {
  title: string;
  text: string;
}

export function charSheetPrompt(files: readonly SheetFile[]): string {
  const share = Math.floor(MOST_WORDS / files.length);
  return files
    .map(({ title, text }) => `--- File: ${title} ---\n${fenced(text.slice(0, share))}`)
    .join('\n\n');
}

/** A number as sheets write it, also "+3" and "−1"; null for everything else. */
function numberIn(value: unknown): number | null {
  const text = textOf(value, 20).replace('−', '-');
  const number = text === '' ? Number.NaN : Math.round(Number(text));
  return Number.isFinite(number) ? number : null;
}

export function parseCharSheet(reply: string): ReadSheet {
  const said = extractJson(reply);
  const { statblock } = parseStatBlock(said);
  const classes = classesIn(said);
  const level = textOf(said.level, 10) || String(totalLevel(classes) || '');
  const given: unknown[] = Array.isArray(said.spell_slots) ? said.spell_slots : [];
  const slots = Array.from({ length: SPELL_LEVELS }, (_, at) => wholeWithin(given[at], 0, 9));
  const hp = numberIn(said.current_hp);
  const sheet: ReadSheet = {
    name: textOf(said.name, 200),
    level,
    currentHp: hp !== null && hp >= 0 ? Math.min(hp, 100_000) : null,
    spellSlots: slots.some((count) => count > 0) ? slots : null,
    statblock,
    actions: repliesIn(said.actions, MOST_ACTIONS)
      .map(({ name, kind, desc }) => ({
        name: textOf(name, 120),
        kind: AbilityKind.safeParse(kind).data ?? 'ACTION',
        description: textOf(desc, 5000),
      }))
      .filter(({ name }) => name),
    fields: textsIn(said),
    classes,
    saveNotes: textOf(said.save_notes, 500),
    spellAbility: ABILITY_KEYS.find((key) => key === said.spell_ability) ?? null,
    prepared: (Array.isArray(said.prepared) ? said.prepared : [])
      .map((spell) => textOf(spell, 120))
      .filter(Boolean)
      .slice(0, MOST_ACTIONS),
    attrs: ownNumbers(said, statblock, Number.parseInt(level, 10)),
  };
  const isEmpty = isBlankBlock(statblock) && !sheet.name && Object.keys(sheet.fields).length === 0;
  if (!isEmpty) return sheet;
  throw new AiError(
    'empty',
    'The AI found no character in these files. Try others, or a different model.',
  );
}

const classesIn = (said: Reply): CharacterClass[] =>
  classesOf({ classes: said.classes })
    .map(({ name, subclass, level }) => ({
      name: name.trim().slice(0, 60),
      subclass: subclass.trim().slice(0, 80),
      level,
    }))
    .filter(({ name }) => name)
    .slice(0, 6);

function textsIn(said: Reply): Record<string, string> {
  const texts = isReply(said.fields) ? said.fields : {};
  return Object.fromEntries(
    SHEET_TEXTS.map((key) => [
      key,
      textOf(key === 'proficiencies' ? said.proficiencies : texts[key], 20_000),
    ]).filter(([, text]) => text),
  );
}

/** What the card wouldn't work out by itself from the level and the scores. */
function ownNumbers(said: Reply, block: StatBlock, level: number): Attributes {
  const usual = level > 0 ? proficiencyBonus(level) : null;
  const own = numberIn(said.prof_bonus);
  const initiative = numberIn(said.initiative);
  const spells = spellBonus(said, block, own ?? usual);
  const uses = usesOf({ uses: said.uses })
    .filter(({ name, max }) => name.trim() && max > 0)
    .slice(0, MOST_USES);
  const skills = Object.entries(isReply(said.skill_adv) ? said.skill_adv : {}).flatMap(
    ([name, mark]) => {
      const skill = SKILLS.find((one) => one.name.toLowerCase() === name.trim().toLowerCase());
      return skill && (mark === 'A' || mark === 'D') ? [[skill.name, mark]] : [];
    },
  );
  const counted = (key: string, most: number) => {
    const count = numberIn(said[key]);
    return count !== null && count > 0 && { [key]: Math.min(count, most) };
  };
  return {
    ...(typeof said.inspiration === 'boolean' && { inspiration: said.inspiration }),
    ...(uses.length > 0 && { uses }),
    ...(skills.length > 0 && { skill_adv: Object.fromEntries(skills) }),
    ...(initiative !== null &&
      initiative !== abilityModifier(block.dex) && { initiative: formatModifier(initiative) }),
    ...(own !== null && own !== usual && { prof_bonus: wholeWithin(own, 0, 20) }),
    ...(spells && { spell_bonus: wholeWithin(spells, -10, 10) }),
    ...counted('temp_hp', 10_000_000),
    ...counted('xp', 10_000_000),
    ...counted('exhaustion', 6),
  };
}

/** What items add to the spells: the sheet's number without all that is known. */
function spellBonus(said: Reply, block: StatBlock, prof: number | null): number | null {
  if (prof === null) return null;
  const usual = castingNumbers({ spell_ability: said.spell_ability }, block).modifier + prof;
  const dc = numberIn(said.spell_save_dc);
  const attack = numberIn(said.spell_attack);
  if (dc !== null) return dc - 8 - usual;
  return attack === null ? null : attack - usual;
}

const NO_NAMES = ['character', 'sheet', 'notes', 'background'];

const nameWords = (name: string): string[] =>
  (name.toLowerCase().match(/[a-z0-9]+/g) ?? []).filter(
    (word) => word.length > 3 && !NO_NAMES.includes(word),
  );

/** The card with this name, else with the most words of it; of two, a player character's. */
export function cardNamed(name: string, cards: readonly CardRef[]): string | null {
  const said = normName(name);
  const same = cards.filter((card) => said && normName(card.name) === said);
  const [first] = [...same.filter(({ type }) => type === 'PC'), ...same];
  if (first) return first.id;

  const wanted = new Set(nameWords(name));
  const scored = cards
    .map(({ id, name, type }) => ({
      id,
      words: nameWords(name).filter((word) => wanted.has(word)).length,
      isPc: type === 'PC',
    }))
    .filter(({ words }) => words > 0)
    .sort((a, b) => b.words - a.words || Number(b.isPc) - Number(a.isPc));
  return scored[0]?.id ?? null;
}

/** "Mira_Stone character sheet" is the sheet of Mira Stone. */
export const nameInTitle = (title: string): string =>
  title
    .replace(/[_-]+/g, ' ')
    .replace(/\bcharacter sheet\b/i, '')
    .replace(/\s+/g, ' ')
    .trim();
