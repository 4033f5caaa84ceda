import { AddByName, Button, Dialog, DialogFoot, openDialog } from '@renderer/kit';
import {
  IMPORT_SHEET,
  importCharSheet,
  SHEET_FILES,
  SHEET_HINT,
} from '@renderer/stats/ai/openCharSheet';
import { act, useWindow } from '@renderer/store/useWindow';
import { newCardOnSheet } from './newCard';

/** Takes the names of the party, one after the other, or a whole character from its files. */
export function AddCharacter() {
  return (
    <div className="btn-row">
      <AddByName
        label="Name of the character"
        onAdd={async (name) => {
          const { info } = useWindow.getState();
          return act('entity:create', { boardId: info!.globalBoardId, type: 'PC', name });
        }}
      >
        + Add a player character
      </AddByName>
      <Button title={SHEET_HINT} onClick={() => void importCharSheet()}>
        {IMPORT_SHEET}
      </Button>
    </div>
  );
}

/** The same where there is no field for names. */
export const askNewCharacter = (): void =>
  openDialog((onClose) => <NewCharacterDialog onClose={onClose} />);

function NewCharacterDialog({ onClose }: { onClose: () => void }) {
  const closeAnd = (next: () => Promise<void>) => () => {
    onClose();
    void next();
  };
  return (
    <Dialog open title="Add a player character" kind="ask-box" onClose={onClose}>
      <p>
        Have the character sheet as a file? The AI copies it into a character card and you check it
        first.
      </p>
      <p className="hint">{SHEET_FILES}.</p>
      <DialogFoot>
        <Button onClick={closeAnd(() => newCardOnSheet('PC', 'player character'))}>
          Start a blank one
        </Button>
        <Button look="main" autoFocus onClick={closeAnd(() => importCharSheet())}>
          {IMPORT_SHEET}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
