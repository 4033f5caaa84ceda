import { Lists } from './entryLists';
import type { BookLine } from './lines';
import { readScores } from './scores';
import type { Unwrap } from './unwrap';
import {
  fieldsIn,
  isInCapitals,
  type Label,
  labelled,
  namedText,
  plainlyNamed,
  type SectionKind,
  sectionOf,
} from './words';

export interface BlockEntry {
  name: string;
  texts: string[];
  /** How many named parts its list has. */
  parts?: number;
}

export interface BlockSection {
  kind: SectionKind;
  /** What stands above its first entry. */
  intro: string[];
  entries: BlockEntry[];
}

/** The lines of a stat block below the one with size and type, sorted by what they are. */
export interface CreatureLines {
  fields: ReadonlyMap<Label, string>;
  scoreText: string;
  sections: BlockSection[];
  /** Fields that were found twice. */
  repeated: ReadonlySet<Label>;
}

const ABILITY =
  /\b(?:STR|DEX|CON|INT|WIS|CHA|Str|Dex|Con|Int|Wis|Cha)\b|^(?:Strength|Dexterity|Constitution|Intelligence|Wisdom|Charisma):?\s+[-+]?\d/;
const OPEN_SAVES = /(?:,|\b(?:Str|Dex|Con|Int|Wis|Cha))$/;
const ONLY_NUMBERS = /^[-+–—=\d\s(),]+$/;

const ABOVE_SCORES: ReadonlySet<Label> = new Set(['ac', 'initiative', 'hp', 'speed']);

/** Whether a sentence is over, or a list of spells: "1/Day: Clairvoyance, True Seeing" */
export const isFinished = (text: string): boolean => /[);]["'”»]?$/.test(text) || isOver(text);

/** Whether something else can follow: in a line that ends with a bracket, the sentence may go on. */
export const isOver = (text: string): boolean =>
  /[.!?:…]["'”»)]?$/.test(text) ||
  (IS_SPELLS.test(text.slice(-300)) && !GOES_ON.test(text.slice(-20)));

const GOES_ON = /\s(?:and|or|the|an?|of|to|in|on|by|for|from|at|its?|no|with|without)$/;
/** "1/Day: Clairvoyance, True Seeing" */
const IS_SPELLS = /(?:At Will|\/Day(?: Each)?|\)): [\p{L}',;()\d\s/-]+$/iu;

const isOpen = (text: string): boolean => text.lastIndexOf('(') > text.lastIndexOf(')');

export function sortCreatureLines(lines: readonly BookLine[], unwrap: Unwrap): CreatureLines {
  const head = new HeadFields(unwrap);
  const sections: BlockSection[] = [];
  const withText = lines.filter(({ text }) => text);
  const entryAt = entriesIn(withText);
  const lists = new Lists();
  for (let at = 0; at < withText.length; at++) {
    const { text } = withText[at]!;
    const kind = sectionOf(text);
    if (kind) {
      sections.push({ kind, intro: [], entries: [] });
      continue;
    }
    const entry = entryAt(at, sections.length > 0 ? lastText(sections.at(-1)!) : '');
    if (sections.length === 0) {
      if (!head.isOver(text, entry !== null)) {
        head.add(text);
        continue;
      }
      sections.push({ kind: 'TRAIT', intro: [], entries: [] });
    }
    const section = sections.at(-1)!;
    const list = section.entries.at(-1);
    if (entry && list && lists.owns(list, entry, withText[at]!)) {
      const own = withText.slice(at, at + entry.lines);
      list.texts.push(...own.map((line) => line.text));
      at += entry.lines - 1;
    } else if (entry) {
      lists.begin(withText[at]!);
      section.entries.push({ name: entry.name, texts: [entry.text] });
      at += entry.lines - 1;
    } else (section.entries.at(-1)?.texts ?? section.intro).push(text);
  }
  const { fields, scoreText, repeated } = head;
  return { fields, scoreText, repeated, sections: withActions(sections) };
}

const ATTACK = /^(?:Melee|Ranged)\b.{0,30}\bAttack(?: Roll)?:/i;

/** A scanner may have lost the heading "Actions". An attack is no trait, nor is anything behind it. */
function withActions(sections: BlockSection[]): BlockSection[] {
  const [first, ...others] = sections;
  if (first?.kind !== 'TRAIT' || others.some(({ kind }) => kind === 'ACTION')) return sections;
  const at = first.entries.findIndex(
    ({ name, texts }) => name === 'Multiattack' || ATTACK.test(texts[0] ?? ''),
  );
  if (at < 0) return sections;
  const traits = { ...first, entries: first.entries.slice(0, at) };
  const actions: BlockSection = { kind: 'ACTION', intro: [], entries: first.entries.slice(at) };
  return [traits, actions, ...others];
}

const lastText = ({ intro, entries }: BlockSection): string => {
  const last = entries.at(-1);
  return last ? last.texts.slice(-6).join(' ').trim() || `${last.name}.` : (intro.at(-1) ?? '');
};

interface FoundEntry {
  name: string;
  text: string;
  /** How many its name stands on. */
  lines: number;
}

/** Tells where an entry begins. Where names are set apart, nothing else is one. */
export function entriesIn(lines: readonly BookLine[], isMarked = hasMarkedNames(lines)) {
  return (at: number, before: string): FoundEntry | null => {
    const line = lines[at]!;
    const next = lines[at + 1];
    if (isMarked) {
      const name = apartName(line);
      if (name) return { name, text: line.text.slice(line.lead.length).trim(), lines: 1 };
      // A name that goes on has filled its line.
      const isWrapped =
        next &&
        (isOpen(line.text) ||
          /^[^\p{Lu}]/u.test(next.text) ||
          (next.gap > 0 && line.text.length > 0.6 * next.text.length));
      const goesOn = isWrapped && line.lead && line.lead === line.text && apartEnd(next);
      if (!goesOn || isFinished(line.text)) return null;
      return {
        name: `${line.text} ${next.lead.replace(/[.!]$/, '')}`,
        text: next.text.slice(next.lead.length).trim(),
        lines: 2,
      };
    }
    if (before && !isOver(before)) return null;
    const read = (text: string) =>
      namedText(text) ?? (line.opens || !before ? plainlyNamed(text) : null);
    const named = read(line.text);
    if (named) return { ...named, lines: 1 };
    if (!next || line.text.length > 60 || labelled(line.text)) return null;
    const both = read(`${line.text} ${next.text}`);
    return both && both.name.length > line.text.length ? { ...both, lines: 2 } : null;
  };
}

/** What stands below "Actions" tells it; a story behind the block may have its own ways. */
export function hasMarkedNames(lines: readonly BookLine[]): boolean {
  const withText = lines.filter(({ text }) => text);
  const first = withText.filter((_, at) => at > 0 && sectionOf(withText[at - 1]!.text));
  const isMarked = (line: BookLine) => line.text !== line.lead && apartName(line) !== null;
  return (first.length > 0 ? first : withText).some(isMarked);
}

const apartEnd = ({ lead }: BookLine): boolean => /[.!]$/.test(lead);
const apartName = (line: BookLine): string | null =>
  apartEnd(line) && /^[\p{Lu}\d]/u.test(line.lead) && !isSentence(line.lead)
    ? line.lead.slice(0, -1)
    : null;

/** Whole sentences can be set apart, too. */
function isSentence(lead: string): boolean {
  const words = lead.replace(/\([^)]*\)?/g, '');
  return (
    (words.includes(',') && !isInCapitals(words)) ||
    words.split(' ').length > 9 ||
    /^(?:Hit|Miss)\b/.test(words)
  );
}

/** What stands above the traits: labels with their values, and the table of scores. */
class HeadFields {
  readonly fields = new Map<Label, string>();
  readonly repeated = new Set<Label>();
  scoreText = '';
  #last: Label | null = null;
  readonly #unwrap: Unwrap;

  constructor(unwrap: Unwrap) {
    this.#unwrap = unwrap;
  }

  /** Whether a line stands below all that. */
  isOver(text: string, isEntry: boolean): boolean {
    if (labelled(text) || this.#goesOn(text)) return false;
    // Some books have the scores below all the rest.
    if (!this.#hasScores() && this.#isScores(text)) return false;
    const isWhole =
      this.fields.has('cr') && (this.fields.has('senses') || this.fields.has('languages'));
    return isWhole || (isEntry && this.fields.has('languages') && !/^\d/.test(text));
  }

  add(line: string): void {
    const hasFields = labelled(line) !== null || this.#isOpen(line);
    for (const text of hasFields ? fieldsIn(line) : [line]) this.#addOne(text);
  }

  #addOne(text: string): void {
    const found = labelled(text);
    if (found) {
      if (this.fields.get(found.label)) this.repeated.add(found.label);
      this.#last = found.label;
      this.#append(found.value);
    } else if (!this.#isOpen(text) && this.#isScores(text)) this.scoreText += ` ${text}`;
    else this.#append(text);
  }

  /** A number below its label, or what is left of its brackets: "HP 33 (6d8" above "+ 6)" */
  #isOpen(text: string): boolean {
    const value = this.#last && this.fields.get(this.#last);
    if (value === null || value === undefined || ABILITY.test(text)) return false;
    if (this.#last === 'initiative' && /^\(\d+\)$/.test(text)) return !value.includes('(');
    return (value === '' && /^[-+–]?\d/.test(text)) || isOpen(value);
  }

  #append(text: string): void {
    if (!this.#last) return;
    const value = this.fields.get(this.#last);
    this.fields.set(this.#last, this.#unwrap([value ?? '', text]));
  }

  /** A value that has no end yet: an open bracket, a skill without its number. */
  #goesOn(text: string): boolean {
    const value = this.#last && this.fields.get(this.#last);
    if (value === null || value === undefined) return false;
    return (
      value === '' ||
      isOpen(value) ||
      /(?:,|\bpassive(?: Perception)?)$/i.test(value) ||
      /^[(\p{Ll}]/u.test(text)
    );
  }

  #isScores(text: string): boolean {
    if (/^(?:SCORE|MOD|SAVE)\b/i.test(text)) return true;
    const isNumbers = ONLY_NUMBERS.test(text);
    if (!isNumbers && !ABILITY.test(text)) return false;
    if (!this.#last || ABOVE_SCORES.has(this.#last)) return true;
    const value = this.fields.get(this.#last) ?? '';
    // "Con +10," goes on with "Cha +6", and "Survival" with "+5".
    if (this.#last === 'saves' && OPEN_SAVES.test(value)) return false;
    if (isNumbers && /\p{L}$/u.test(value) && !/\p{L}$/u.test(this.scoreText)) return false;
    if (!this.#hasScores()) return true;
    // The last cell of the table, drawn below everything else.
    const scores = Object.values(readScores(this.scoreText).scores);
    if (/^\([-+–—]?\d+\)$/.test(text) && scores.some(({ modifier }) => Number.isNaN(modifier))) {
      return true;
    }
    return !(this.#last === 'saves' || isNumbers);
  }

  #hasScores(): boolean {
    const scores = Object.values(readScores(this.scoreText).scores);
    return scores.filter(({ score }) => !Number.isNaN(score)).length === 6;
  }
}
