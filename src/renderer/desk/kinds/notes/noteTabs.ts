import { z } from 'zod';

/** What a Session Notes window has open: the log, the DM notes, or a card in brief. */
const NoteTab = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('journal') }),
  z.object({ kind: z.literal('dmNotes') }),
  z.object({ kind: z.literal('card'), id: z.string(), name: z.string() }),
]);
export type NoteTab = z.infer<typeof NoteTab>;

export const noteTabFields = {
  tabs: z.array(NoteTab).default([{ kind: 'journal' }]),
  /** The place of the one that is shown. */
  tab: z.number().default(0),
};

export interface OpenTabs {
  tabs: NoteTab[];
  tab: number;
}

export const keyOf = (tab: NoteTab): string => (tab.kind === 'card' ? tab.id : tab.kind);

/** With at least the log, and a place that there is. */
export function readTabs({ tabs, tab }: OpenTabs): OpenTabs {
  const open = tabs.length > 0 ? tabs : [{ kind: 'journal' } as const];
  return { tabs: open, tab: Math.min(Math.max(0, tab), open.length - 1) };
}

/** With that tab shown; one that is there already isn't opened twice. */
export function withTab(open: OpenTabs, added: NoteTab): OpenTabs {
  const { tabs } = readTabs(open);
  const at = tabs.findIndex((tab) => keyOf(tab) === keyOf(added));
  return at < 0 ? { tabs: [...tabs, added], tab: tabs.length } : { tabs, tab: at };
}

export function withoutTab(open: OpenTabs, at: number): OpenTabs {
  const { tabs, tab } = readTabs(open);
  return { tabs: tabs.toSpliced(at, 1), tab: at <= tab ? Math.max(0, tab - 1) : tab };
}
