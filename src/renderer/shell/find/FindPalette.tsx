import { Dialog, isDialogOpen } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { saveFields } from '@renderer/store/unsavedTexts';
import { useWindow } from '@renderer/store/useWindow';
import type { FindEntry } from '@shared/store/findEntry';
import { useEffect, useState } from 'react';
import { Palette } from './Palette';

const FIND_EVENT = 'cv-find';

export const openFind = (): void => void window.dispatchEvent(new Event(FIND_EVENT));

/** The one search box of a window: type a name to go there, or what to do. */
export function FindPalette() {
  const [isOpen, setOpen] = useState(false);
  /** Those of the last opening, until the new ones are here. */
  const [entries, setEntries] = useState<FindEntry[]>([]);
  const [isLoading, setLoading] = useState(false);

  useEffect(() => {
    let opened = 0;
    const open = () => {
      if (isDialogOpen() || useWindow.getState().mode === 'players') return;
      const mine = ++opened;
      setOpen(true);
      setLoading(true);
      // A name that is being typed is found, too.
      void saveFields()
        .then(() => callChannel('find:index'))
        .catch(() => [])
        .then((index) => {
          if (mine !== opened) return; // closed and opened again meanwhile
          setEntries(index);
          setLoading(false);
        });
    };
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, ctrlKey, metaKey, altKey } = event;
      if (!(ctrlKey || metaKey) || altKey || !/^[fk]$/i.test(key)) return;
      event.preventDefault();
      open();
    };
    window.addEventListener(FIND_EVENT, open);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      window.removeEventListener(FIND_EVENT, open);
      document.removeEventListener('keydown', onKeyDown);
    };
  }, []);

  const close = () => setOpen(false);
  return (
    <Dialog open={isOpen} title="Find or do" kind="find" bare onClose={close}>
      <Palette entries={entries} isLoading={isLoading} onClose={close} />
    </Dialog>
  );
}
