import { useBoard } from '@renderer/store/useBoard';

/**
 * Opens the card of a linked word: in a window of the desk where that is shown, else as a note over
 * the screen. `null` closes the note. A desk that opens the card prevents the event's default.
 */
export function openLinkedCard(cardId: string | null): void {
  const isOnDesk =
    cardId !== null &&
    useBoard.getState().screen === 'desk' &&
    !window.dispatchEvent(
      new CustomEvent('cv-desk-open', {
        cancelable: true,
        detail: { kind: 'card', patch: { cardId } },
      }),
    );
  useBoard.setState({ linkCard: isOnDesk ? null : cardId });
}
