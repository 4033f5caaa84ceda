import { type Found, PhraseFinder } from '@shared/notes/phraseFinder';

/** Words that lead to a card. */
export interface WordLink {
  text: string;
  entityId: string;
  /** Only with the same capitals. */
  exact: boolean;
  /** A card name that links by itself, not a link that the game master made. */
  auto: boolean;
}

interface WordLinkPhrase {
  text: string;
  exact: boolean;
  insideWords: boolean;
  link: WordLink;
}

/** Each link list is put in order once; the order is forgotten together with the list. */
const linkRenderCache = new WeakMap<readonly WordLink[], PhraseFinder<WordLinkPhrase>>();

/** The linked words of a text, by their place. Longer words win over those they contain. */
export function findLinkedWords(
  text: string,
  links: readonly WordLink[],
): { from: number; to: number; link: WordLink }[] {
  let finder = linkRenderCache.get(links);
  if (!finder) {
    finder = new PhraseFinder(
      links
        .filter((link) => link.text.trim())
        .map((link) => ({ text: link.text, exact: link.exact, insideWords: !link.auto, link }))
        .sort((a, b) => b.text.length - a.text.length),
    );
    linkRenderCache.set(links, finder);
  }
  return finder
    .find(text)
    .map(({ from, to, phrase }: Found<WordLinkPhrase>) => ({ from, to, link: phrase.link }));
}
