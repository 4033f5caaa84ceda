import { useWindow } from '@renderer/store/useWindow';
import type { CardBrief } from '@shared/sessions/wordLinks';

/** What somebody without a name yet is called: that may be anybody. */
export const SOMEONE_NEW = 'Someone new';

const keyOf = (name: string): string => name.trim().toLowerCase();

/** The card of somebody with that name, so that nobody is there twice. */
export function personNamed(name: string): CardBrief | undefined {
  const key = keyOf(name);
  if (!key || key === keyOf(SOMEONE_NEW)) return undefined;
  const { wordLinks } = useWindow.getState();
  return wordLinks?.cards.find(
    (card) => (card.type === 'NPC' || card.type === 'FACTION') && keyOf(card.name) === key,
  );
}
