import { readdirSync } from 'node:fs';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import { declaredScreens } from '@renderer/shell/screens';
import type { ScreenKey } from '@renderer/store/screens';
import type { Whereabouts } from '@renderer/store/whereabouts';
import { ENTITY_TYPES } from '@shared/store/cardTypes';
import type { Page } from 'playwright-core';
import { readNotes } from './readNotes';

/** A screen with something open in it, or a window of the desk. */
export interface Place {
  name: string;
  at: Partial<Whereabouts>;
  /** What lies on the desk. */
  windows: object[];
}

const KINDS = path.join(import.meta.dirname, '../../src/renderer/desk/kinds');
const deskKinds = readdirSync(KINDS, { recursive: true, encoding: 'utf8' })
  .map((file) => /(\w+)\.window\.ts$/.exec(file)?.[1])
  .filter((kind) => kind !== undefined);

/** Every screen there is, and every window of the desk: those that are built tomorrow, too. */
export function placesIn(campaign: Campaign): Place[] {
  const first = (type: string) => campaign.cardsByName().find((card) => card.type === type)!.id;
  const card = first('NPC');
  /** A screen that shows one thing of many has to know which. */
  const open: Partial<Whereabouts> = {
    encounterId: first('ENCOUNTER'),
    selection: { kind: 'entity', id: card },
    combatId: campaign.rows('combat', '1 LIMIT 1')[0]!.id,
    reviewSessionId: campaign.rows('session', 'ended_at IS NOT NULL LIMIT 1')[0]!.id,
  };
  /** A window of the desk, too. */
  const shown: Record<string, object> = {
    card: { cardIds: [card], cardId: card },
    notes: {
      tabs: [{ kind: 'journal' }, { kind: 'dmNotes' }, { kind: 'card', id: card, name: 'Card' }],
    },
  };

  const screens = Object.entries(declaredScreens)
    .filter(([key, { load }]) => load && key !== 'sheet' && key !== 'desk')
    .map(([key]) => ({ name: key, at: { ...open, screen: key as ScreenKey }, windows: [] }));
  const written = { kind: 'session', id: open.reviewSessionId! };
  const evening = {
    name: 'the notes of an evening',
    at: {
      ...open,
      screen: 'import' as const,
      places: { import: { tab: 'notes', tabs: [written], current: 0, back: [], forward: [] } },
    },
    windows: [],
  };
  const sheets = ENTITY_TYPES.filter((type) => type !== 'ENCOUNTER').map((type) => ({
    name: `the sheet of a ${type}`,
    at: { screen: 'sheet' as const, sheetId: first(type) },
    windows: [],
  }));
  const windows = deskKinds.map((kind) => ({
    name: `${kind} on the desk`,
    at: { screen: 'desk' as const },
    windows: [{ id: kind, kind, x: 0, y: 0, w: 1, h: 1, ...shown[kind] }],
  }));
  const imports = [null, readNotes(campaign)].map((draftId) => ({
    name: draftId ? 'what was found in notes' : 'the import of notes',
    at: { screen: 'import' as const, places: { import: { tab: 'import', draftId } } },
    windows: [],
  }));
  return [...screens, evening, ...imports, ...sheets, ...windows];
}

/** Fills the screens that are empty before the first evening. */
export function playAnEvening(campaign: Campaign): void {
  const { id } = campaign.startSession();
  const [map] = campaign.maps();
  campaign.moveParty({ mapId: map!.id, x: 620, y: 620, minutes: 0 });
  const known = new Set(campaign.rows('knowledge').map(({ entity_id }) => entity_id));
  const met = campaign.cardsByName().find(({ id, type }) => type === 'NPC' && !known.has(id))!;
  campaign.addLog({ kind: 'meeting', text: '', entityId: met.id });
  campaign.addLog({ kind: 'fight', text: 'Ghouls on the stair' });
  campaign.addLog({ kind: 'note', text: 'The lamp went out' });
  campaign.shiftClock(24 * 60);
  campaign.endSession(id);
  campaign.startSession();
  campaign.startCombat(campaign.encounterCards()[0]!.id);
}

/** Shows it afresh, as after a start of the program. */
export async function goTo(page: Page, { at, windows }: Place): Promise<void> {
  const place: object = { mode: 'prep', ...at };
  await page.evaluate(
    async ([place, wins]) => {
      await window.walker.leaveFor(place);
      localStorage.setItem('cv-desk-v1', JSON.stringify({ wins, fit: false }));
    },
    [place, windows] as const,
  );
  await page.reload();
  await page.locator('.frame-col').first().waitFor();
  await page.evaluate(() => window.walker.arrive());
}
