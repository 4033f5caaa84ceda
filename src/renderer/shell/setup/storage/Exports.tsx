import { Button, Empty, OpenFolderButton, useOnce } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { saveZip } from '../campaignFile';
import { StoredList } from './StoredList';
import { sizeText, storageTime } from './storageWords';

/** What was taken out of Corvane: PDFs, pictures, ZIP files. */
export function Exports() {
  const files = useAnswer('storage:exports');
  const [pack, isPacking] = useOnce(saveZip);
  if (!files) return null;
  if (files.length === 0) {
    return (
      <Empty
        emblem="emblem-handout"
        title="Nothing exported yet"
        actions={
          <Button disabled={isPacking} onClick={() => void pack()}>
            Save as ZIP file
          </Button>
        }
      >
        What you take out of Corvane lies here, such as the whole campaign in one file.
      </Empty>
    );
  }
  const rows = files.map((file) => ({ ...file, key: file.name }));
  return (
    <>
      <div className="storage-head">
        <p className="hint">What you took out of Corvane. The campaign does without it.</p>
        <OpenFolderButton sub="exports" />
      </div>
      <StoredList label="Exports" place="exports" rows={rows}>
        {({ name, bytes, changedAt }) => (
          <>
            <div>
              <b>{name}</b>
              <span className="muted">{storageTime(changedAt)}</span>
            </div>
            <span className="muted">{sizeText(bytes)}</span>
          </>
        )}
      </StoredList>
    </>
  );
}
