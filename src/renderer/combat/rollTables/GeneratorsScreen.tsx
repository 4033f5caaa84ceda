import { Button, ScreenFrame, ScreenHeader, WindowTools } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWayBack } from '@renderer/store/wayBack';
import { findById } from '@shared/basics/findById';
import type { OwnTable } from '@shared/combat/rollTables/requests';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { type ComponentType, type ReactNode, useMemo, useState } from 'react';
import { OnTheFly } from '../onTheFly/OnTheFly';
import { tablesPlace } from '../tablesPlace';
import { useExplainData } from './explainData';
import { pin, togglePin, usePins } from './pins';
import { RecentRolls } from './RecentRolls';
import { RollTableEditor } from './RollTableEditor';
import { TableList } from './TableList';
import { TablePage } from './TablePage';
import { MY_TABLES } from './tableGroups';
import { FIRST_TABLE, useRolls } from './useRolls';

const NO_TABLES: readonly OwnTable[] = [];

export function GeneratorsScreen() {
  const table = tablesPlace.use((place) => place.table);
  const at = tablesPlace.use((place) => place.at);
  return (
    <ScreenFrame>
      <RollTables key={at} Tools={Header} first={table ?? undefined} />
    </ScreenFrame>
  );
}

function Header({ children }: { children: ReactNode }) {
  return (
    <>
      <ScreenHeader title="Roll tables">{children}</ScreenHeader>
      <OnTheFly />
    </>
  );
}

/** The same in a window of the desk. */
export function RollTablesWindow() {
  return <RollTables Tools={WindowTools} />;
}

interface RollTablesProps {
  Tools: ComponentType<{ children: ReactNode }>;
  /** The table that is open at first. */
  first?: string;
}

/** The tables lie on the table, the open one on paper, past rolls as slips beside it. */
function RollTables({ Tools, first }: RollTablesProps) {
  const all = useAnswer('tables:view') ?? NO_TABLES;
  const own = useMemo(() => all.filter(({ status }) => status === 'active'), [all]);
  const rolls = useRolls(own, first);
  const pins = usePins();
  const data = useExplainData();
  const [edited, setEdited] = useState<RollTable | null>(null);
  /** On a phone the list and the page of a table take turns. */
  const [isPageOpen, setPageOpen] = useState(false);
  const showList = () => setPageOpen(false);
  useWayBack('page', showList, isPageOpen);

  return (
    <>
      <Tools>
        <Button look="bar" onClick={() => setEdited(newTable())}>
          New table
        </Button>
      </Tools>
      <main
        className="workspace roll-tables on-table"
        aria-label="Roll tables"
        data-phone={phoneLayout ? (isPageOpen ? 'page' : 'list') : undefined}
      >
        {phoneLayout && isPageOpen && (
          <Button look="bar" onClick={showList}>
            ‹ Tables
          </Button>
        )}
        <TableList
          own={own}
          putAway={all.filter(({ status }) => status === 'defunct')}
          pins={pins}
          open={rolls.table.id}
          onOpen={(id) => {
            rolls.open(id);
            setPageOpen(true);
          }}
          onPin={togglePin}
        />
        <TablePage
          rolls={rolls}
          own={own}
          data={data}
          isPinned={pins.includes(rolls.table.id)}
          onPin={() => togglePin(rolls.table.id)}
          onEdit={setEdited}
        />
        <RecentRolls />
      </main>
      {edited && (
        <RollTableEditor
          table={findById(own, edited.id) ?? edited}
          onClose={() => setEdited(null)}
          onSaved={(id, isNew) => {
            if (isNew) pin(id);
            rolls.open(id);
          }}
          onPutAway={() => rolls.open(FIRST_TABLE)}
        />
      )}
    </>
  );
}

const newTable = (): RollTable => ({
  id: `own-${Date.now()}`,
  name: '',
  group: MY_TABLES,
  card: 'SCENE',
  entries: [],
});
