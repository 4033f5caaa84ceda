import { useBoard } from '@renderer/store/useBoard';
import { autoNames } from '@shared/notes/matcher';
import type { CardBrief, OwnLink, WordLinksView } from '@shared/sessions/wordLinks';
import { createContext } from 'react';
import type { WordLink } from './findLinkedWords';

/** What the texts of a screen link to, and what their links do. */
export interface WordLinks {
  /** The game master's own links, then the names that link by themselves. */
  links: readonly WordLink[];
  cards: readonly CardBrief[];
  /** Opens the card of a linked word. */
  show: (cardId: string) => void;
  /** Stores the links as they shall be from now on. */
  setLinks: (links: readonly WordLink[]) => void;
}

/** Where it gives nothing, texts are plain. */
export const WordLinksContext = createContext<WordLinks | null>(null);

/** The links of a screen whose own links are stored by `saveOwn`. */
export function makeLinkContext(
  { cards, off, rules }: WordLinksView,
  ownLinks: readonly OwnLink[],
  saveOwn: (own: OwnLink[]) => void,
  show: (cardId: string) => void,
): WordLinks {
  const ownTexts = new Set(ownLinks.map((link) => link.text.toLowerCase()));
  const names = autoNames(cards, rules, off).filter(
    (name) => !ownTexts.has(name.text.toLowerCase()),
  );
  const links: WordLink[] = [
    ...ownLinks.map((link) => ({ ...link, exact: false, auto: false })),
    ...names.map(({ text, target, exact }) => ({ text, entityId: target, exact, auto: true })),
  ];

  const setLinks = (next: readonly WordLink[]) => {
    const kept = new Set(next);
    for (const link of links) {
      if (!link.auto || kept.has(link)) continue;
      const patch = { attributes: { link_name: false } };
      void useBoard.getState().act('entity:update', { id: link.entityId, patch });
    }
    const own = next.filter((link) => !link.auto).map(({ text, entityId }) => ({ text, entityId }));
    if (JSON.stringify(own) !== JSON.stringify(ownLinks)) saveOwn(own);
  };
  return { links, cards, show, setLinks };
}
