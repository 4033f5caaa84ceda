import { say } from '@renderer/store/useWindow';
import type { Range } from '@shared/notes/phraseFinder';
import type { MenuItem } from '../menus/MenuItem';
import { insertText } from './textareaKeys';

/** What the browser's own menu offers for selected words, where ours stands in its place. */
export function clipboardItems(field: HTMLTextAreaElement, { from, to }: Range): MenuItem[] {
  const words = field.value.slice(from, to);
  const select = () => {
    // Storing the text may have taken blanks from its start.
    const start = Math.max(0, field.value.lastIndexOf(words, from));
    field.focus();
    field.setSelectionRange(start, start + words.length);
    return start;
  };
  const run = (command: 'cut' | 'copy') => () => {
    select();
    document.execCommand(command);
  };
  const paste = async () => {
    const text = await navigator.clipboard.readText().catch(() => null);
    if (text === null) {
      say('This browser only pastes with Ctrl+V.', true);
      return;
    }
    const start = select();
    insertText(field, start, start + words.length, text, start + text.length);
  };
  return [
    { label: 'Cut', onClick: run('cut') },
    { label: 'Copy', onClick: run('copy') },
    { label: 'Paste', onClick: () => void paste() },
  ];
}
