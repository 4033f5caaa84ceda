import { Button, ScreenFrame, ScreenHeader } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import type { OwnTable } from '@shared/combat/rollTables/requests';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { useMemo, useState } from 'react';
import { OnTheFly } from '../onTheFly/OnTheFly';
import { useExplainData } from './explainData';
import { usePins } from './pins';
import { RecentRolls } from './RecentRolls';
import { RollTableEditor } from './RollTableEditor';
import { TableList } from './TableList';
import { TablePage } from './TablePage';
import { MY_TABLES } from './tableGroups';
import { FIRST_TABLE, useRolls } from './useRolls';

const NO_TABLES: readonly OwnTable[] = [];

/** The tables lie on the table, the open one on paper, past rolls as slips beside it. */
export function GeneratorsScreen() {
  const all = useAnswer('tables:view') ?? NO_TABLES;
  const own = useMemo(() => all.filter(({ status }) => status === 'active'), [all]);
  const rolls = useRolls(own);
  const { pins, pin, toggle } = usePins();
  const data = useExplainData();
  const [edited, setEdited] = useState<RollTable | null>(null);

  return (
    <ScreenFrame>
      <ScreenHeader title="Roll tables">
        <Button look="bar" onClick={() => setEdited(newTable())}>
          New table
        </Button>
      </ScreenHeader>
      <OnTheFly />
      <main className="workspace roll-tables" aria-label="Roll tables">
        <TableList
          own={own}
          putAway={all.filter(({ status }) => status === 'defunct')}
          pins={pins}
          open={rolls.table.id}
          onOpen={rolls.open}
          onPin={toggle}
        />
        <TablePage
          rolls={rolls}
          own={own}
          data={data}
          isPinned={pins.includes(rolls.table.id)}
          onPin={() => toggle(rolls.table.id)}
          onEdit={setEdited}
        />
        <RecentRolls rolls={rolls.recent} />
      </main>
      {edited && (
        <RollTableEditor
          table={edited}
          onClose={() => setEdited(null)}
          onSaved={(id, isNew) => {
            if (isNew) pin(id);
            rolls.open(id);
          }}
          onPutAway={() => rolls.open(FIRST_TABLE)}
        />
      )}
    </ScreenFrame>
  );
}

const newTable = (): RollTable => ({
  id: `own-${Date.now()}`,
  name: '',
  group: MY_TABLES,
  card: 'SCENE',
  entries: [],
});
