import { Button, Field } from '@renderer/kit';
import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { callChannel } from '@renderer/store/callChannel';
import { storeFormBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import { useWindow } from '@renderer/store/useWindow';
import { type FormEvent, type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';

interface HomebrewEditorProps {
  kind: 'rule' | 'spell';
  /** As the lists have it: the pack and the entry in it, with a "|" between them. */
  entryKey: string;
  title: string;
  text: string;
  onDone: () => void;
}

/**
 * An entry of the game master's own, to write anew in the place where it is read. What was typed is also
 * stored when another entry is opened meanwhile, or the window goes; undo takes it back.
 */
export function HomebrewEditor({ kind, entryKey, title, text, onDone }: HomebrewEditorProps) {
  const id = useId();
  const [typed, setTyped] = useState({ title, text });
  const [problem, setProblem] = useState('');
  /** What there is nothing more to store of. */
  const settled = useRef(typed);

  const store = async () => {
    const before = settled.current;
    settled.current = typed;
    const bar = entryKey.indexOf('|');
    try {
      await callChannel('homebrew:updateEntry', {
        packId: entryKey.slice(0, bar),
        kind,
        id: entryKey.slice(bar + 1),
        patch: { title: typed.title.trim() || title, text: typed.text },
      });
    } catch (error) {
      settled.current = before;
      throw error;
    }
    await useWindow.getState().refresh();
  };
  const save = async () => {
    try {
      await store();
      onDone();
    } catch (error) {
      setProblem((error as Error).message);
    }
  };
  const leave = useRef(() => {});
  leave.current = () => {
    if (typed === settled.current) return;
    const stored = store().then(
      () => true,
      () => askToCopy(typed.text),
    );
    waitForStored(stored);
  };
  useEffect(() => {
    const forget = storeFormBeforeLeaving(() => leave.current());
    return () => {
      forget();
      leave.current();
    };
  }, []);

  const onKeyDown = (event: KeyboardEvent<HTMLFormElement>) => {
    if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey)) return;
    event.preventDefault();
    void save();
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    void save();
  };
  const cancel = () => {
    settled.current = typed;
    onDone();
  };
  return (
    <form className="entry-edit" onSubmit={submit} onKeyDown={onKeyDown}>
      <Field id={`${id}-name`} label="Name">
        <input
          id={`${id}-name`}
          className="input"
          maxLength={200}
          value={typed.title}
          onChange={(event) => setTyped({ ...typed, title: event.target.value })}
        />
      </Field>
      <Field id={`${id}-text`} label="Text">
        <textarea
          id={`${id}-text`}
          className="area"
          rows={8}
          maxLength={50_000}
          autoFocus
          value={typed.text}
          onChange={(event) => setTyped({ ...typed, text: event.target.value })}
        />
      </Field>
      {problem && (
        <p className="problem" role="alert">
          {problem}
        </p>
      )}
      <footer className="btn-row">
        <span className="hint grow mono">**bold** &ensp; - list &ensp; | table |</span>
        <Button onClick={cancel}>Cancel</Button>
        <Button look="main" submit>
          Save
        </Button>
      </footer>
    </form>
  );
}
