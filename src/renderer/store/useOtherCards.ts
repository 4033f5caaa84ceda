import type { CardRef } from '@shared/cards/cards';
import { useMemo } from 'react';
import { useWindow } from './useWindow';

/** Every card but that one, by name; those in History are left out. */
export function useOtherCards(cardId: string): readonly CardRef[] {
  const cards = useWindow((s) => s.wordLinks?.cards);
  return useMemo(() => cards?.filter(({ id }) => id !== cardId) ?? [], [cards, cardId]);
}
