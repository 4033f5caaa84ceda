import { cardMatchesSearch } from '@shared/board/cardMatch';
import type { EntityView } from '@shared/board/cards';
import type { RelationshipView } from '@shared/board/links';
import type { BoardInputs } from './boardInputs';

/** What stands back while something is looked for, or while links or a story are lit. */
export class Greying {
  private readonly focusedLink: RelationshipView | undefined;

  constructor(private readonly inputs: BoardInputs) {
    const { links, view } = inputs;
    this.focusedLink = links.isOpen
      ? view.relationships.find(({ id }) => id === links.focus)
      : undefined;
  }

  private isFound(card: EntityView): boolean {
    return !this.inputs.search || cardMatchesSearch(card, this.inputs.search);
  }

  private isInStory(card: EntityView): boolean {
    const { storyFocus: story } = this.inputs;
    if (!story) return true;
    return story.actId
      ? card.acts.some(({ actId }) => actId === story.actId)
      : card.storylineIds.includes(story.storylineId);
  }

  card(card: EntityView): { dimmed: boolean; match: boolean } {
    const { search, storyFocus, links, prefs } = this.inputs;
    const isFound = this.isFound(card);
    const isInStory = this.isInStory(card);
    const isBehindLinks =
      links.isOpen && (this.focusedLink ? !isEnd(this.focusedLink, card) : prefs.greyCards);
    return {
      dimmed: !isFound || !isInStory || isBehindLinks,
      match: (search !== '' && isFound) || (storyFocus?.actId !== undefined && isInStory),
    };
  }

  note(): boolean {
    const { search, storyFocus, links, prefs } = this.inputs;
    const isBehindLinks = links.isOpen && (prefs.greyNotes || this.focusedLink !== undefined);
    return search !== '' || storyFocus !== null || isBehindLinks;
  }

  region(place: EntityView): boolean {
    return !this.isFound(place);
  }

  link(link: RelationshipView): boolean {
    const { view, links, prefs } = this.inputs;
    const ends = [view.entities[link.sourceId]!, view.entities[link.targetId]!];
    if (!ends.some((card) => this.isFound(card))) return true;
    if (!ends.every((card) => this.isInStory(card))) return true;
    if (!links.isOpen) return false;
    if (links.focus) return link.id !== links.focus;
    return link.isSecret ? !prefs.showSecret : !prefs.showKnown;
  }
}

const isEnd = ({ sourceId, targetId }: RelationshipView, { id }: EntityView): boolean =>
  id === sourceId || id === targetId;
