export interface OpenCards {
  cardIds: string[];
  cardId: string;
  /** Whether the tab that tells where the party is has been closed. */
  noParty: boolean;
}

/** The tabs there are. Earlier versions kept one card and no list. */
export const tabsOf = ({ cardIds, cardId }: OpenCards): string[] =>
  cardIds.length === 0 && cardId ? [cardId] : cardIds;

/** The card whose tab is shown. Without a choice it is where the party is, else the last card. */
export function shownCard(open: OpenCards): string | undefined {
  const tabs = tabsOf(open);
  if (tabs.includes(open.cardId)) return open.cardId;
  return open.noParty ? tabs.at(-1) : undefined;
}

/** With a card in the last tab, and shown. */
export const withCard = (open: OpenCards, id: string): OpenCards => ({
  ...open,
  cardIds: [...tabsOf(open).filter((other) => other !== id), id],
  cardId: id,
});

/** Without a tab. Where that was the one shown, the last one comes instead. */
export function withoutCard(open: OpenCards, id: string): OpenCards {
  const cardIds = tabsOf(open).filter((other) => other !== id);
  const shown = shownCard(open);
  return { ...open, cardIds, cardId: (shown === id ? cardIds.at(-1) : shown) ?? '' };
}

/** Without the tab of the party's place. Where that was the one shown, the last card comes instead. */
export const withoutParty = (open: OpenCards): OpenCards => ({
  ...open,
  noParty: true,
  cardId: shownCard(open) ?? tabsOf(open).at(-1) ?? '',
});
