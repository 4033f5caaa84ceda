import { askNewFolder, Button, FolderTree, moveToFolderMenu } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { PrepSheets } from '@shared/sessions/prep';
import { prepTitle, saveSheetAs } from '../prep/sheets';

interface FoundSheetsProps {
  sheets: PrepSheets | undefined;
  /** The id of the sheet at hand. */
  current: string | undefined;
  onOpen: (number: number) => void;
  isPopUp: boolean;
}

export function FoundSheets({ sheets: view, current, onOpen, isPopUp }: FoundSheetsProps) {
  if (!view) return <p className="hint">Opening…</p>;
  const { sheets, folders } = view;
  const items = sheets.map((sheet) => ({ ...sheet, name: prepTitle(sheet.number, sheet.title) }));
  const remove = async (ids: readonly string[]) => {
    for (const id of ids) {
      await act('prep:setStatus', { id, status: 'defunct' });
    }
  };
  return (
    <>
      {sheets.length === 0 && <p className="hint">No Session Prep found.</p>}
      <FolderTree
        kind="session"
        noun="Session Prep sheet"
        folders={folders}
        items={items}
        currentId={current}
        onOpen={({ number }) => onOpen(number)}
        render={({ name }) => name}
        removeMany={(ids) => void remove(ids)}
        itemMenu={({ id, number }) => [
          { label: 'Open', onClick: () => onOpen(number) },
          {
            label: 'Save as new Session Prep…',
            hint: 'Copies it to the next free Session Prep number',
            onClick: () => void saveSheetAs(id),
          },
          moveToFolderMenu('session', folders, [id]),
          'separator',
          { label: 'Move to History', danger: true, onClick: () => void remove([id]) },
        ]}
      />
      {!isPopUp && (
        <p className="finder-foot hint">
          <Button look="link" onClick={() => askNewFolder('session')}>
            + New folder
          </Button>{' '}
          <span>Drag onto a folder to move. Right-click for more.</span>
        </p>
      )}
    </>
  );
}
