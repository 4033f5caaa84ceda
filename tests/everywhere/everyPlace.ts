import path from 'node:path';
import { groupBy } from '@shared/basics/groupBy';
import type { Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';
import { afterAll, beforeAll } from 'vitest';
import { standInForTests } from '../aiStandIn';
import { startExample } from '../example/startExample';
import { ask, type Program } from '../program';
import { type Place, placesIn, playAnEvening } from './places';

/** A program with a window in which places are looked at, one after the other. */
export interface Visitor {
  page: Page;
  /** Asks the open campaign's database, which no other process can read. */
  sql<Row>(text: string): Promise<Row[]>;
}

/** So many share the places, each with a campaign of its own. */
const VISITORS = 3;
const EAR = path.join(import.meta.dirname, 'databaseEar.mjs');

/** With services to ask, what they draw, find and write is there to be pressed, too. */
const standIn = standInForTests();
const SEEN_ON_MAP = JSON.stringify({
  regions: ['Saltmere', 'Fernmoor'].map((name, at) => {
    const [left, right] = [200 + at * 300, 400 + at * 300];
    const polygon = [
      [left, 600],
      [right, 600],
      [right, 700],
      [left, 700],
    ];
    return { name, kind: 'region', polygon };
  }),
});
beforeAll(() => {
  standIn.otherwise = ({ words }) =>
    words.includes('"polygon"') ? SEEN_ON_MAP : 'The candle is lit.';
});

const programs: Program[] = [];
afterAll(async () => {
  await Promise.all(programs.map(({ stop }) => stop()));
});

/** Looks at every screen and every window of the desk. */
export async function inEveryPlace(
  prepare: (visitor: Visitor) => Promise<(place: Place) => Promise<void>>,
): Promise<void> {
  const walker = await buildWalker();
  /** The places that nobody has gone to yet, by their kinds. */
  let left: number[][] | undefined;
  const visit = async (kind: number) => {
    let places: Place[] = [];
    const visitor = await startVisitor(walker, (found) => {
      places = found;
    });
    left ??= [...groupBy([...places.keys()], (at) => kindOf(places[at]!)).values()];
    const look = await prepare(visitor);
    // Places of one kind have much in common, which one visitor needs to see only once. Whoever is
    // through with theirs helps where most is left.
    const next = () =>
      left![kind]?.shift() ?? left!.toSorted((a, b) => b.length - a.length)[0]!.pop();
    for (let at = next(); at !== undefined; at = next()) await look(places[at]!);
  };
  await Promise.all(Array.from({ length: VISITORS }, (_, kind) => visit(kind)));
}

/** Sheets, windows of the desk, and the other screens. */
const kindOf = ({ at: { screen } }: Place) =>
  screen === 'sheet' || screen === 'desk' ? screen : 'screen';

/** The script that runs in the page, before its own. */
async function buildWalker(): Promise<string> {
  const built = (await build({
    configFile: false,
    logLevel: 'error',
    build: {
      write: false,
      lib: {
        entry: path.join(import.meta.dirname, 'inPage/index.ts'),
        formats: ['iife'],
        name: 'inPage',
      },
    },
  })) as Rolldown.RolldownOutput[];
  return built[0]!.output[0].code;
}

async function startVisitor(walker: string, onPlaces: (places: Place[]) => void): Promise<Visitor> {
  const program = await startExample(
    (campaign) => {
      playAnEvening(campaign);
      onPlaces(placesIn(campaign));
    },
    'small',
    { env: { NODE_OPTIONS: `--import ${EAR}` } },
  );
  programs.push(program);
  const { page, core } = program;
  await ask(page, 'ai:choose', { kind: 'image', provider: 'openai-image' });
  await ask(page, 'ai:choose', { kind: 'text', provider: 'anthropic' });
  await page.addInitScript(walker);
  await page.reload();

  let asked = 0;
  const sql = <Row>(text: string) =>
    new Promise<Row[]>((done) => {
      const id = ++asked;
      const hear = (answer: { id: number; rows: Row[] }) => {
        if (answer.id !== id) return;
        core.off('message', hear);
        done(answer.rows);
      };
      core.on('message', hear).send({ id, sql: text });
    });
  await page.exposeFunction('countChanges', async () => {
    const [row] = await sql<{ count: number }>('SELECT total_changes() AS count');
    return row!.count;
  });
  return { page, sql };
}

const tablesOf = ({ sql }: Visitor) =>
  sql<{ name: string }>(
    `SELECT name FROM main.sqlite_schema
     WHERE type = 'table' AND name NOT LIKE 'sqlite%' AND name NOT LIKE 'command%'`,
  );

/** For each word that a walker has typed, the columns it is stored in. */
export async function storedWords(visitor: Visitor): Promise<Map<string, Set<string>>> {
  const columns = new Map<string, Set<string>>();
  // The names of a campaign's own kinds are stored in capitals.
  for (const { name } of await tablesOf(visitor)) {
    for (const row of await visitor.sql<object>(`SELECT * FROM ${name}`)) {
      for (const [column, value] of Object.entries(row)) {
        for (const word of String(value).match(/Marl[a-z]{4}/gi) ?? []) {
          const key = word.toLowerCase();
          columns.set(key, (columns.get(key) ?? new Set()).add(`${name}.${column}`));
        }
      }
    }
  }
  return columns;
}

/** Lets the core refuse every change of the campaign. Answers what turns that off and on. */
export async function refuseChanges(visitor: Visitor): Promise<(isOn: boolean) => Promise<void>> {
  const { sql } = visitor;
  await sql('CREATE TEMP TABLE refusing AS SELECT 1 AS is_on');
  for (const { name } of await tablesOf(visitor)) {
    for (const change of ['INSERT', 'UPDATE', 'DELETE']) {
      await sql(`CREATE TEMP TRIGGER refuse_${change}_${name} BEFORE ${change} ON main.${name}
        WHEN (SELECT is_on FROM refusing) BEGIN SELECT RAISE(ABORT, 'Refused'); END`);
    }
  }
  return async (isOn) => void (await sql(`UPDATE refusing SET is_on = ${Number(isOn)}`));
}
