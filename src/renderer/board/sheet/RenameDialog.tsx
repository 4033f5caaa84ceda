import { Button, Dialog, DialogFoot, Field } from '@renderer/kit';
import type { EntityView } from '@shared/board/cards';
import { TYPE_LABELS } from '@shared/board/typeLooks';
import { type FormEvent, useId, useState } from 'react';

interface RenameDialogProps {
  card: EntityView;
  onRename: (name: string) => Promise<unknown>;
  onClose: () => void;
}

export function RenameDialog({ card, onRename, onClose }: RenameDialogProps) {
  const id = useId();
  const [text, setText] = useState(card.name);
  const name = text.trim();
  const rename = async (event: FormEvent) => {
    event.preventDefault();
    if (!name) return;
    if (name === card.name || (await onRename(name)) !== undefined) onClose();
  };
  return (
    <Dialog open title="Rename" onClose={onClose}>
      <form onSubmit={rename}>
        <Field id={id} label={`${TYPE_LABELS[card.type]} name`}>
          <input
            id={id}
            className="input"
            autoFocus
            onFocus={(event) => event.currentTarget.select()}
            maxLength={200}
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </Field>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!name}>
            Rename
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
