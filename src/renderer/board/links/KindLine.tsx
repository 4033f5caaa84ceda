import { Button, ColourInput } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { linkKinds, linkWords } from '@shared/board/links';
import { type FocusEvent, type SyntheticEvent, useRef, useState } from 'react';
import { colourKind, KIND_LENGTH, kindColour, removeKind } from './linkKinds';

interface KindLineProps {
  type: string;
  /** How many links of the board are of this kind. */
  count: number;
}

/** A kind of link, with its colour and its name. */
export function KindLine({ type, count }: KindLineProps) {
  const own = useWindow((s) => s.info!.boards.stringTypes);
  const listed = own.find((kind) => kind.type === type);
  const isBuiltIn = linkKinds([]).includes(type);
  const [isRenaming, setRenaming] = useState(false);
  const words = linkWords(type);
  return (
    <li>
      <ColourInput
        value={kindColour(own, type)}
        onCommit={(colour) => colourKind(type, colour)}
        label={`Colour for ${words}`}
      />
      {isRenaming ? (
        <RenameForm type={type} onClose={() => setRenaming(false)} />
      ) : (
        <>
          <span className="kind-name">
            {words}
            {count > 0 && ` (${count})`}
          </span>
          <Button
            look="link"
            title="Renames every link of this kind"
            onClick={() => setRenaming(true)}
          >
            Rename
          </Button>
          {listed?.colour && (
            <Button look="link" onClick={() => void colourKind(type, null)}>
              Default colour
            </Button>
          )}
          {listed && !isBuiltIn && (
            <Button
              look="link"
              className="is-danger"
              title="Removes it from the list; links of this kind stay"
              onClick={() => void removeKind(type)}
            >
              Delete
            </Button>
          )}
        </>
      )}
    </li>
  );
}

/** What the program learns from links of a kind. */
const READ: Record<string, string | undefined> = {
  LOCATED_AT: 'who is where',
  IN_ENCOUNTER: 'who is part of an encounter',
  TIED_TO_QUEST: 'which quests a place has',
  CONTROLLED_BY: 'who rules a place',
};

function RenameForm({ type, onClose }: { type: string; onClose: () => void }) {
  const [name, setName] = useState(linkWords(type));
  const isDone = useRef(false);
  const close = () => {
    isDone.current = true;
    onClose();
  };
  const save = async (event: SyntheticEvent) => {
    event.preventDefault();
    if (isDone.current) return;
    isDone.current = true;
    const isNew = name.trim() !== '' && name !== linkWords(type);
    const renamed = isNew ? await act('stringTypes:rename', { from: type, to: name }) : null;
    isDone.current = renamed !== undefined;
    if (isDone.current) onClose();
  };
  const onBlur = (event: FocusEvent<HTMLFormElement>) => {
    if (!event.currentTarget.contains(event.relatedTarget)) void save(event);
  };
  return (
    <form className="kind-form" onSubmit={save} onBlur={onBlur}>
      <input
        className="input"
        aria-label="New name"
        autoFocus
        onFocus={(event) => event.currentTarget.select()}
        maxLength={KIND_LENGTH}
        value={name}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && close()}
      />
      <Button submit>Save</Button>
      {READ[type] && (
        <p className="hint">
          Corvane knows {READ[type]} from these links. Under another name they no longer tell it.
        </p>
      )}
    </form>
  );
}
