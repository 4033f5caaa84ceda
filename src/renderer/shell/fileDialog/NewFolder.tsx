import { Button, useOnce } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import { FolderPlus } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';

interface NewFolderProps {
  in: string;
  onMade: (folder: string) => void;
}

/** A button that turns into a field for the name. */
export function NewFolder({ in: folder, onMade }: NewFolderProps) {
  const [name, setName] = useState<string | null>(null);
  const [make, isBusy] = useOnce(async () => {
    if (!name?.trim()) return;
    const made = await query('files:newFolder', { folder, name });
    if (!made) return;
    setName(null);
    onMade(made);
  });
  if (name === null) {
    return (
      <Button icon={FolderPlus} onClick={() => setName('')}>
        New folder
      </Button>
    );
  }

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== 'Escape') return;
    // Both keys would otherwise end the whole dialog.
    event.preventDefault();
    if (event.key === 'Enter') void make();
    else setName(null);
  };
  return (
    <>
      <input
        className="input file-new"
        aria-label="Name of the new folder"
        placeholder="Name of the new folder"
        autoFocus
        value={name}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={onKeyDown}
      />
      <Button disabled={!name.trim() || isBusy} onClick={() => void make()}>
        Make
      </Button>
    </>
  );
}
