import type { Campaign } from '@main/campaign';
import type { Asked } from '@main/shell/handlers';
import { type Handler, handlers } from '@main/shell/handlerTable';
import { requests } from '@shared/requests';
import { testFolder } from '@tests/campaign';
import { buildExample } from '@tests/example/example';
import { expect, onTestFinished, test } from 'vitest';
import { type TableName, tables } from './tables';

/** What windows ask to show it. */
const VIEWS = Object.keys(requests).filter((name) =>
  /:(view|screen|index|where|list|lines|search|known|elsewhere|sheets|pending|freeLinks)$/.test(
    name,
  ),
);

/** These may go on naming what went to History, each for its reason. */
const MAY_NAME: Record<string, string> = {
  'history:view': 'it is the list of what went there',
  'trips:view': 'tells which trips were removed, to bring them back',
  'jobs:list': 'belongs to the program, not to the campaign',
  'files:list': 'reads folders, not the campaign',
  'srd:search': 'reads the rules, not the campaign',
  'combat:view: entity': 'a fight that is under way goes on under its name',
  'players:view: entity': 'whom the players met, they have met',
  'prep:view: entity': 'a sheet keeps whom it was written for',
  'scene:list: ENCOUNTER': 'the scene that it was is still planned',
  'live:where: ENCOUNTER': 'the scene that it was is still planned',
  'review:view: session': 'is asked for that very session',
};

/** The columns and fields in which something is named or told. */
const TOLD = /^(name|title|text|summary|description|label|notes?|body|bio|recap|macro_text)$/;

// It looks at everything there is for each thing: on a busy computer that takes its time.
test('what went to History is named nowhere else', async () => {
  const campaign = await buildExample(testFolder(), 'small');
  onTestFinished(() => campaign.close());
  goWhereSecretsAre(campaign);
  /** What a view can want to know before it answers. */
  const known = {
    boardId: campaign.globalBoard().id,
    mapId: campaign.partyNow()!.mapId,
    sessionId: campaign.startSession().id,
    id: campaign.startCombat(campaign.encounterCards()[0]!.id),
    number: 13,
    query: 'croc',
    q: 'croc',
    use: 'portraits',
    paths: ['Crocodile.docx'],
    from: 0,
    gone: false,
  };
  const asked = { campaign, core: { spelling: { setCardWords() {} } } } as unknown as Asked;
  const named = new Map<string, string>();
  for (const table of Object.keys(tables) as TableName[]) {
    for (const row of removable(campaign, table)) {
      campaign.log.run('Removed', (write) => write.update(table, row.id, row.removed));
      const about = { ...known, entityId: row.about ?? campaign.partyNow()!.locationId };
      for (const name of VIEWS) {
        if ([name, `${name}: ${table}`, `${name}: ${row.type}`].some((one) => MAY_NAME[one]))
          continue;
        const { input } = requests[name as keyof typeof requests];
        const read = input.safeParse(undefined).success ? undefined : input.parse(about);
        const answer = await (handlers as Record<string, Handler>)[name]!(read, asked);
        const text = JSON.stringify(answer) ?? '';
        const at = text.indexOf('rocodile');
        if (at >= 0) named.set(`${name}: ${table}`, text.slice(Math.max(0, at - 80), at + 20));
      }
      campaign.log.undo();
    }
  }
  expect(Object.fromEntries(named)).toEqual({});
}, 180_000);

/** Leads the party to a place that has secrets. */
function goWhereSecretsAre(campaign: Campaign): void {
  const map = campaign.maps().find(({ kind }) => kind !== 'battle')!;
  for (const { polygon } of campaign.mapPlaces(map.id)) {
    const [x, y] = [0, 1].map((at) => polygon.reduce((sum, p) => sum + p[at]!, 0) / polygon.length);
    campaign.moveParty({ mapId: map.id, x: x!, y: y!, minutes: 0, teleport: true });
    if (campaign.liveWhere().secrets.length > 0) return;
  }
}

/** The rows of a table that can go to History, and what they are when they went there as "Crocodile". */
function removable(campaign: Campaign, table: TableName) {
  // Where the party is, and where it came from, stays true.
  const stops = campaign.rows('party_position').flatMap((stop) => [stop.map_id, stop.location_id]);
  return campaign.rows(table as 'relationship').flatMap(({ id, ...row }) => {
    if (stops.includes(id) || !('removed' in row || 'status' in row)) return [];
    const gone = 'removed' in row ? { removed: true } : { status: 'defunct' as const };
    const kind = table === 'relationship' ? { type: 'Crocodile' } : {};
    return {
      id,
      type: row.type,
      about: row.source_id,
      removed: { ...reworded(row), ...kind, ...gone },
    };
  });
}

/** The same with another text wherever something is told. */
const reworded = <Told extends object>(told: Told): Told =>
  JSON.parse(JSON.stringify(told), (name, value) =>
    TOLD.test(name) && typeof value === 'string' ? 'Crocodile' : value,
  );
