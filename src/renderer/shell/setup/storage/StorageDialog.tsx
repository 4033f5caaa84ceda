import { Dialog, DialogFoot, Tabs } from '@renderer/kit';
import { TRASH } from '@renderer/store/system';
import { useAnswer } from '@renderer/store/useAnswer';
import { type ComponentType, useState } from 'react';
import { Backups } from './Backups';
import { Exports } from './Exports';
import { RemovedThings } from './RemovedThings';
import { StoredFiles } from './StoredFiles';
import { STORAGE_TABS, type StorageTab, sizeText } from './storageWords';

const DELETED_FILES_NOTE = `Deleted files are sent to ${TRASH}.`;

const PARTS: Record<StorageTab, ComponentType> = {
  files: StoredFiles,
  backups: Backups,
  exports: Exports,
  history: RemovedThings,
};

interface StorageDialogProps {
  /** The part it opens with. */
  first?: StorageTab;
  onClose: () => void;
}

/** What the campaign keeps on this computer, and what of it can go. */
export function StorageDialog({ first = 'files', onClose }: StorageDialogProps) {
  const [tab, setTab] = useState(first);
  const Part = PARTS[tab];
  return (
    <Dialog open wide title="Storage" kind="storage" onClose={onClose}>
      <Tabs label="Storage" value={tab} choices={STORAGE_TABS} onChange={setTab} />
      <div className="storage-part">
        <Part />
      </div>
      <DialogFoot left={<span className="hint">{DELETED_FILES_NOTE}</span>}>
        <RoomTaken />
      </DialogFoot>
    </Dialog>
  );
}

function RoomTaken() {
  const sizes = useAnswer('storage:sizes');
  if (!sizes) return null;
  const { total, assets, backups, exports } = sizes;
  return (
    <span title="Backups share the files that did not change between them">
      Files {sizeText(assets)} · Backups {sizeText(backups)} · Exports {sizeText(exports)} ·{' '}
      <b>All {sizeText(total)}</b>
    </span>
  );
}
