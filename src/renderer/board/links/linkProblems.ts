import type { Connection } from '@shared/board/secrets';

/** A card that one of the links has to join. */
export interface NeededCard {
  id: string;
  name: string;
}

/** What keeps links from being stored, a sentence for each thing. An end without a card is empty. */
export function linkProblems(links: readonly Connection[], needed?: NeededCard): string[] {
  const isOpen = links.some(({ sourceId, targetId }) => !sourceId || !targetId);
  return [...(isOpen ? ['Pick both cards of every link.'] : []), ...linkMistakes(links, needed)];
}

/** Those that were made: a card that is still to be picked isn't one. */
export function linkMistakes(links: readonly Connection[], needed?: NeededCard): string[] {
  const isLoop = links.some(({ sourceId, targetId }) => sourceId && sourceId === targetId);
  const isLeftOut =
    needed && !links.some(({ sourceId, targetId }) => [sourceId, targetId].includes(needed.id));
  return [
    ...(isLoop ? ['A link needs two different cards.'] : []),
    ...(isLeftOut ? [`One link must include ${needed.name}.`] : []),
  ];
}
