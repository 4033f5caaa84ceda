import { Button, Dialog, DialogFoot, Field, Radio, useOnce } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { NoteDocView } from '@shared/notes/noteDocs';
import { type FormEvent, useId, useState } from 'react';
import { openDoc } from './useOpenNotes';

/** Puts several notes into a new one, in an order of the game master's. */
export function CombineDialog({ docs, onClose }: { docs: NoteDocView[]; onClose: () => void }) {
  const id = useId();
  const [notes, setNotes] = useState(() => docs.filter(({ kind }) => kind !== 'picture'));
  const [title, setTitle] = useState('Combined notes');
  const [removeOriginals, setRemoveOriginals] = useState(false);
  const pictures = docs.length - notes.length;
  const canCombine = title.trim() !== '' && notes.length > 1;

  const [combine, isBusy] = useOnce(async () => {
    const ids = notes.map((note) => note.id);
    const made = await act('notedoc:combine', { ids, title: title.trim(), removeOriginals });
    if (!made) return;
    onClose();
    openDoc(made);
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    if (canCombine) void combine();
  };
  const swap = (at: number, other: number) =>
    setNotes(notes.with(at, notes[other]!).with(other, notes[at]!));
  return (
    <Dialog open title="Combine notes" kind="combine-notes" onClose={onClose}>
      <form onSubmit={onSubmit}>
        <p>A new Word note with each note under its own title, in this order.</p>
        <ol className="combined">
          {notes.map((note, at) => (
            <li key={note.id}>
              <b>{note.title}</b>
              <Button
                look="bar"
                aria-label={`Move ${note.title} up`}
                disabled={at === 0}
                onClick={() => swap(at, at - 1)}
              >
                ↑
              </Button>
              <Button
                look="bar"
                aria-label={`Move ${note.title} down`}
                disabled={at === notes.length - 1}
                onClick={() => swap(at, at + 1)}
              >
                ↓
              </Button>
            </li>
          ))}
        </ol>
        {pictures > 0 && (
          <p className="hint">
            {counted(pictures, 'picture')} left out: pictures can’t go into a Word note here.
          </p>
        )}
        <Field id={id} label="Title of the new note">
          <input
            id={id}
            className="input"
            maxLength={200}
            value={title}
            onChange={(event) => setTitle(event.target.value)}
          />
        </Field>
        <fieldset className="field">
          <legend className="field-label">The original notes</legend>
          <div className="originals">
            <Radio
              name={`${id}-originals`}
              checked={!removeOriginals}
              onChange={() => setRemoveOriginals(false)}
            >
              Keep them as they are
            </Radio>
            <Radio
              name={`${id}-originals`}
              checked={removeOriginals}
              onChange={() => setRemoveOriginals(true)}
            >
              Move them to History
            </Radio>
          </div>
        </fieldset>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!canCombine || isBusy}>
            Combine
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
