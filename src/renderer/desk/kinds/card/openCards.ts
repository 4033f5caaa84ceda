export interface OpenCards {
  cardIds: string[];
  cardId: string;
}

/** The tabs there are. Earlier versions kept one card and no list. */
export const tabsOf = ({ cardIds, cardId }: OpenCards): string[] =>
  cardIds.length === 0 && cardId ? [cardId] : cardIds;

/** The card whose tab is shown; without a choice the last one. */
export function shownCard(open: OpenCards): string | undefined {
  const tabs = tabsOf(open);
  return tabs.includes(open.cardId) ? open.cardId : tabs.at(-1);
}

/** With a card in the last tab, and shown. */
export const withCard = (open: OpenCards, id: string): OpenCards => ({
  cardIds: [...tabsOf(open).filter((other) => other !== id), id],
  cardId: id,
});

/** Without a tab. Where that was the one shown, the last one comes instead. */
export function withoutCard(open: OpenCards, id: string): OpenCards {
  const cardIds = tabsOf(open).filter((other) => other !== id);
  const shown = shownCard(open);
  return { cardIds, cardId: (shown === id ? cardIds.at(-1) : shown) ?? '' };
}
