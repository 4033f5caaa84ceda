import { Button, glide, Icon, Segments, storylineBannerUrl } from '@renderer/kit';
import { shortened } from '@shared/basics/shortened';
import { upperFirst } from '@shared/basics/upperFirst';
import {
  dieOf,
  entryLabel,
  explainEntry,
  hitIndices,
  shortEntry,
  tablesCalled,
} from '@shared/combat/rollTables/entryTexts';
import type { ExplainData } from '@shared/combat/rollTables/explainRoll';
import { findTable } from '@shared/combat/rollTables/findTable';
import type { TableNode } from '@shared/combat/rollTables/roll';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { useEffect, useRef } from 'react';
import { RollResult } from './RollResult';
import { TravelPlaces } from './TravelPlaces';
import type { Rolls } from './useRolls';

const GROUP_PICTURES: Readonly<Record<string, string>> = {
  People: 'festival',
  Places: 'walledcity2',
  Adventure: 'adventure1',
  Treasure: 'hoard',
  'Travel and weather': 'walledcity',
  'Random encounters': 'hills',
  Dungeons: 'cavern',
  'Odds and ends': 'workshop',
};

interface TablePageProps {
  rolls: Rolls;
  own: readonly RollTable[];
  data: ExplainData;
  isPinned: boolean;
  onPin: () => void;
  onEdit: (table: RollTable) => void;
}

/** One table: the die and its button keep their place, however long the result is. */
export function TablePage({ rolls, own, data, isPinned, onPin, onEdit }: TablePageProps) {
  const { table, choice, result } = rolls;
  const picture = storylineBannerUrl(GROUP_PICTURES[table.group] ?? 'lake');
  const tier = findTable(table.tiers?.[choice.tier]?.[1] ?? '', own);
  return (
    <section className="roll-page on-paper" aria-label={table.name}>
      {picture && <img className="roll-pic" src={picture} alt="" />}
      <button
        type="button"
        className="thrown"
        title="Roll"
        aria-label="Roll the die"
        tabIndex={-1}
        onClick={rolls.roll}
      >
        <DieFace key={rolls.rolledAt} face={result && table.entries.length > 1 ? result.num : 20} />
      </button>
      <Button look="main" className="throw" onClick={rolls.roll}>
        Roll
      </Button>
      <div className="roll-body">
        <div className="roll-head">
          <h1>{table.name}</h1>
          <Button onClick={onPin} pressed={isPinned}>
            {isPinned ? '★ Pinned' : '☆ Pin'}
          </Button>
          {own.includes(table) && <Button onClick={() => onEdit(table)}>Edit</Button>}
        </div>
        {table.hint && <p className="muted">{table.hint}</p>}
        {(own.includes(table) || table.id.startsWith('enc-')) && (
          <TravelPlaces key={table.id} table={table} own={own} />
        )}
        {table.regions && (
          <Choice
            label="Region"
            choices={table.regions}
            chosen={choice.region}
            onChoose={(region) => rolls.choose({ region })}
          />
        )}
        {table.tiers && (
          <>
            <Choice
              label="Challenge"
              choices={table.tiers}
              chosen={choice.tier}
              onChoose={(at) => rolls.choose({ tier: at })}
            />
            {tier && (
              <p className="muted">
                Dice: {tier.entries[0]!.replace(/[{}]/g, '').replaceAll('*', '×')}
              </p>
            )}
          </>
        )}
        <RollResult rolls={rolls} result={result} own={own} data={data} />
      </div>
      <Entries table={table} own={own} result={result} region={regionOf(table, choice.region)} />
    </section>
  );
}

const regionOf = ({ regions }: RollTable, at: number) => regions?.[at]?.[1];

function DieFace({ face }: { face: number }) {
  return (
    <span className="die">
      <Icon icon="emblem-d20" size={180} />
      <b>{face}</b>
    </span>
  );
}

interface ChoiceProps {
  label: string;
  choices: readonly [label: string, tableId: string][];
  chosen: number;
  onChoose: (at: number) => void;
}

function Choice({ label, choices, chosen, onChoose }: ChoiceProps) {
  return (
    <Segments
      className="roll-choice"
      label={label}
      value={String(chosen)}
      choices={choices.map(([name], at) => ({ value: String(at), label: name }))}
      onChange={(at) => onChoose(Number(at))}
    />
  );
}

interface EntriesProps {
  table: RollTable;
  own: readonly RollTable[];
  result: TableNode | null;
  region?: string;
}

function Entries({ table, own, result, region }: EntriesProps) {
  if (table.entries.length === 1) {
    const called = table.tiers ? [] : tablesCalled(table, own);
    if (called.length === 0) return null;
    return (
      <div className="entries">
        <h2 className="section">
          The tables <span>{called.length} tables, rolled together</span>
        </h2>
        {called.map((id) => (
          <SubTable key={id} table={findTable(id, own)!} own={own} result={result} />
        ))}
      </div>
    );
  }
  const { length } = table.entries;
  const die = dieOf(table);
  const rollsAgain = !table.ranged && die !== length;
  return (
    <div className="entries">
      <h2 className="section">
        The table{' '}
        <span>
          d{die}, {length} {length === 1 ? 'entry' : 'entries'}
          {rollsAgain && ` · roll again above ${length}`}
        </span>
      </h2>
      <EntryList table={table} own={own} hits={result ? [result.idx] : []} region={region} />
    </div>
  );
}

function SubTable({ table, own, result }: Omit<EntriesProps, 'region'>) {
  const hits = result ? hitIndices(result, table.id) : [];
  const read = (at: number) => upperFirst(explainEntry(table.entries[at]!, own));
  return (
    <details className="sub-table">
      <summary>
        <b>{table.name}</b> <i>d{dieOf(table)}</i>
        <span>{hits.map((at) => `${entryLabel(table, at)}: ${read(at)}`).join(' · ')}</span>
      </summary>
      <EntryList table={table} own={own} hits={hits} />
    </details>
  );
}

const MOST_IN_TIP = 300;

function EntryList({
  table,
  own,
  hits,
  region,
}: Omit<EntriesProps, 'result'> & { hits: number[] }) {
  const list = useRef<HTMLOListElement>(null);
  const hit = hits[0];
  // What was rolled comes into sight in its list; the page stays where the result is.
  useEffect(() => {
    if (hit === undefined) return;
    const { children, clientHeight } = list.current!;
    const top = (children[hit] as HTMLElement).offsetTop - clientHeight / 3;
    list.current!.scrollTo({ top, behavior: glide() });
  }, [hit]);
  return (
    <ol ref={list}>
      {table.entries.map((entry, at) => {
        const short = shortEntry(entry);
        const read = (text: string) => upperFirst(explainEntry(text, own, region));
        return (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: an entry is its number; some stand twice
            key={at}
            className={hits.includes(at) ? 'is-hit' : undefined}
            title={short === entry ? undefined : shortened(read(entry), MOST_IN_TIP)}
          >
            <b>{entryLabel(table, at)}</b>
            {read(short)}
          </li>
        );
      })}
    </ol>
  );
}
