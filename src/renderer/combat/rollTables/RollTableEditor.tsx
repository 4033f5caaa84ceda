import { Button, Dialog, Field, Select, SettingsForm } from '@renderer/kit';
import { act, say } from '@renderer/store/useWindow';
import { TYPE_CHOICES } from '@shared/cards/typeLooks';
import { dieOf, entryLabel } from '@shared/combat/rollTables/entryTexts';
import { type RollTable, TABLE_GROUPS } from '@shared/combat/rollTables/rollTable';
import { parsePlainList, parseRangedList } from '@shared/combat/rollTables/typedLists';
import { useId, useState } from 'react';
import { MY_TABLES } from './tableGroups';

interface RollTableEditorProps {
  /** One without a name is new. */
  table: RollTable;
  onClose: () => void;
  onSaved: (id: string, isNew: boolean) => void;
  onPutAway: () => void;
}

const EXAMPLE = '1-4 Wolves\n5-6 Bandits on the road\n7-9 {weather}\n10 An owlbear';

/** Entries are typed or pasted as a book prints them; below stands how they will be rolled. */
export function RollTableEditor({ table, onClose, onSaved, onPutAway }: RollTableEditorProps) {
  const id = useId();
  const isNew = !table.name;
  // What another window changes of it meanwhile stays.
  const [changed, setChanged] = useState<Partial<Pick<RollTable, 'name' | 'group' | 'card'>>>({});
  const { name, group, card = 'SCENE' } = { ...table, ...changed };
  const change = (part: typeof changed) => setChanged({ ...changed, ...part });
  const before = textOf(table);
  const [typed, setText] = useState<string>();
  const text = typed ?? before;

  // Untouched, it is stored as it was: a plain list can look as if it had numbers.
  const { entries, ranged, die } = text === before && !isNew ? table : readEntries(text);
  const read: RollTable = { ...table, entries, ranged, die };
  const { length } = entries;
  const save = async () => {
    const saved = {
      id: table.id,
      name: name.trim(),
      group: group.trim() || MY_TABLES,
      card,
      entries,
      hint: table.hint,
      ranged,
      die,
    };
    const answer = await act('tables:save', saved);
    if (answer !== undefined) onSaved(table.id, isNew);
    return answer;
  };
  const putAway = async () => {
    const answer = await act('tables:setStatus', { id: table.id, status: 'defunct' });
    if (answer === undefined) return undefined;
    onPutAway();
    say(`Moved ${table.name} to History.`);
    return answer;
  };
  return (
    <Dialog
      title={isNew ? 'New roll table' : `Edit ${table.name}`}
      kind="roll-table"
      open
      wide
      onClose={onClose}
    >
      <SettingsForm
        onSave={save}
        onClose={onClose}
        canSave={!!name.trim() && length > 0}
        saveLabel="Save table"
      >
        <div className="field-row">
          <Field label="Name" id={`${id}-name`}>
            <input
              id={`${id}-name`}
              className="input"
              placeholder="Harbour rumours"
              maxLength={200}
              autoFocus
              value={name}
              onChange={({ target }) => change({ name: target.value })}
            />
          </Field>
          <Field label="Group" id={`${id}-group`}>
            <input
              id={`${id}-group`}
              className="input"
              list={`${id}-groups`}
              maxLength={80}
              value={group}
              onChange={({ target }) => change({ group: target.value })}
            />
            <datalist id={`${id}-groups`}>
              {[MY_TABLES, ...TABLE_GROUPS].map((one) => (
                <option key={one} value={one} />
              ))}
            </datalist>
          </Field>
          <Select
            id={`${id}-card`}
            label="Add to board as"
            value={card}
            options={TYPE_CHOICES}
            onChange={(card) => change({ card })}
          />
        </div>
        <Field
          label="Entries, one per line"
          id={`${id}-entries`}
          hint="Type or paste from a book. Numbers like “1-4” keep their odds. Use {weather} or another table’s name in braces to roll on it."
        >
          <textarea
            id={`${id}-entries`}
            className="input"
            rows={6}
            placeholder={EXAMPLE}
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </Field>
        {length > 0 && (
          <div className="entries-read" role="status">
            <ol>
              {entries.map((entry, at) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: an entry is its number
                <li key={at}>
                  <b>{entryLabel(read, at)}</b>
                  {entry}
                </li>
              ))}
            </ol>
            <p>
              {length} {length === 1 ? 'entry' : 'entries'} · rolls with d{dieOf(read)}.
            </p>
          </div>
        )}
        {!isNew && (
          <Button look="danger" onClick={async () => (await putAway()) !== undefined && onClose()}>
            Move to History
          </Button>
        )}
      </SettingsForm>
    </Dialog>
  );
}

function readEntries(text: string): Pick<RollTable, 'entries' | 'ranged' | 'die'> {
  return parseRangedList(text) ?? { entries: parsePlainList(text) };
}

/** One entry a line, with its range where it has one. */
function textOf(table: RollTable): string {
  const { entries, ranged } = table;
  return entries
    .map((entry, at) => (ranged ? `${entryLabel(table, at)} ${entry}` : entry))
    .join('\n');
}
