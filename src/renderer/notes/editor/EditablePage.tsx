import { markdownToBlocks } from '@shared/notes/markdown';
import {
  type ClipboardEvent,
  type ComponentProps,
  type KeyboardEvent,
  type RefObject,
  useRef,
} from 'react';
import { beginList } from './beginList';
import { pastedHtml } from './blocksToHtml';
import { pressTab } from './tabKey';

interface EditablePageProps extends Omit<ComponentProps<'div'>, 'ref' | 'contentEditable'> {
  /** Its content belongs to whoever holds this: React never draws it. */
  page: RefObject<HTMLDivElement | null>;
  label: string;
  placeholder: string;
  /** What the content of another page becomes when it is pasted. */
  clean: (content: Element) => string;
}

/** A text that is formatted while it is written. */
export function EditablePage({ page, label, placeholder, clean, ...rest }: EditablePageProps) {
  // Esc, then Tab leaves the text: else whoever has no mouse would be caught in it.
  const isLeaving = useRef(false);
  const onKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    rest.onKeyDown?.(event);
    const { key, shiftKey, ctrlKey, altKey, metaKey } = event;
    const isTab = key === 'Tab' && !ctrlKey && !altKey && !metaKey;
    if (isTab && !isLeaving.current && !event.defaultPrevented) {
      event.preventDefault();
      pressTab(page.current!, shiftKey);
    }
    if (key === ' ' && !event.defaultPrevented && beginList()) event.preventDefault();
    isLeaving.current = key === 'Escape' || (isLeaving.current && key === 'Shift');
  };
  const onPaste = (event: ClipboardEvent) => {
    event.preventDefault();
    insertClean(event.clipboardData, clean);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a textarea has no bold words
    <div
      {...rest}
      ref={page}
      contentEditable
      role="textbox"
      tabIndex={0}
      aria-multiline="true"
      aria-label={label}
      aria-description="Esc, then Tab leaves the text"
      data-placeholder={placeholder}
      onKeyDown={onKeyDown}
      onPaste={onPaste}
      onDrop={(event) => event.preventDefault()}
    />
  );
}

/**
 * What is pasted is read in a page that loads nothing, so that a picture in it never reaches for the
 * web, and drawn anew from what it says.
 */
function insertClean(data: DataTransfer, clean: (content: Element) => string): void {
  const html = data.getData('text/html');
  if (!html) {
    const text = data.getData('text/plain');
    const blocks = markdownToBlocks(text);
    // Old notes often come as Markdown. A single line is only words.
    const isMarked = text.trim().includes('\n') && blocks.some(({ kind }) => kind !== 'p');
    if (isMarked) document.execCommand('insertHTML', false, pastedHtml(blocks));
    else document.execCommand('insertText', false, text);
    return;
  }
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  document.execCommand('insertHTML', false, clean(body));
}
