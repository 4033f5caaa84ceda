import { useOnce } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { say } from '@renderer/store/useWindow';

/** Where a file is now. A browser puts it among its downloads. */
export const savedAt = (path: string, onWeb = 'Saved among your downloads'): string =>
  IS_WEB ? onWeb : `Saved ${path}`;

/**
 * Takes something out of Corvane, and says where it is now: `make` answers the sentence, or nothing when
 * that was cancelled or failed. Then the dialog closes.
 */
export const useExport = (make: () => Promise<string | undefined>, onClose: () => void) =>
  useOnce(async () => {
    const done = await make();
    if (!done) return;
    say(done);
    onClose();
  });
