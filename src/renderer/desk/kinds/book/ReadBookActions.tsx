import { Button, useOnce, WindowTools } from '@renderer/kit';
import { askBookName } from '@renderer/rulebooks/askBookName';
import { act, say } from '@renderer/store/useWindow';
import type { BookListing } from '@shared/rulebooks/handbookRequests';

/** What can be done with the open book as a whole. It is a notes file, and goes and comes back as one. */
export function ReadBookActions({ book: { id, title } }: { book: BookListing }) {
  const [remove, isBusy] = useOnce(async () => {
    const done = await act('notedoc:setStatus', { id, status: 'defunct' });
    if (done !== undefined) say(`${title} moved to History.`);
  });
  return (
    <WindowTools>
      <Button
        look="bar"
        onClick={() => askBookName(title, (title) => act('notedoc:rename', { id, title }))}
      >
        Rename
      </Button>
      <Button
        look="bar"
        disabled={isBusy}
        title="It leaves the shelf and every search; History brings it back"
        // The next book opens here: a double click doesn't take that away as well.
        onClick={({ detail }) => {
          if (detail < 2) void remove();
        }}
      >
        To History
      </Button>
    </WindowTools>
  );
}
