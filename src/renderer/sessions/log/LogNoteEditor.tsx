import { keepField } from '@renderer/kit/fields/typedFields';
import { EditablePage } from '@renderer/notes/editor/EditablePage';
import { EditingBar } from '@renderer/notes/editor/EditingBar';
import { storeBeforeLeaving } from '@renderer/store/unsavedTexts';
import { type KeyboardEvent, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { htmlToMarkup, markupToEditorHtml, pastedNote } from './noteHtml';

interface LogNoteEditorProps {
  text: string;
  /** Called once, however the editor is left: with the note, or with nothing when it is empty. */
  onDone: (markup?: string) => void;
}

/** A note of the session log while it is written. Whatever is pressed beside it, the note is kept. */
export function LogNoteEditor({ text, onDone }: LogNoteEditorProps) {
  const frame = useRef<HTMLDivElement>(null);
  const area = useRef<HTMLDivElement>(null);
  const done = useRef(onDone);
  done.current = onDone;
  const finish = useRef(() => {});
  const [html] = useState(() => markupToEditorHtml(text));

  useLayoutEffect(() => {
    const editor = area.current!;
    editor.innerHTML = html;
    editor.focus();
    getSelection()!.selectAllChildren(editor);
    getSelection()!.collapseToEnd();
    editor.scrollIntoView({ block: 'nearest' });

    let isDone = false;
    finish.current = () => {
      if (isDone) return;
      isDone = true;
      done.current(htmlToMarkup(editor) || undefined);
    };
    return () => finish.current();
  }, [html]);

  useEffect(() => {
    const onPress = ({ target }: PointerEvent) => {
      if (frame.current!.contains(target as Node)) return;
      // The editor stays until the press is over: what is pressed must not move away from under it.
      addEventListener('pointerup', () => setTimeout(() => finish.current()), { once: true });
    };
    document.addEventListener('pointerdown', onPress, true);
    const end = storeBeforeLeaving(() => finish.current());
    return () => {
      document.removeEventListener('pointerdown', onPress, true);
      end();
    };
  }, []);

  const id = useId();
  useEffect(() => () => keepField(id, null), [id]);
  const keep = () => {
    const field = area.current!;
    keepField(id, { field, text: htmlToMarkup(field), stored: null });
  };

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    finish.current();
  };
  return (
    <div ref={frame} className="note-edit">
      <EditingBar
        heading="h4"
        line="div"
        onPick={(command, value) => {
          area.current!.focus();
          document.execCommand(command, false, value);
        }}
      />
      <EditablePage
        page={area}
        className="note-area"
        label="Note"
        placeholder="Type your notes. Click away to keep them."
        clean={pastedNote}
        onInput={keep}
        onKeyDown={onKeyDown}
      />
      <p className="note-foot">Click away to save</p>
    </div>
  );
}
