import { linkWords } from '@shared/board/links';
import { textOf } from '@shared/cards/cards';
import {
  type CardProposal,
  cardOfRef,
  type ImportDraft,
  type LinkProposal,
} from '@shared/notes/import/draft';
import type { EntityType } from '@shared/store/cardTypes';

/* What a draft holds, as the review shows it. */

interface ProposalGroup {
  title: string;
  types: readonly EntityType[];
}

const PROPOSAL_GROUPS: readonly ProposalGroup[] = [
  { title: 'People and creatures', types: ['NPC', 'MONSTER'] },
  { title: 'Places', types: ['LOCATION', 'BUILDING'] },
  { title: 'Factions', types: ['FACTION'] },
  { title: 'Quests and clues', types: ['QUEST', 'CLUE'] },
  { title: 'Items and handouts', types: ['ITEM', 'HANDOUT'] },
  { title: 'Scenes', types: ['SCENE'] },
  { title: 'Other', types: ['OTHER', 'PC', 'ENCOUNTER'] },
];

/** What looks like a card that is there already comes first: it needs the game master most. */
const rankOf = ({ duplicateOf }: CardProposal): number =>
  duplicateOf ? (duplicateOf.exact ? 0 : 1) : 2;

/** The proposed cards in the order of the list; groups without any are left out. */
export function groupProposals(
  cards: readonly CardProposal[],
  onlyInferred: boolean,
): { title: string; cards: CardProposal[] }[] {
  const shown = onlyInferred ? cards.filter(({ basis }) => basis === 'inferred') : cards;
  return PROPOSAL_GROUPS.map(({ title, types }) => ({
    title,
    cards: shown
      .filter(({ type }) => types.includes(type))
      .sort((a, b) => types.indexOf(a.type) - types.indexOf(b.type) || rankOf(a) - rankOf(b)),
  })).filter((group) => group.cards.length > 0);
}

/** The name of a link's end, or of what a question is about. */
export function nameOfRef({ cards }: Pick<ImportDraft, 'cards'>, ref: string): string {
  const existing = cardOfRef(ref);
  if (existing === null) return cards.find(({ id }) => id === ref)?.name || '?';
  const duplicate = cards.find(({ duplicateOf }) => duplicateOf?.id === existing)?.duplicateOf;
  return duplicate?.name ?? 'a card you have';
}

/** A link needs both of its cards. */
export const isBlocked = (
  { cards }: Pick<ImportDraft, 'cards'>,
  { fromId, toId }: Pick<LinkProposal, 'fromId' | 'toId'>,
): boolean =>
  cards.some(({ id, decision }) => decision === 'skip' && (id === fromId || id === toId));

const LINK_PHRASES: Record<string, string> = {
  KNOWS: 'knows',
  HOSTILE_TO: 'is hostile to',
  ALLIED_WITH: 'is allied with',
  LOCATED_AT: 'is at',
  TIED_TO_QUEST: 'is tied to quest',
  MEMBER_OF: 'is a member of',
};
export const LINK_PHRASE_TYPES = Object.keys(LINK_PHRASES);

export const linkPhrase = (type: string): string => LINK_PHRASES[type] ?? linkWords(type);

/** What "Create selected" will make of a draft. */
export function chosenOf(draft: ImportDraft) {
  const { cards, storylines, links, questions } = draft;
  const skipped = new Set(cards.filter(({ decision }) => decision === 'skip').map(({ id }) => id));
  const isFree = ({ fromId, toId }: LinkProposal) => !skipped.has(fromId) && !skipped.has(toId);
  return {
    cards: cards.filter(({ decision }) => decision === 'create').length,
    merges: cards.filter(({ decision }) => decision === 'merge').length,
    storylines: storylines.filter(({ decision }) => decision === 'create').length,
    links: links.filter((link) => link.decision === 'create' && isFree(link)).length,
    answers: questions.filter(({ status }) => status === 'answered').length,
  };
}

export interface FieldBeside {
  /** The card's attribute. */
  name: string;
  /** What the notes say. */
  said: string;
  /** What the card says; empty where there is nothing yet. */
  now: string;
}

/** What the notes say, beside the card that it is merged into: both say something, or only the notes. */
export function besideCard(
  { summary, details }: Pick<CardProposal, 'summary' | 'details'>,
  attributes: Record<string, unknown>,
): { twice: FieldBeside[]; fresh: FieldBeside[] } {
  const fields = Object.entries({ summary, ...details })
    .map(([name, said]) => ({ name, said, now: textOf(attributes, name).trim() }))
    .filter(({ said, now }) => said.trim() !== now || now === '');
  return {
    twice: fields.filter(({ now, said }) => now !== '' && said.trim() !== ''),
    fresh: fields.filter(({ now }) => now === ''),
  };
}
