import type { BoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import type { WindowState } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { BoardView } from '@shared/board/boards';
import type { RelationshipView, StringType } from '@shared/board/links';
import { cardMatchesSearch } from '@shared/cards/cardMatch';
import type { EntityView } from '@shared/cards/cards';
import type { BoardNode } from '../nodes/boardNodes';

/** What is looked for or lit, so that the rest stands back. */
export interface Spotlight {
  view: BoardView;
  /** The campaign's own kinds of link, with their colours. */
  kinds: readonly StringType[];
  prefs: BoardPrefs;
  /** Trimmed and in lower case; empty when nothing is looked for. */
  search: string;
  /** While the Links panel is open, the links come forward. */
  links: { isOpen: boolean; focus: string | null };
  /** The storyline or act whose cards the Story panel lights. */
  storyFocus: WindowState['storyFocus'];
}

/**
 * What the panel beside the board lights. A link or act that was lit and is no longer there has no row
 * left to let it go, so it lights nothing.
 */
export function litBeside(
  {
    panel,
    linkFocus,
    storyFocus,
  }: Pick<WindowState, 'linkFocus' | 'storyFocus'> & {
    /** Null: there is none beside it. */
    panel: WindowState['panel'] | null;
  },
  { relationships, boards, acts }: Pick<BoardView, 'relationships' | 'boards' | 'acts'>,
): Pick<Spotlight, 'links' | 'storyFocus'> {
  const isOpen = panel === 'connections';
  const isLinkThere = isOpen && relationships.some(({ id }) => id === linkFocus);
  const isStoryThere =
    panel === 'storylines' &&
    boards.some(({ storylineId }) => storylineId && storylineId === storyFocus?.storylineId) &&
    (!storyFocus?.actId || acts.some(({ id }) => id === storyFocus.actId));
  return {
    links: { isOpen, focus: isLinkThere ? linkFocus : null },
    storyFocus: isStoryThere ? storyFocus : null,
  };
}

/** The nodes that stand back, and those that are what was looked for, by their ids. */
interface GreyedNodes {
  dimmed: ReadonlySet<string>;
  matches: ReadonlySet<string>;
}

export function greyNodes(nodes: readonly BoardNode[], spotlight: Spotlight): GreyedNodes {
  const greying = new Greying(spotlight);
  const dimmed = new Set<string>();
  const matches = new Set<string>();
  if (!spotlight.search && !spotlight.storyFocus && !spotlight.links.isOpen) {
    return { dimmed, matches };
  }
  for (const node of nodes) {
    if (greying.isDimmed(node)) dimmed.add(node.id);
    if (node.type === 'card' && greying.isMatch(node.data.entity)) matches.add(node.id);
  }
  return { dimmed, matches };
}

/** The set of before, if it holds the same: who compares it then sees that nothing changed. */
export function keepSet(before: ReadonlySet<string>, now: ReadonlySet<string>) {
  return now.size === before.size && [...now].every((id) => before.has(id)) ? before : now;
}

export class Greying {
  private readonly focusedLink: RelationshipView | undefined;

  constructor(private readonly spotlight: Spotlight) {
    const { links, view } = spotlight;
    this.focusedLink = links.isOpen
      ? view.relationships.find(({ id }) => id === links.focus)
      : undefined;
  }

  private isFound(card: EntityView): boolean {
    return !this.spotlight.search || cardMatchesSearch(card, this.spotlight.search);
  }

  private isInStory(card: EntityView): boolean {
    const { storyFocus: story } = this.spotlight;
    if (!story) return true;
    return story.actId
      ? card.acts.some(({ actId }) => actId === story.actId)
      : card.storylineIds.includes(story.storylineId);
  }

  isMatch(card: EntityView): boolean {
    const { search, storyFocus } = this.spotlight;
    return (
      (search !== '' && this.isFound(card)) ||
      (storyFocus?.actId !== undefined && this.isInStory(card))
    );
  }

  isDimmed(node: BoardNode): boolean {
    const { search, storyFocus, links, prefs } = this.spotlight;
    switch (node.type) {
      case 'card': {
        const card = node.data.entity;
        const isBehindLinks =
          links.isOpen && (this.focusedLink ? !isEnd(this.focusedLink, card) : prefs.greyCards);
        return !this.isFound(card) || !this.isInStory(card) || isBehindLinks;
      }
      case 'note': {
        const isBehindLinks = links.isOpen && (prefs.greyNotes || this.focusedLink !== undefined);
        return search !== '' || storyFocus !== null || isBehindLinks;
      }
      case 'region':
        return !this.isFound(node.data.entity);
      default:
        return false;
    }
  }

  isDimmedLink(link: RelationshipView): boolean {
    const { view, links, prefs } = this.spotlight;
    const ends = [findById(view.entities, link.sourceId)!, findById(view.entities, link.targetId)!];
    if (!ends.some((card) => this.isFound(card))) return true;
    if (!ends.every((card) => this.isInStory(card))) return true;
    if (!links.isOpen) return false;
    if (links.focus) return link.id !== links.focus;
    return link.isSecret ? !prefs.showSecret : !prefs.showKnown;
  }
}

const isEnd = ({ sourceId, targetId }: RelationshipView, { id }: EntityView): boolean =>
  id === sourceId || id === targetId;
