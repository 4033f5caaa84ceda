import type { SpellRules } from './spellRules';
import { CONDITIONS, CREATURE_TYPES } from './words';

/* What the words of a spell tell a fight, where no table knows it. */

export const CONDITION_NAMES = CONDITIONS.filter(
  (name) => name !== 'Concentrating' && name !== 'Bloodied' && name !== 'Exhaustion',
);
const TYPES = CREATURE_TYPES.join('|');
const ONE_TYPE = new RegExp(
  `\\b(?:[Aa]n?|[Oo]ne|[Ee]ach|[Tt]arget)\\s+(${TYPES})(?: or (?:an? )?(${TYPES}))?\\b[^.]*?(?:you can see|within range|you touch|in range|makes an? )`,
);
const INFLICTED = new RegExp(
  `\\b(?:has|have|gains?|is|are|be|falls?|knocked)\\s+(?:the )?(${CONDITION_NAMES.join('|')})\\b(?: and (${CONDITION_NAMES.join('|')})\\b)?`,
  'g',
);
/** Sentences that take a condition away, or only speak of it. */
const NOT_INFLICTED =
  /immun|unaffected|remove|can't be|isn't|cure|if it has|\bends? (?:the|an?|one|on)\b|condition ends/i;

type WordRules = Pick<
  SpellRules,
  | 'types'
  | 'notTypes'
  | 'maxSize'
  | 'sizeAll'
  | 'conditions'
  | 'maybe'
  | 'brief'
  | 'untilCasters'
  | 'halfOnSave'
  | 'noReactions'
  | 'again'
  | 'three'
>;

/** What only the words of a spell tell, whatever else is known of it. */
export function fromWords(text: string): WordRules {
  const sentences = text.split(/(?<=[.!?])\s+/);
  const [, type, otherType] =
    ONE_TYPE.exec(
      text
        .split(/(?<=\.)\s+/)
        .slice(0, 2)
        .join(' '),
    ) ?? [];
  const [, spared = ''] = /no effect on ([^.]*)/i.exec(text) ?? [];
  const sized = sentences.find(
    (sentence) => SIZE_LIMIT.test(sentence) && /\bcreature|target\b/i.test(sentence),
  );
  const inflicting = sentences.filter((sentence) => !NOT_INFLICTED.test(sentence));
  const conditions = conditionsIn(inflicting);
  const later = conditionsIn(inflicting.filter((sentence) => LATER.test(sentence)));
  const brief = inflicting.filter(
    (sentence) => BRIEF.test(sentence) && conditionsIn([sentence]).length > 0,
  );
  return {
    types: [type, otherType].filter((name) => name !== undefined),
    notTypes: CREATURE_TYPES.filter((name) => new RegExp(`\\b${name}s?\\b`, 'i').test(spared)),
    maxSize: sized ? (SIZE_LIMIT.exec(sized)![1] as SpellRules['maxSize']) : '',
    sizeAll:
      !!sized &&
      /target|\bchoose\b|\bone\b|creature you can see/i.test(sized) &&
      !/\bpush|pull|move|object\b/i.test(sized),
    conditions,
    maybe: CHOSEN.test(text) ? conditions.slice(1) : later,
    brief: conditionsIn(brief),
    untilCasters: (/until the (start|end) of your/i.exec(brief.join(' '))?.[1]?.toLowerCase() ??
      '') as SpellRules['untilCasters'],
    halfOnSave: /half as much damage|half damage|takes? half/i.test(text),
    noReactions:
      /can['’]?t take reactions|ability to take reactions|can['’]?t use (?:its )?reaction/i.test(
        text,
      ),
    again: SAVES_AGAIN.test(text),
    three: SAVES_AGAIN.test(text) && COUNTS_SAVES.test(text),
  };
}

const SAVES_AGAIN =
  /\bturns? (?:of [^.]{0,40})?ends with a new save|\bend of each of (?:its|their) turns\b[^.]*\bsav(?:e|ing throw)\b|\brepeats the sav(?:e|ing throw) at the end of each of (?:its|their) turns\b|\bsecond save\b/i;
/** One success isn’t enough. */
const COUNTS_SAVES = /\bthree (?:times|successes|failures)\b/i;

const LATER = /second save|three failures|fails? (?:its |the )?saves? three times/i;
const CHOSEN = /\bas you choose\b/i;
const BRIEF =
  /until (?:the (?:start|end) of (?:its|your|their) next turn|(?:the end of )?that turn)/i;

const conditionsIn = (sentences: readonly string[]): string[] =>
  [
    ...new Set(
      [...sentences.join(' ').matchAll(INFLICTED)]
        .flatMap(([, one, two]) => [one, two])
        .filter((name) => name !== undefined),
    ),
  ].slice(0, 6);

const SIZE_LIMIT = /\b(Tiny|Small|Medium|Large|Huge) or smaller/;
