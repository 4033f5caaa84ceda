import { ContextMenu, type MenuItem } from '@renderer/kit';
import type { Block } from '@shared/notes/blocks';
import type { NoteDocView } from '@shared/notes/noteDocs';
import { type MouseEvent, useState } from 'react';
import type { NotePageTools } from './noteWords';
import { spotOf, textMenu } from './textMenu';

/** The menu of what was pressed in a note's text; without `blocks` there is none. */
export function useTextMenu(
  blocks: readonly Block[] | undefined,
  tools: NotePageTools,
  docs: readonly NoteDocView[],
) {
  const [open, setOpen] = useState<{ x: number; y: number; items: MenuItem[] } | null>(null);
  const onContextMenu = (event: MouseEvent) => {
    const spot = blocks && spotOf(event.target as Element, blocks);
    if (!spot) return;
    event.preventDefault();
    const others = docs.filter(({ id }) => id !== tools.noteId);
    setOpen({ x: event.clientX, y: event.clientY, items: textMenu(spot, tools, others) });
  };
  const menu = open && <ContextMenu {...open} label="Text" onClose={() => setOpen(null)} />;
  return { onContextMenu, menu };
}
