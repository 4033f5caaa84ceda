import { Button } from '@renderer/kit';
import { useBoard } from '@renderer/shell/useBoard';
import { type FormEvent, useState } from 'react';

/** A button that turns into the field for the new storyline's title. */
export function NewStoryline() {
  const [title, setTitle] = useState<string | null>(null);
  const close = () => setTitle(null);
  if (title === null) return <Button onClick={() => setTitle('')}>+ New storyline</Button>;

  const add = async (event: FormEvent) => {
    event.preventDefault();
    const { act, say } = useBoard.getState();
    const added = await act('storyline:create', { title: title.trim() });
    if (!added) return;
    say(`Added storyline ${added.name}`);
    close();
  };
  return (
    <form className="new-storyline" onSubmit={add}>
      <input
        className="input"
        aria-label="Storyline title"
        placeholder="Storyline title"
        maxLength={200}
        autoFocus
        value={title}
        onChange={(event) => setTitle(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && close()}
      />
      <Button look="main" submit disabled={!title.trim()}>
        Add
      </Button>
      <Button onClick={close}>Cancel</Button>
    </form>
  );
}
