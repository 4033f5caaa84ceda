import { isDialogOpen, isEditedText } from '@renderer/kit';
import { IS_MAC } from '@renderer/store/system';
import { useWindow } from '@renderer/store/useWindow';
import { useEffect } from 'react';

/** The keys that work on every screen. They rest while something is typed or a dialog asks. */
export function useShortcutKeys(): void {
  useEffect(() => {
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, []);
}

function onKeyDown(event: KeyboardEvent): void {
  const { boardId, mode, goBack, undo, redo } = useWindow.getState();
  if (!boardId || event.defaultPrevented) return;
  const key = event.key.toLowerCase();
  const isCommand = (event.ctrlKey || event.metaKey) && !event.altKey;
  const isTyping =
    isEditedText(event.target) && !(event.target as Element).matches('[data-untyped]');
  const isStep = isCommand && (key === 'z' || key === 'y');
  // The browser would take back letters in the field that was left last, also behind a dialog.
  if (isStep && !isTyping) event.preventDefault();
  if (isDialogOpen()) return;

  // On a Mac, Option+← goes a word back in a text.
  if (event.altKey && key === 'arrowleft' && !(isTyping && IS_MAC)) void goBack();
  // What was undone would be told to the players.
  else if (isTyping || mode === 'players') return;
  else if (isCommand && key === 'z') void (event.shiftKey ? redo() : undo());
  else if (isCommand && key === 'y') void redo();
  else return;
  event.preventDefault();
}
