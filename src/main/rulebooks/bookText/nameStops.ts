import { isOver } from './creatureLines';
import { type BookLine, NEW_PARAGRAPH } from './lines';
import { SIZES } from './readCreature';
import { SCAN_FRAME } from './scannedNames';
import { labelled, sectionOf } from './words';

/*
 * Most books end the names of traits and actions with a full stop. Others have a colon or a dash: "Tusk: Melee
 * Weapon Attack…", or only bold letters, or set them on a line of their own. What stands first below "Actions" tells it.
 */

type Stop = '.' | ':' | '—' | 'letters' | 'line';

const NAME = String.raw`(\p{Lu}(?:[^.:;,!?()—–]|\([^)]{1,60}\)){1,70}?)`;
const NAMED = {
  ':': new RegExp(String.raw`^${NAME}:(?=\s|$)`, 'u'),
  '—': new RegExp(String.raw`^${NAME}\s[—–-](?=\s|$)`, 'u'),
};

/** What else stands before a colon in a stat block. */
const NO_NAME =
  /^(?:Hit|Miss|Throws?|Hit or Miss|Failure|Success|First Failure|Second Failure|Failure or Success|Trigger|Response|At Will|Cantrips?)\b|\b(?:Saving Throws?|(?:Weapon|Spell) Attacks?|Attack Roll|Save|slots?)(?: \([^)]*\))?$|^(?:Melee|Ranged)\b.* Attacks?$|^\d+\/Day\b/i;

/** The name that a line begins with, and how long it is with its end. */
function nameIn(
  line: BookLine,
  stop: Exclude<Stop, '.' | 'line'>,
): { name: string; length: number } | null {
  const { text, lead, opens, gap } = line;
  if (labelled(text) || sectionOf(text)) return null;
  if (stop === 'letters') {
    const isApart = (opens || gap === 0) && lead !== text && /^\p{Lu}.*[\p{L}\d)]$/u.test(lead);
    const goesOn = /^\s+[\p{Lu}\d]/u.test(text.slice(lead.length));
    return isApart && goesOn && !NO_NAME.test(lead) ? { name: lead, length: lead.length } : null;
  }
  const found = NAMED[stop].exec(text.slice(0, 90));
  if (!found || NO_NAME.test(found[1]!)) return null;
  return { name: found[1]!, length: found[0].length };
}

/** "Hollow Gaze (Recharges after a Short" stands above "or Long Rest):". */
function endOfName({ lead, text }: BookLine, before: BookLine | undefined) {
  if (!before || !/^\p{Lu}[^.:]{0,70}\([^).:]*$/u.test(before.text.slice(0, 100))) return null;
  if (before.lead !== (lead && before.text)) return null;
  const name = /^[^.:(]{1,40}\)(?=:?(?:\s|$))/.exec(lead || text)?.[0];
  if (!name || !(lead || text[name.length] === ':')) return null;
  return { name, length: name.length + (text[name.length] === ':' ? 1 : 0) };
}

const STOPS = [':', '—', 'letters'] as const;

/** So far below a name, in tenths of a line, stands its text where both are set in letters of their own. */
const BELOW_NAME = 17;

/** The place of the text below a line. Letters of another kind look like another paragraph. */
function textBelow(lines: readonly BookLine[], at: number): number {
  const next = lines[at + 2];
  const isApart = !lines[at + 1]?.text && next?.text;
  const isSame = next && (next.gap > 0 ? next.gap <= BELOW_NAME : lines[at]!.lead !== '');
  return isApart && isSame && !next.isPageMark ? at + 2 : at + 1;
}

/** "MULTIATTACK" stands above "The porter makes two attacks…". */
function isOnOwnLine(lines: readonly BookLine[], at: number): boolean {
  const { text, lead, frame } = lines[at]!;
  const below = textBelow(lines, at);
  const next = lines[below];
  const before = lines[at - 1]?.text ?? '';
  return (
    text.length <= 100 &&
    (lead === '' || lead === text) &&
    OWN_LINE.test(text) &&
    !labelled(text) &&
    !sectionOf(text) &&
    next !== undefined &&
    (next.frame === frame || below > at + 1) &&
    !next.heading &&
    next.lead !== next.text &&
    !/[.!]$/.test(next.lead) &&
    /^[\p{Lu}\d]/u.test(next.text) &&
    !sectionOf(next.text) &&
    !labelled(next.text) &&
    !TYPE.test(next.text) &&
    (!before ||
      lead !== '' ||
      labelled(before) !== null ||
      sectionOf(before) !== undefined ||
      isOver(before))
  );
}

const TYPE = new RegExp(`^${SIZES}\\s`);

/** How such names are set: in capitals, in bold letters, or neither. A title above a story looks different. */
const styleOf = ({ text, lead, heading }: BookLine): string => {
  const name = text.replace(/\([^)]*\)?/g, '');
  return `${/\p{Ll}/u.test(name) ? 'words' : 'capitals'} ${lead !== ''} ${heading}`;
};

/** Each word begins with a capital, small ones aside. */
const OWN_LINE =
  /^\p{Lu}[\p{L}'’/-]*(?:,? (?:\p{Lu}[\p{L}'’/-]*|of|the|and|or|to|in|a|an|on|with|from|by|for|at|into|under|behind))*(?: \([^()]{1,60}\))?$/u;

/** Puts such names before their texts, from the armor class of a block to the next heading. */
function withNamesInText(
  printed: readonly BookLine[],
  style: string,
  frames: ReadonlySet<string>,
): BookLine[] {
  const all: BookLine[] = [];
  let isInBlock = false;
  const lines = printed.reduce<BookLine[]>((before, line, at) => {
    const last = before.at(-1);
    const next = printed[at + 1];
    // A stain behind a name looks like the end of a paragraph.
    const isStain = next && next.gap > 0 && next.gap <= NEW_PARAGRAPH + 1;
    if (!line.text && line.frame === SCAN_FRAME && isStain) return before;
    const goesOn = line.lead === line.text && /^[^()]{1,40}\)$/.test(line.text);
    if (last?.lead && last.lead === last.text && /\([^)]*$/.test(last.text) && goesOn) {
      const text = `${last.text} ${line.text}`;
      before[before.length - 1] = { ...last, text, lead: text };
    } else before.push(line);
    return before;
  }, []);
  for (let at = 0; at < lines.length; at++) {
    const line = lines[at]!;
    const isName = frames.has(line.frame) && styleOf(line) === style && isOnOwnLine(lines, at);
    if (labelled(line.text)?.label === 'ac') isInBlock = true;
    else if (line.heading && !isName && !sectionOf(line.text)) isInBlock = false;
    if (!isInBlock || !isName) {
      all.push(line);
      continue;
    }
    const lead = `${line.text}.`;
    at = textBelow(lines, at);
    const { text, frame } = lines[at]!;
    all.push({ ...line, heading: 0, text: `${lead} ${text}`, lead, frame, isJoined: true });
  }
  return all;
}

/** A long name in bold letters takes two or three lines, the last of them with its colon or dash. */
function withWholeNames(lines: readonly BookLine[], stop: ':' | '—'): BookLine[] {
  const all: BookLine[] = [];
  for (let at = 0; at < lines.length; at++) {
    let whole = lines[at]!;
    let end = at;
    while (whole.lead && whole.lead === whole.text && !nameIn(whole, stop) && end < at + 2) {
      const next = lines[++end];
      if (!next?.lead || next.heading || whole.heading || next.gap > NEW_PARAGRAPH) break;
      whole = {
        ...whole,
        text: `${whole.text} ${next.text}`,
        lead: `${whole.lead} ${next.lead}`,
        isJoined: true,
      };
    }
    const isWhole = end > at && nameIn(whole, stop) !== null;
    all.push(isWhole ? whole : lines[at]!);
    if (isWhole) at = end;
  }
  return all;
}

const mostOf = <T>(counts: ReadonlyMap<T, number>): T | undefined =>
  [...counts].sort(([, a], [, b]) => b - a)[0]?.[0];

/** Gives the names of traits and actions the full stop that other books have. */
export function withFullStops(lines: BookLine[]): BookLine[] {
  const counts = new Map<Stop, number>();
  const styles = new Map<string, number>();
  const frames = new Set<string>();
  let isMarked = false;
  let isBelowSection = false;
  for (const [at, line] of lines.entries()) {
    if (!line.text) continue;
    if (isBelowSection) {
      const stop =
        STOPS.find((one) => nameIn(line, one) !== null) ?? (isOnOwnLine(lines, at) ? 'line' : '.');
      counts.set(stop, (counts.get(stop) ?? 0) + 1);
      if (stop === 'line') {
        styles.set(styleOf(line), (styles.get(styleOf(line)) ?? 0) + 1);
        frames.add(line.frame);
      }
      isMarked ||= stop !== '.' && line.lead !== '';
    }
    isBelowSection = sectionOf(line.text) !== undefined;
  }
  const stop = mostOf(counts) ?? '.';
  if (stop === '.') return lines;
  if (stop === 'line') return withNamesInText(lines, mostOf(styles)!, frames);
  const own = isMarked && stop !== 'letters' ? withWholeNames(lines, stop) : lines;
  const named = own.map((line, at) => {
    if (isMarked && !line.lead) return line;
    const found = nameIn(line, stop) ?? endOfName(line, own[at - 1]);
    if (!found) return line;
    const lead = `${found.name}.`;
    return { ...line, text: lead + line.text.slice(found.length), lead: line.lead && lead };
  });
  return named.reduce<BookLine[]>((all, line) => {
    const last = all.at(-1);
    // A name that fills its line would look like the end of a paragraph.
    if (
      last &&
      last.lead === last.text &&
      /[\p{L})]\.$/u.test(last.lead) &&
      line.text &&
      !line.lead &&
      !line.heading
    )
      all[all.length - 1] = { ...last, text: `${last.text} ${line.text}`, isJoined: true };
    else all.push(line);
    return all;
  }, []);
}
