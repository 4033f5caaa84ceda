import { randomUUID } from 'node:crypto';
import { canHoldText } from '@shared/attributes';
import { hasWebAddress } from '@shared/basics/webAddress';
import { normName } from '@shared/cards/normName';
import {
  type Basis,
  type CardProposal,
  cardOfRef,
  type ImportDraft,
  type LinkProposal,
  MOST,
  refToCard,
  type Source,
  type StorylineProposal,
} from '@shared/notes/import/draft';
import type { LookAlikes } from './lookAlikes';
import type { PartAnswer, RawCard, RawStory } from './partAnswer';
import { cardType, linkType } from './words';

type Meta = Pick<ImportDraft, 'id' | 'title' | 'createdAt' | 'source' | 'files' | 'unread'>;

/**
 * One draft of what was read of all parts of the notes. The same person comes back in many parts, each
 * time under another number, and may have a card already: here each gets one proposal, with every place
 * in the notes that speaks of it.
 */
export function buildDraft(
  answers: readonly PartAnswer[],
  known: LookAlikes,
  meta: Meta,
): ImportDraft {
  const cards = new Map<string, CardProposal>();
  const refsOf = answers.map((answer) => {
    const refs = new Map<string, CardProposal>();
    for (const raw of answer.cards) refs.set(raw.ref, addCard(cards, raw, answer, known));
    return refs;
  });
  const firstOfName = new Map<string, CardProposal>();
  for (const card of cards.values()) {
    if (!firstOfName.has(nameKey(card.name))) firstOfName.set(nameKey(card.name), card);
  }
  /** Services refer to a card by its number, or simply by its name. */
  const find = (part: number, ref: string): string | null => {
    if (!ref.trim()) return null;
    const proposal = refsOf[part]!.get(ref) ?? firstOfName.get(nameKey(ref));
    const existing = proposal ? undefined : known.idOf(ref);
    return proposal?.id ?? (existing ? refToCard(existing) : null);
  };

  const storylines = new Map<string, StorylineProposal>();
  const links = new Map<string, LinkProposal>();
  const questions: ImportDraft['questions'] = [];
  let dropped = 0;
  for (const [part, answer] of answers.entries()) {
    dropped += answer.dropped;
    for (const raw of answer.storylines) {
      const refs = raw.cards.flatMap((ref) => find(part, ref) ?? []);
      const cardIds = refs.filter((ref) => cardOfRef(ref) === null);
      addStoryline(storylines, { ...raw, cards: cardIds }, sourceOf(raw, answer));
    }
    for (const raw of answer.links) {
      const [fromId, toId] = [find(part, raw.from), find(part, raw.to)];
      if (!fromId || !toId || fromId === toId) {
        dropped += 1;
        continue;
      }
      const type = linkType(raw.type);
      const key = [fromId, toId, type].join();
      if (links.has(key)) continue;
      links.set(key, {
        id: randomUUID(),
        fromId,
        toId,
        type,
        secret: raw.secret,
        sources: [sourceOf(raw, answer)],
        basis: raw.basis,
        decision: 'create',
      });
    }
    for (const { text, about, options } of answer.questions) {
      questions.push({
        id: randomUUID(),
        text,
        aboutId: find(part, about),
        options: options.slice(0, MOST.options).map((option) => cut(option, MOST.option)),
        answer: '',
        status: 'open',
      });
    }
  }
  return {
    ...meta,
    title: cut(meta.title, MOST.title),
    status: 'open',
    cards: [...cards.values()],
    storylines: [...storylines.values()],
    links: [...links.values()],
    questions,
    dropped,
  };
}

function addCard(
  cards: Map<string, CardProposal>,
  raw: RawCard,
  answer: PartAnswer,
  known: LookAlikes,
): CardProposal {
  const type = cardType(raw.type);
  const key = `${type} ${nameKey(raw.name)}`;
  const source = sourceOf(raw, answer);
  const summary = raw.summary.trim();
  const details = detailsOf(raw.details);
  const tags = raw.tags.map((tag) => cut(tag, MOST.tag)).filter(Boolean);
  const same = cards.get(key);
  if (same) {
    same.sources = [...same.sources, source].slice(0, MOST.sources);
    if (summary.length > same.summary.length) same.summary = summary;
    same.details = { ...same.details, ...details, ...same.details };
    same.tags = union(same.tags, tags, MOST.tags);
    if (raw.basis === 'stated') same.basis = 'stated';
    if (holdsAddress(same)) same.decision = 'skip';
    return same;
  }
  const duplicateOf = known.find(raw.name, type);
  const card: CardProposal = {
    id: randomUUID(),
    type,
    name: raw.name,
    summary,
    details,
    tags: union([], tags, MOST.tags),
    sources: [source],
    basis: raw.basis,
    duplicateOf,
    decision: duplicateOf?.exact ? 'merge' : 'create',
  };
  if (holdsAddress(card)) card.decision = 'skip';
  cards.set(key, card);
  return card;
}

function addStoryline(storylines: Map<string, StorylineProposal>, raw: RawStory, source: Source) {
  const acts = raw.acts.map(({ title, summary }) => ({
    title: cut(title, MOST.title),
    summary: cut(summary, MOST.summary),
  }));
  const same = storylines.get(nameKey(raw.title));
  if (!same) {
    storylines.set(nameKey(raw.title), {
      id: randomUUID(),
      title: raw.title,
      summary: cut(raw.summary, MOST.summary),
      acts: acts.slice(0, MOST.acts),
      cardIds: union([], raw.cards, MOST.storyCards),
      sources: [source],
      basis: raw.basis,
      decision: 'create',
    });
    return;
  }
  same.sources = [...same.sources, source].slice(0, MOST.sources);
  same.cardIds = union(same.cardIds, raw.cards, MOST.storyCards);
  const told = new Set(same.acts.map(({ title }) => nameKey(title)));
  const others = acts.filter(({ title }) => !told.has(nameKey(title)));
  same.acts = [...same.acts, ...others].slice(0, MOST.acts);
}

/** Nobody wrote it into the notes on purpose, perhaps: the game master looks at such a card first. */
const holdsAddress = ({ summary, details }: CardProposal): boolean =>
  hasWebAddress([summary, ...Object.values(details)].join('\n'));

/** The texts that a card can hold; what the program itself keeps on cards no service may write. */
function detailsOf(raw: Record<string, unknown>): Record<string, string> {
  const texts = Object.entries(raw).flatMap(([name, value]) => {
    const key = name.trim().toLowerCase();
    const text = typeof value === 'number' ? String(value) : value;
    if (typeof text !== 'string' || !text.trim() || key.length > MOST.key) return [];
    return key !== 'summary' && canHoldText(key) ? [[key, cut(text, MOST.detail)]] : [];
  });
  return Object.fromEntries(texts);
}

function sourceOf(
  { where, quote, basis }: { where: string; quote: string; basis: Basis },
  { file, locator }: PartAnswer,
): Source {
  const place = where.trim().replace(/^\[/, '').replace(/\]$/, '');
  return {
    file: file.slice(0, MOST.file),
    locator: cut(place ? `${locator}, ${place}` : locator, MOST.locator),
    quote: cut(quote, MOST.quote),
    basis,
  };
}

/** Of a name like "???" nothing is left to compare but itself. */
const nameKey = (name: string): string => normName(name) || name.trim();

const cut = (text: string, most: number): string => text.trim().slice(0, most);

const union = (some: string[], others: string[], most: number): string[] =>
  [...new Set([...some, ...others])].slice(0, most);
