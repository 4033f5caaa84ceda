import { useAfterPaint } from '@renderer/kit';
import { makeLinkContext, WordLinksContext } from '@renderer/kit/text/wordLinks';
import { act, useWindow } from '@renderer/store/useWindow';
import type { OwnLink } from '@shared/sessions/wordLinks';
import { type ReactNode, useMemo } from 'react';
import { openLinkedCard } from '../openLinkedCard';

/** Lets every text below it link the campaign's card names. */
export function WordLinksProvider({ children }: { children: ReactNode }) {
  // What was changed is shown first, then the names in the texts around it.
  const wordLinks = useAfterPaint(useWindow((s) => s.wordLinks));
  const context = useMemo(
    () => wordLinks && makeLinkContext(wordLinks, wordLinks.own, saveOwn, openLinkedCard),
    [wordLinks],
  );
  return <WordLinksContext.Provider value={context}>{children}</WordLinksContext.Provider>;
}

function saveOwn(own: OwnLink[]): void {
  const { wordLinks, refresh } = useWindow.getState();
  if (!wordLinks) return;
  useWindow.setState({ wordLinks: { ...wordLinks, own } }); // the texts show it at once
  void act('links:set', { own, off: wordLinks.off }).then((stored) => {
    if (stored === undefined) void refresh();
  });
}
