import { act } from '@renderer/store/useWindow';
import { Kept } from '@shared/basics/kept';
import { RowByRow } from '@shared/basics/rowByRow';
import type { LinkRules } from '@shared/notes/linkRules';
import { autoNamer } from '@shared/notes/matcher';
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

/** The names that link by themselves beside these own links. After an edit nearly all are what they were. */
const namesBeside = new Kept<readonly OwnLink[], RowByRow<CardBrief, WordLink>>();

function nameLinker(
  ownLinks: readonly OwnLink[],
  off: readonly string[],
  rules: LinkRules,
): (card: CardBrief) => WordLink | null {
  const ownTexts = new Set(ownLinks.map((link) => link.text.toLowerCase()));
  const nameOf = autoNamer(rules, off);
  return (card) => {
    const name = nameOf(card);
    if (!name || ownTexts.has(name.text.toLowerCase())) return null;
    return { text: name.text, entityId: name.target, exact: name.exact, auto: true };
  };
}

/** The links of a screen whose own links are stored by `saveOwn`. */
export function makeLinkContext(
  { cards, off, rules }: WordLinksView,
  ownLinks: readonly OwnLink[],
  saveOwn: (own: OwnLink[]) => void,
  show: (cardId: string) => void,
): WordLinks {
  const names = namesBeside.of(ownLinks, [off, rules], () => new RowByRow());
  const links: WordLink[] = [
    ...ownLinks.map((link) => ({ ...link, exact: false, auto: false })),
    ...names.of(cards, nameLinker(ownLinks, off, rules)),
  ];

  const setLinks = (next: readonly WordLink[]) => {
    const kept = new Set(next);
    for (const link of links) {
      if (!link.auto || kept.has(link)) continue;
      const patch = { attributes: { link_name: false } };
      void act('entity:update', { id: link.entityId, patch });
    }
    const own = next.filter((link) => !link.auto).map(({ text, entityId }) => ({ text, entityId }));
    if (JSON.stringify(own) !== JSON.stringify(ownLinks)) saveOwn(own);
  };
  return { links, cards, show, setLinks };
}
