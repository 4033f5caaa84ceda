import { type BookLine, NEW_PARAGRAPH } from './lines';
import { SIZES } from './readCreature';
import { SCAN_FRAME } from './scannedNames';
import { labelled, sectionOf } from './words';

/*
 * Publishers have ways of their own to set the head of an entry. What only looks different is written here as most
 * books have it, so that the readers know one form.
 */

export function inUsualStyle(lines: readonly BookLine[]): BookLine[] {
  const own = withLastWords(lines)
    .map(withoutCaption)
    .map(withBoxTitle)
    .map(withUsualStops)
    .flatMap(withOwnLines);
  putRatingsBesideNames(own);
  return own;
}

/** "…and can't take" above "Reactions." alone: that is the end of a sentence, and no section. */
function withLastWords(lines: readonly BookLine[]): BookLine[] {
  const whole = [...lines];
  for (const [at, { text, gap, heading, lead }] of lines.entries()) {
    const before = whole[at - 1];
    const isEnd =
      text.endsWith('.') &&
      sectionOf(text) !== undefined &&
      !heading &&
      lead !== text &&
      gap <= NEW_PARAGRAPH &&
      /(?:\p{Ll}+\s+){2}.*[\p{L},]$/u.test(before?.text ?? '') &&
      !labelled(before!.text);
    if (!isEnd) continue;
    whole[at - 1] = { ...before!, text: `${before!.text} ${text}`, isJoined: true };
    whole[at] = { ...whole[at]!, text: '' };
  }
  return whole;
}

/** What stands below a picture belongs to no text, wherever it got to. */
const CAPTION = /^(?:Plate|Fig(?:ure|\.)|Pictured|Illustration|Art(?:work|ist)?)(?: \d+)?: \p{Lu}/u;

const withoutCaption = (line: BookLine): BookLine =>
  line.text.length < 90 && CAPTION.test(line.text) ? { ...line, text: '', lead: '' } : line;

/** What opens a box beside the text. */
const BOX_TITLE = /^(?:Variant|Optional Rule|Sidebar|Designer's Note): \p{L}/iu;

const withBoxTitle = (line: BookLine): BookLine =>
  line.text.length < 70 && BOX_TITLE.test(line.text) ? { ...line, heading: 6 } : line;

const SEPARATOR = /\s*[•·|]\s*/g;
const TYPE_HEAD = new RegExp(`^${SIZES}\\s[^•·|]{3,60}[•·|]`);
const ITEM_HEAD =
  /^\p{Lu}[^•·|]{2,60}\s?[•·|]\s?(?:very rare|uncommon|common|rare|legendary|artifact)\b/iu;
/** "AC 12 (natural armor) • HP 13 (3d6 + 3) • Speed 25 ft." */
const BETWEEN_LABELS =
  /(?:\s*[•·|;,]|\s[/–—-])\s+(?=(?:AC|Armou?r Class|HP|Hit Points|Speed|Initiative|CR|Challenge)\b\W{0,3}\+?\d)/g;

/** A recogniser makes anything of a dot. */
const SCANNED_DOT =
  /\s[+*°«»¢eo]\s(?=(?:(?:very rare|uncommon|common|rare|legendary|artifact|requires attunement)\b))/gi;

/** Dots and bars that divide the parts of a head, as commas or blanks. */
function withUsualStops(line: BookLine): BookLine {
  if (line.frame === SCAN_FRAME) line = { ...line, text: line.text.replace(SCANNED_DOT, ' • ') };
  if (!/[•·|;,/–—-]\s/.test(line.text) || line.text.length > 300) return line;
  const isHead = TYPE_HEAD.test(line.text) || ITEM_HEAD.test(line.text);
  const text = isHead
    ? line.text.replace(SEPARATOR, ', ')
    : line.text.replace(BETWEEN_LABELS, '; ').replace(/\s*[•·]$/, '');
  return { ...line, text, lead: line.lead === line.text ? text : line.lead };
}

/** "Large giant, chaotic evil, CR 3" */
const RATED_TYPE = new RegExp(`^(${SIZES}\\s.{3,80})[,;] ((?:CR|Challenge) [\\d½¼⅛].{0,30})$`);

const SPELL_FIELDS =
  'Casting Time|Cast|Time|Range/Area|Range|Components|Component|Duration|Classes|Class';
const SPELL_FIELD = `(?:${SPELL_FIELDS}|${SPELL_FIELDS.toUpperCase()})`;
const IS_SPELL_FIELD = new RegExp(String.raw`^${SPELL_FIELD}(?:\s*:|\s+[\p{Lu}\d])`, 'u');
const HAS_SPELL_FIELD = new RegExp(
  String.raw`^${SPELL_FIELD}\s+[\p{Lu}\d]|\b${SPELL_FIELD}\s*:`,
  'u',
);
/** "Casting Time 1 action, Range 60 feet", "Range: Self Components: V" */
const BEFORE_SPELL_FIELD = new RegExp(
  String.raw`(?:\s*[;,•·|]|\s[/–—-])\s+(?=${SPELL_FIELD}\b)|(?<!Casting|CASTING)\s+(?=${SPELL_FIELD}:)`,
);
const CASTING_TIME = /^(?:Cast|Time)(?=:?\s+(?:\d|(?:an?|one)\b|(?:bonus |re)?action)|:$)/i;

/** The fields of a spell, each for itself and by its usual name. */
function spellFields(text: string, before: string): string[] | null {
  if (!IS_SPELL_FIELD.test(text) && !HAS_SPELL_FIELD.test(before)) return null;
  const fields = text
    .split(BEFORE_SPELL_FIELD)
    .map((one) => one.replace(CASTING_TIME, 'Casting Time'));
  return fields.length > 1 || fields[0] !== text ? fields : null;
}

/** Gives each label a line of its own: "Senses darkvision 60 ft.; Languages Giant; CR 3" */
function withOwnLines(line: BookLine, at: number, all: readonly BookLine[]): BookLine[] {
  const { text } = line;
  const [, type, rating] = RATED_TYPE.exec(text) ?? [];
  if (type && rating)
    return [
      { ...line, text: type, lead: '' },
      { ...line, text: rating, lead: '' },
    ];
  const fields = spellFields(text, all[at - 1]?.text ?? '');
  if (fields) return fields.map((field) => ({ ...line, text: field, lead: '' }));
  if (!/[;•·|]/.test(text)) return [line];
  if (!(labelled(text) ?? labelled(all[at - 1]?.text ?? ''))) return [line];
  const parts: string[] = [];
  for (const part of text.split(/\s*[;•·|]\s+(?=\p{Lu})/u)) {
    if (parts.length > 0 && !labelled(part)) parts.push(`${parts.pop()}; ${part}`);
    else parts.push(part);
  }
  return parts.length < 2
    ? [line]
    : parts.map((part, place) =>
        place === 0 ? { ...line, text: part } : { ...line, text: part, lead: '', opens: false },
      );
}

const TYPE = new RegExp(`^${SIZES}\\s+\\p{L}`, 'u');
const RATING = /^(?:CR|Challenge(?: Rating)?) (?:\d{1,2}|1\/[248]|[½¼⅛])(?: \([^)]*\))?$/;
/** What stands less than so many tenths of a line below another text stands beside it. */
const BESIDE = 6;

const isBeside = ({ gap, heading }: Pick<BookLine, 'gap' | 'heading'>) =>
  heading > 0 && gap > 0 && gap <= BESIDE;

/** A rating at the other end of the name's line may come before or behind it. */
function putRatingsBesideNames(lines: BookLine[]): void {
  for (const [at, { text, gap }] of lines.entries()) {
    if (!RATING.test(text)) continue;
    const next = lines.findIndex((line, place) => place > at && line.text);
    const before = lines.findLastIndex((line, place) => place < at && line.text);
    const isBefore = next > 0 && isBeside(lines[next]!);
    const isBehind = before >= 0 && lines[before]!.heading > 0 && isBeside({ gap, heading: 1 });
    const isBetween = before >= 0 && next > 0 && TYPE.test(lines[next]!.text);
    if (!isBefore && !isBehind && !isBetween) {
      // Beside the type, where the name fills its line.
      lines[at] = { ...lines[at]!, heading: 0 };
      continue;
    }
    const name = isBefore ? next : before;
    lines[name] = { ...lines[name]!, text: `${lines[name]!.text} ${text}` };
    lines[at] = { ...lines[at]!, text: '', lead: '' };
  }
}
