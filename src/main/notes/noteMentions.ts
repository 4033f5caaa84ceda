import type { Campaign } from '@main/campaign';
import { type Block, blockRuns, type Run, runsText } from '@shared/notes/blocks';
import { type Matcher, makeMatcher } from '@shared/notes/matcher';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { headingsOf } from '@shared/notes/noteLines';
import { cardMentions } from '@shared/notes/paragraphLinks';
import type { NoteLinkedFrom, NoteMention } from '@shared/notes/requests';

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
    const texts = await writtenNotes(this);
    const named = texts.flatMap(({ note, blocks }) =>
      mentionsIn(blocks, cardId, matcher)
        .filter(({ heading }) => heading >= 0 || !linked.has(note.id))
        .map((mention) => ({ docId: note.id, title: note.title, ...mention })),
    );
    return [...whole, ...named];
  },

  async noteLinkedFrom(this: Campaign, id: string): Promise<NoteLinkedFrom> {
    const target = `note:${id}`;
    const leadsHere = (block: Block) =>
      blockRuns(block).some((runs) => runs.some(({ link }) => link === target));
    const texts = await writtenNotes(this);
    return {
      preps: this.prepsOfNote(id),
      notes: texts
        .filter(({ note, blocks }) => note.id !== id && blocks.some(leadsHere))
        .map(({ note }) => ({ id: note.id, title: note.title })),
    };
  },
};

/** The game master's own notes with their texts: rule books name nobody of the campaign. */
const writtenNotes = (campaign: Campaign) =>
  campaign.textsOfNotes(
    campaign
      .notesInPlay()
      .filter(({ kind, folder }) => kind !== 'picture' && !isWithin(folder, BOOKS_FOLDER)),
  );

function nameMatcher(campaign: Campaign): Matcher {
  const { cards, own, off, rules } = campaign.wordLinks();
  return campaign.madeOf(NAMES_IN_NOTES, [cards, JSON.stringify([own, off, rules])], () =>
    makeMatcher(cards, own, off, [], rules),
  );
}

/** The first place under each heading. */
function mentionsIn(blocks: readonly Block[], cardId: string, matcher: Matcher) {
  const names = matcher.phrases.flatMap(({ target, text }) =>
    target === cardId ? [text.toLowerCase()] : [],
  );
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
