import { InlineField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { KeyboardEvent } from 'react';
import { flushSync } from 'react-dom';
import { addLine, writeLine } from '../openLine';
import { usePrep } from '../prepContext';
import { changeLine, type LineProps } from './lineProps';
import { PrepLine } from './PrepLine';

/** One thread, with one box to tick: a new line begins the next one. */
export function ThreadLine(props: LineProps) {
  const { id, body } = props.line;
  const prepId = usePrep().prep.id;
  const tick = (done: boolean) => void act('prepItem:done', { id, done });
  const addThread = (body: string) =>
    act('prepItem:add', { prepId, kind: 'thread', fields: { body } });

  /** Several lines may have been pasted. */
  const store = async (text: string) => {
    const [first = '', ...others] = text.split(/\s*\n\s*/);
    const stored = await changeLine(id, { body: first });
    if (stored === undefined) return undefined;
    for (const other of others) if ((await addThread(other)) === undefined) return undefined;
    return stored;
  };

  const beginNext = (event: KeyboardEvent) => {
    const field = event.target;
    const isPlain = event.key === 'Enter' && !event.ctrlKey && !event.metaKey && !event.altKey;
    if (!isPlain || !(field instanceof HTMLTextAreaElement) || event.nativeEvent.isComposing)
      return;
    event.preventDefault();
    event.stopPropagation();
    if (!field.value.trim()) return;
    const rest = field.value.slice(field.selectionEnd).trim();
    if (rest) {
      field.setSelectionRange(field.selectionStart, field.value.length);
      // What stays has to be known before the field is left.
      flushSync(() => document.execCommand('delete'));
    }
    field.blur();
    void (rest ? writeLine(addThread(rest), 'before') : addLine(prepId, 'thread'));
  };

  return (
    <PrepLine {...props} tick={{ word: 'Followed up', set: tick }}>
      <div onKeyDownCapture={beginNext}>
        <InlineField
          id={`${id}-body`}
          className="reads"
          label={`Thread ${props.at + 1}`}
          multiline
          rows={1}
          maxLength={10_000}
          placeholder="The party promised to investigate the abandoned mine."
          value={body}
          onCommit={store}
        />
      </div>
    </PrepLine>
  );
}
