import { ENTITY_TYPES, EntityType } from '@shared/store/cardTypes';
import { z } from 'zod';

/** The card types that notes can hold: characters of players and encounters come another way. */
export const IMPORT_CARD_TYPES = ENTITY_TYPES.filter(
  (type) => type !== 'PC' && type !== 'ENCOUNTER',
);

/** So many notes files are read at once. */
export const MOST_FILES = 50;

/** How long what a service wrote can be in a draft. */
export const MOST = {
  title: 200,
  file: 300,
  locator: 200,
  quote: 2000,
  summary: 2000,
  detail: 5000,
  key: 60,
  tags: 20,
  tag: 40,
  sources: 50,
  linkSources: 20,
  acts: 20,
  storyCards: 100,
  question: 1000,
  options: 6,
  option: 200,
  answer: 2000,
} as const;

const text = (most: number) => z.string().max(most);

/** "stated": the notes say it outright; "inferred": the service guessed it. */
export const Basis = z.enum(['stated', 'inferred']);
export type Basis = z.infer<typeof Basis>;

/** A place in the notes. */
export const Source = z.object({
  file: text(MOST.file),
  locator: text(MOST.locator),
  /** The words that stand there. */
  quote: text(MOST.quote),
  basis: Basis,
});
export type Source = z.infer<typeof Source>;

export const ImportFile = z.object({
  name: z.string(),
  kind: z.enum(['text', 'word', 'pdf', 'picture']),
  /** So often the service is asked about it; 0 when it was not read. */
  parts: z.number(),
  warnings: z.array(z.string()),
  /** Why it was not used. */
  error: z.string().nullable(),
});
export type ImportFile = z.infer<typeof ImportFile>;

export const CardProposal = z.object({
  id: z.string(),
  type: EntityType,
  name: text(MOST.title),
  summary: text(MOST.summary),
  /** Further texts of the card, by attribute. */
  details: z.record(z.string(), text(MOST.detail)),
  tags: z.array(text(MOST.tag)).max(MOST.tags),
  sources: z.array(Source).max(MOST.sources),
  basis: Basis,
  /** A card of the campaign that looks like the same thing; `exact`: it is taken to be the same. */
  duplicateOf: z
    .object({ id: z.string(), name: z.string(), type: z.string(), exact: z.boolean() })
    .nullable(),
  /** "merge" fills what is empty on the card that is there already. */
  decision: z.enum(['create', 'merge', 'skip']),
  /** What a merge replaces although the card has a text there. */
  overwrite: z.array(text(MOST.key)).max(60).optional(),
});
export type CardProposal = z.infer<typeof CardProposal>;

export const StorylineProposal = z.object({
  id: z.string(),
  title: text(MOST.title),
  summary: text(MOST.summary),
  acts: z.array(z.object({ title: text(MOST.title), summary: text(MOST.summary) })).max(MOST.acts),
  /** Proposals of this draft. */
  cardIds: z.array(z.string()).max(MOST.storyCards),
  sources: z.array(Source).max(MOST.sources),
  basis: Basis,
  decision: z.enum(['create', 'skip']),
});
export type StorylineProposal = z.infer<typeof StorylineProposal>;

export const LinkProposal = z.object({
  id: z.string(),
  /** A proposal of this draft, or "entity:" and the id of a card of the campaign. */
  fromId: z.string(),
  toId: z.string(),
  type: text(40),
  secret: z.boolean(),
  sources: z.array(Source).max(MOST.linkSources),
  basis: Basis,
  decision: z.enum(['create', 'skip']),
});
export type LinkProposal = z.infer<typeof LinkProposal>;

export const QuestionProposal = z.object({
  id: z.string(),
  text: text(MOST.question),
  /** As the ends of links. */
  aboutId: z.string().nullable(),
  options: z.array(text(MOST.option)).max(MOST.options),
  answer: text(MOST.answer),
  status: z.enum(['open', 'answered', 'deferred']),
});
export type QuestionProposal = z.infer<typeof QuestionProposal>;

/** A part of the notes of which no answer could be used, with all that it takes to ask again. */
export const UnreadPart = z.object({
  file: z.string(),
  kind: ImportFile.shape.kind,
  locator: z.string(),
  text: z.string(),
  why: z.string(),
  /** What the service wrote: it was paid for. */
  reply: z.string(),
});
export type UnreadPart = z.infer<typeof UnreadPart>;

/** What a service proposes after reading notes. It lies beside the campaign until it is created. */
export const ImportDraft = z.object({
  id: z.string(),
  title: text(MOST.title),
  createdAt: z.string(),
  /** "committed": it was created; "discarded": put aside, and no longer listed. */
  status: z.enum(['open', 'committed', 'discarded']),
  /** The campaign remembers what was created, until that is undone. Older drafts have only their status. */
  isRecorded: z.boolean().optional(),
  /** Who read the notes: "Anthropic Claude · claude-sonnet-5-5". */
  source: z.string(),
  files: z.array(ImportFile),
  cards: z.array(CardProposal),
  storylines: z.array(StorylineProposal),
  links: z.array(LinkProposal),
  questions: z.array(QuestionProposal),
  /** So much of what the service sent could not be used. */
  dropped: z.number(),
  unread: z.array(UnreadPart).default([]),
});
export type ImportDraft = z.infer<typeof ImportDraft>;

/** How a draft refers to a card of the campaign. */
const IN_CAMPAIGN = 'entity:';
export const refToCard = (id: string): string => IN_CAMPAIGN + id;

/** The card of the campaign that is meant; null for a proposal of the draft. */
export const cardOfRef = (ref: string): string | null =>
  ref.startsWith(IN_CAMPAIGN) ? ref.slice(IN_CAMPAIGN.length) : null;
