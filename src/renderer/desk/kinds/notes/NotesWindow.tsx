import { Button, type MenuItem, Popover, useMenu, WindowTitle, WindowTools } from '@renderer/kit';
import { openNotesImport } from '@renderer/notes/import/openImport';
import { notePages } from '@renderer/notes/notePages';
import { useAnswer } from '@renderer/store/useAnswer';
import { query, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { NoteDocView } from '@shared/notes/noteDocs';
import { useState } from 'react';
import { CardPicker } from '../card/CardPicker';
import type { DeskWindowProps } from '../deskKind';
import { WindowTabs } from '../WindowTabs';
import { keyOf, type NoteTab, type OpenTabs, readTabs, withoutTab, withTab } from './noteTabs';

/** What the DM writes at the table: the session log, the DM notes, and cards in brief. */
export function NotesWindow({ fields, update, windowId }: DeskWindowProps<OpenTabs>) {
  const open = readTabs(fields);
  const shown = open.tabs[open.tab]!;
  const { Name, Title, Body } = notePages[shown.kind]!;
  const hasTabs = open.tabs.length > 1;
  const show = (tab: NoteTab) => update(withTab(open, tab));
  const notes = useAnswer('notes:screen');
  const [isFinding, setFinding] = useState(false);
  const { button, menu } = useMenu('Open in Session Notes', () =>
    openItems(show, () => setFinding(true), notes?.docs ?? []),
  );
  return (
    <div className="notes-window">
      <WindowTitle isOnlyHeard={!Title && hasTabs}>
        {Title ? <Title {...shown} windowId={windowId} /> : <Name {...shown} windowId={windowId} />}
      </WindowTitle>
      {hasTabs && (
        <WindowTabs
          label="Open in Session Notes"
          shownKey={keyOf(shown)}
          tabs={open.tabs.map((tab, at) => ({
            key: keyOf(tab),
            name: <TabName tab={tab} windowId={windowId} />,
            closeLabel: 'Close tab',
            closeTitle: 'Close this tab',
            onShow: () => update({ ...open, tab: at }),
            onClose: () => update(withoutTab(open, at)),
          }))}
        />
      )}
      <Body key={keyOf(shown)} {...shown} windowId={windowId} />
      <WindowTools>
        <Button
          look="bar"
          className="open-tab"
          title="Open notes or a card’s sheet here"
          {...button}
        >
          + Open…
        </Button>
        {menu}
        {isFinding && (
          <FindCard
            opener={button.ref.current!}
            openIds={open.tabs.flatMap((tab) => (tab.kind === 'card' ? [tab.id] : []))}
            onClose={() => setFinding(false)}
            onOpen={show}
          />
        )}
      </WindowTools>
    </div>
  );
}

function TabName({ tab, windowId }: { tab: NoteTab; windowId: string }) {
  const { Name } = notePages[tab.kind]!;
  return <Name {...tab} windowId={windowId} />;
}

interface FindCardProps {
  opener: HTMLElement;
  openIds: string[];
  onClose: () => void;
  onOpen: (tab: NoteTab) => void;
}

function FindCard({ opener, openIds, onClose, onOpen }: FindCardProps) {
  const open = (id: string) => {
    const card = useWindow.getState().wordLinks?.cards.find((card) => card.id === id);
    onClose();
    onOpen({ kind: 'card', id, name: card?.name ?? 'Card' });
  };
  return (
    <Popover opener={opener} onClose={onClose} label="Find a card">
      <CardPicker openIds={openIds} onPick={open} />
    </Popover>
  );
}

/** How many cards and notes the menu lists. */
const MOST_LISTED = 60;

const inMenu = Object.entries(notePages)
  .flatMap(([kind, { menu }]) => (menu ? [{ kind, ...menu }] : []))
  .sort((a, b) => a.order - b.order);

function openItems(
  open: (tab: NoteTab) => void,
  find: () => void,
  notes: readonly NoteDocView[],
): MenuItem[] {
  const known = useWindow.getState().wordLinks?.cards ?? []; // by name
  const cards = known.filter(({ status }) => status !== 'defunct');
  return [
    ...inMenu.map(({ kind, label }) => ({
      label,
      onClick: () => open({ kind, id: '', name: '' }),
    })),
    {
      label: 'A card’s sheet',
      disabled: cards.length === 0,
      items: [
        { label: 'Find a card…', hidden: cards.length <= MOST_LISTED, onClick: find },
        'separator',
        ...cards.slice(0, MOST_LISTED).map(({ id, name, type }) => ({
          label: `${name} · ${TYPE_LABELS[type]}`,
          onClick: () => open({ kind: 'card', id, name }),
        })),
      ],
    },
    {
      label: 'A notes file (in its own window)',
      items:
        notes.length === 0
          ? [{ label: 'No notes files yet', disabled: true }]
          : notes.slice(0, MOST_LISTED).map(({ id, title }) => ({
              label: title,
              onClick: () => void query('notes:popNote', { id }),
            })),
    },
    {
      label: 'Import notes…',
      hint: 'An AI reads them for cards, you decide',
      onClick: () => void openNotesImport(),
    },
  ];
}
