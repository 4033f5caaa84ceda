import { Button, ContextMenu, Icon, ScrollBox } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { comparable } from '@shared/basics/nameRank';
import { dieOf } from '@shared/combat/rollTables/entryTexts';
import type { OwnTable } from '@shared/combat/rollTables/requests';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import {
  Compass,
  DoorOpen,
  Feather,
  Gem,
  House,
  KeyRound,
  type LucideIcon,
  Scroll,
  Search,
  Star,
  Swords,
  User,
} from 'lucide-react';
import { useMemo, useState } from 'react';
import { MY_TABLES, PINNED, tableGroups } from './tableGroups';

const GROUP_ICONS: Readonly<Record<string, LucideIcon>> = {
  [PINNED]: Star,
  People: User,
  Places: House,
  Adventure: Scroll,
  Treasure: Gem,
  'Travel and weather': Compass,
  'Random encounters': Swords,
  Dungeons: DoorOpen,
  'Odds and ends': KeyRound,
  [MY_TABLES]: Feather,
};

interface TableListProps {
  own: readonly RollTable[];
  putAway: readonly OwnTable[];
  pins: readonly string[];
  open: string;
  onOpen: (id: string) => void;
  onPin: (id: string) => void;
}

export function TableList({ own, putAway, pins, open, onOpen, onPin }: TableListProps) {
  const [search, setSearch] = useState('');
  const [menu, setMenu] = useState<{ id: string; x: number; y: number } | null>(null);
  const groups = useMemo(() => tableGroups(own, pins, search), [own, pins, search]);
  /** The one that is called so; else the first with such an entry. */
  const openBest = () => {
    const found = groups.flatMap(({ tables }) => tables);
    const wanted = comparable(search.trim());
    const best = found.find(({ name }) => comparable(name).includes(wanted)) ?? found[0];
    if (best) onOpen(best.id);
  };
  return (
    <section className="tbs" aria-label="Tables">
      <search className="find-tables">
        <Icon icon={Search} />
        <input
          aria-label="Search tables"
          placeholder="Search tables and entries…"
          autoComplete="off"
          spellCheck={false}
          maxLength={100}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
          onKeyDown={(event) => event.key === 'Enter' && search.trim() && openBest()}
        />
      </search>
      {groups.length === 0 && <p className="hint">No tables match “{search.trim()}”.</p>}
      <ScrollBox label="Tables" resetKey={`${search} ${pins.length}`}>
        {groups.map(({ name, tables }) => (
          <div key={name} className="tb-group">
            <h3 data-row>
              <Icon icon={GROUP_ICONS[name] ?? Feather} />
              {name}
              <i>{tables.length}</i>
            </h3>
            <ul>
              {tables.map((table) => (
                <li key={table.id} data-row>
                  <button
                    type="button"
                    className="tb"
                    title="Right-click to pin or unpin"
                    aria-current={
                      table.id === open && isHere(name, table, pins) ? 'true' : undefined
                    }
                    onClick={() => onOpen(table.id)}
                    onContextMenu={(event) => {
                      event.preventDefault();
                      setMenu({ id: table.id, x: event.clientX, y: event.clientY });
                    }}
                  >
                    <b>{table.name}</b>
                    {name !== PINNED && pins.includes(table.id) && <span title="Pinned">★</span>}
                    {table.entries.length > 1 && <i>d{dieOf(table)}</i>}
                  </button>
                </li>
              ))}
            </ul>
          </div>
        ))}
        {putAway.length > 0 && <PutAway tables={putAway} />}
      </ScrollBox>
      {menu && (
        <ContextMenu
          x={menu.x}
          y={menu.y}
          items={[
            { label: pins.includes(menu.id) ? 'Unpin' : 'Pin', onClick: () => onPin(menu.id) },
          ]}
          onClose={() => setMenu(null)}
        />
      )}
    </section>
  );
}

/** A pinned table stands twice; only the upper row is marked as open. */
const isHere = (group: string, table: RollTable, pins: readonly string[]) =>
  (group === PINNED) === pins.includes(table.id);

function PutAway({ tables }: { tables: readonly OwnTable[] }) {
  const act = useWindow((s) => s.act);
  return (
    <details className="tb-away">
      <summary data-row>Tables in History ({tables.length})</summary>
      {tables.map(({ id, name }) => (
        <p key={id} data-row>
          {name}
          <Button
            look="link"
            aria-label={`Bring back ${name}`}
            onClick={() => void act('tables:setStatus', { id, status: 'active' })}
          >
            Bring back
          </Button>
        </p>
      ))}
    </details>
  );
}
