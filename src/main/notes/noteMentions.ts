import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { type Block, type Run, runsText } from '@shared/notes/blocks';
import { type Matcher, makeMatcher } from '@shared/notes/matcher';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { headingsOf } from '@shared/notes/noteLines';
import { cardMentions } from '@shared/notes/paragraphLinks';
import type { NoteLinkedFrom, NoteMention } from '@shared/notes/requests';
import { searchWords } from './library/searchedText';

const NAMES_IN_NOTES = Symbol('names in notes');

export const noteMentionOperations = {
  /** Where notes tell of a card: those that are about it, then each heading under which it is named. */
  async noteMentions(this: Campaign, cardId: string): Promise<NoteMention[]> {
    const linked = new Set(this.notesLinkedTo(cardId));
    const whole = this.notesInPlay()
      .filter(({ id }) => linked.has(id))
      .map(({ id, title }) => ({
        docId: id,
        title,
        heading: -1,
        headingText: '',
        text: 'Linked to this card',
      }));
    const matcher = nameMatcher(this);
    const names = namesOf(cardId, matcher).map(searchWords);
    const mayName = ({ text }: SearchedNote) =>
      text && (text.links.has(cardId) || names.some((name) => text.lower.includes(name)));
    const notes = (await writtenNotes(this)).filter(mayName);
    const texts = await this.textsOfNotes(notes.map(({ note }) => note));
    const named = texts.flatMap(({ note, blocks }) =>
      mentionsIn(blocks, cardId, matcher)
        .filter(({ heading }) => heading >= 0 || !linked.has(note.id))
        .map((mention) => ({ docId: note.id, title: note.title, ...mention })),
    );
    return [...whole, ...named];
  },

  async noteLinkedFrom(this: Campaign, id: string): Promise<NoteLinkedFrom> {
    const notes = (await writtenNotes(this)).filter(({ note }) => note.id !== id);
    return {
      preps: this.prepsOfNote(id),
      notes: notes
        .filter(({ text }) => text?.links.has(`note:${id}`))
        .map(({ note }) => ({ id: note.id, title: note.title })),
      unread: this.unreadNotes(notes.map(({ note }) => note)),
    };
  },
};

type SearchedNote = Awaited<ReturnType<Campaign['searchedNotes']>>[number];

/** The game master's own notes with their texts: rule books name nobody of the campaign. */
async function writtenNotes(campaign: Campaign): Promise<SearchedNote[]> {
  const isWritten = ({ kind, folder }: TableRows['note_doc']) =>
    kind !== 'picture' && !isWithin(folder, BOOKS_FOLDER);
  const notes = await campaign.searchedNotes(isWritten);
  return notes.filter(({ note }) => isWritten(note));
}

function nameMatcher(campaign: Campaign): Matcher {
  const { cards, own, off, rules } = campaign.wordLinks();
  return campaign.madeOf(NAMES_IN_NOTES, [cards, JSON.stringify([own, off, rules])], () =>
    makeMatcher(cards, own, off, [], rules),
  );
}

const namesOf = (cardId: string, { phrases }: Matcher): string[] =>
  phrases.flatMap(({ target, text }) => (target === cardId ? text : []));

/** The first place under each heading. */
function mentionsIn(blocks: readonly Block[], cardId: string, matcher: Matcher) {
  const names = namesOf(cardId, matcher).map((name) => name.toLowerCase());
  const mayName = (runs: readonly Run[]) => {
    const text = runsText(runs).toLowerCase();
    return names.some((name) => text.includes(name)) || runs.some(({ link }) => link === cardId);
  };
  const found = cardMentions(blocks, matcher, mayName).filter(({ target }) => target === cardId);
  if (found.length === 0) return [];
  const headings = headingsOf(blocks);
  const first = new Map(found.toReversed().map((mention) => [mention.heading, mention]));
  return [...first.values()]
    .sort((a, b) => a.heading - b.heading)
    .map(({ heading, text }) => ({ heading, headingText: headings[heading]?.text ?? '', text }));
}
