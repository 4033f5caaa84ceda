import { phoneLayout } from '@renderer/store/phoneLayout';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { showOnDesk } from '@renderer/store/showOnDesk';
import { useWindow } from '@renderer/store/useWindow';

/**
 * Opens the card of a linked word: in a window of the desk where that is shown, else as a note over
 * the screen. `null` closes the note.
 */
export function openLinkedCard(cardId: string | null): void {
  if (phoneLayout) {
    if (cardId) usePhoneSheet.getState().open(cardId);
    return;
  }
  const isOnDesk =
    cardId !== null && useWindow.getState().screen === 'desk' && showOnDesk('card', { cardId });
  useWindow.setState({ linkCard: isOnDesk ? null : cardId });
}
