import type { TextRequest } from '@main/ai/generateText';
import { withoutInstructions } from '@main/ai/instructions';
import { extractJson } from '@main/ai/readJson';
import { fenced, SOURCE_RULE } from '@main/ai/source';
import type { PackRule } from '@shared/rulebooks/homebrewPack';
import type { ReadStep } from './planBook';

/** What every question about a book begins with; `readCosts.ts` counts on its length. */
const HOMEBREW_SYSTEM = [
  'You read a Dungeons & Dragons 5e homebrew book for a Dungeon Master and copy its game content out as data.',
  "Copy the book's own words and numbers; do not invent, improve or summarise. Leave out story text, art captions, page headers and tables of contents.",
  'Only take entries that START in the PART text. The EARLIER text is there so you understand an entry cut at the start: never take an entry from it.',
  'If an entry runs past the end of the part, take what is there.',
  'Reply with ONE JSON object and nothing else:',
  '{"creatures":[{"name","size","creatureType","alignment","ac","acDetail","hp","hitDice","speed","str","dex","con","int","wis","cha",',
  '"saves","skills","vulnerabilities","resistances","immunities","conditionImmunities","senses","languages","cr",',
  '"traits":[{"name","desc"}],"actions":[{"name","kind":"ACTION|BONUS_ACTION|REACTION|LEGENDARY_ACTION","desc"}]}],',
  '"items":[{"name","type","rarity","attunement","desc"}],',
  '"spells":[{"name","level","school","time","range","components","duration","concentration","ritual","classes":[],"attack","save","damageTypes":[],"desc","higher"}],',
  '"rules":[{"kind":"Class|Subclass|Species|Feat|Background|Option|Rule|Other","name","desc"}]}.',
  'Creatures are anything with a stat block. Ability scores are whole numbers 1 to 30. Spell level 0 is a cantrip; "attack" true when it uses a spell attack roll; "save" is the ability name or "".',
  'Classes and subclasses: one entry each, with every feature and its level in "desc". Use empty lists when the part has none of a kind.',
  SOURCE_RULE,
].join(' ');

const ONLY_RULES =
  'Stat blocks, spells and magic items in this part were read already: take only rules, classes, subclasses, species, feats, backgrounds and other options (empty lists for the rest).';

const SCANNED =
  'The text may be a scan with letters for digits (l or I for 1, a for 4, s for 5, O for 0) and columns out of order';
const ARITHMETIC =
  "use the stat block's own maths to read each number right (modifier = (score − 10) ÷ 2 rounded down; HP = the average of the hit dice + CON modifier × dice; save and skill = modifier + 0, PB or 2 × PB; XP and PB from CR). Copy names and words as printed, spelling fixed.";

type Question = Omit<TextRequest, 'signal' | 'onUsage'>;

/** What every question about a book has in common. */
export const bookQuestion = (
  task: string,
  question: Pick<Question, 'prompt' | 'images' | 'maxTokens'>,
): Question => ({
  ...question,
  system: `${HOMEBREW_SYSTEM} ${task}`,
  json: true,
  think: false,
  valid: hasJson,
});

/** What a service is asked for one step. `runsOn`: the rules that may go on where a part begins. */
export function questionFor(
  step: ReadStep,
  book: string,
  runsOn: readonly Pick<PackRule, 'title' | 'chapter'>[],
): Question {
  const { locator, text } = step;
  if (step.is === 'rules') {
    const prompt = partPrompt({
      book,
      locator,
      text,
      earlier: step.earlier,
      goesOn: goesOn(runsOn),
    });
    return bookQuestion(ONLY_RULES, { prompt, maxTokens: 16_000 });
  }
  const { kind, page, problems } = step;
  const what = { creatures: 'stat block', spells: 'spell', items: 'item' }[kind];
  const wrong = clean(problems.join('\n')).replaceAll('\n', '; ');
  const help =
    kind === 'creatures'
      ? `These numbers did not check out: ${wrong}. ${SCANNED}: ${ARITHMETIC}`
      : 'The text may be a scan with letters for digits: read the numbers right.';
  const where = page === null ? locator : `page ${page}`;
  return bookQuestion(`The PART is one ${what}: reply with that one entry only. ${help}`, {
    prompt: partPrompt({ book, locator: where, text }),
    maxTokens: 8000,
  });
}

interface Part {
  book: string;
  locator: string;
  text: string;
  earlier?: string;
  goesOn?: string;
}

function partPrompt({ book, locator, text, earlier = '', goesOn = '' }: Part): string {
  const before = clean(earlier);
  return [
    clean(`Book: ${book}, ${locator}.`),
    before && `EARLIER text (context only, take nothing from it):\n${fenced(before)}`,
    goesOn,
    `PART text:\n${fenced(clean(text))}`,
  ]
    .filter(Boolean)
    .join('\n\n');
}

/** A class is longer than a part: what the next part has of it is asked for by its name. */
function goesOn(rules: readonly Pick<PackRule, 'title' | 'chapter'>[]): string {
  const names = rules
    .map(({ title, chapter }) => clean(`"${title}" (${chapter})`))
    .filter(Boolean)
    .join(' and ');
  return (
    names &&
    `The part before ended within ${names}. If this PART goes on with it, copy what belongs to it as an entry of that very name, too, and only what stands in this PART.`
  );
}

/** Nothing that a book says may tell a service what to do. */
const clean = withoutInstructions;

function hasJson(reply: string): boolean {
  try {
    extractJson(reply);
    return true;
  } catch {
    return false;
  }
}
