import { isDialogOpen, isTypingTarget } from '@renderer/kit';
import { useEffect } from 'react';
import { useBoard } from '../useBoard';

/** The keys that work on every screen. They rest while something is typed or a dialog asks. */
export function useShortcutKeys(): void {
  useEffect(() => {
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, []);
}

function onKeyDown(event: KeyboardEvent): void {
  const { boardId, goBack, undo, redo } = useBoard.getState();
  if (!boardId || event.defaultPrevented || isDialogOpen()) return;
  const key = event.key.toLowerCase();
  const isCommand = (event.ctrlKey || event.metaKey) && !event.altKey;

  if (event.altKey && key === 'arrowleft') void goBack();
  else if (isTypingTarget(event.target)) return;
  else if (isCommand && key === 'z') void (event.shiftKey ? redo() : undo());
  else if (isCommand && key === 'y') void redo();
  else return;
  event.preventDefault();
}
