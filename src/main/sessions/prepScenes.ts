import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { NewCard } from '@main/cards/cards';
import { compareNames } from '@shared/basics/byName';
import { counted } from '@shared/basics/counted';
import type { SceneListEntry } from '@shared/sessions/prep';
import { isPlanned } from '@shared/sessions/prepTimes';
import type { EntityType } from '@shared/store/cardTypes';
import { UNPLAYED } from './prepSheets';
import { encounterCardOf, playedIn } from './prepViews';
import { sceneCast } from './sceneCast';

const SCENES = Symbol('scenes');

/** What reaches beyond the lines of one sheet. */
export const prepSceneOperations = {
  /** The scenes of all sheets, by sheet and name. */
  allScenes(this: Campaign): SceneListEntry[] {
    const tables = ['prep_item', 'session_prep', 'entity', 'relationship', 'session'] as const;
    return this.whileSame(tables, SCENES, () => listScenes(this));
  },

  moveScene(this: Campaign, id: string, prepId: string): void {
    const scene = this.prepItemRow(id);
    const to = this.prepRow(prepId);
    const from = this.prepRow(scene.prep_id);
    const label = `Moved ${this.sceneName(scene)} from Session Prep ${from.number} to Session Prep ${to.number}`;
    this.log.run(label, (write) => {
      const sort = this.nextPrepSort(prepId, 'scene');
      write.update('prep_item', id, { prep_id: prepId, sort, archived: false });
    });
  },

  /** Plans a scene once more; answers the copy's id. */
  copyScene(this: Campaign, id: string, prepId: string): string {
    const scene = this.prepItemRow(id);
    const { number } = this.prepRow(prepId);
    const copyId = randomUUID();
    this.log.run(`Used ${this.sceneName(scene)} again in Session Prep ${number}`, (write) => {
      const sort = this.nextPrepSort(prepId, 'scene');
      const place = { id: copyId, prep_id: prepId, sort, status: 'active' } as const;
      write.insert('prep_item', { ...scene, ...UNPLAYED, ...place });
    });
    return copyId;
  },

  archiveScene(this: Campaign, id: string, archived: boolean): void {
    const name = this.sceneName(this.prepItemRow(id));
    this.log.run(`${archived ? 'Archived' : 'Brought back'} ${name}`, (write) => {
      write.update('prep_item', id, { archived });
    });
  },

  /** What the last sheet left open comes to this one; answers how many threads. */
  bringThreads(this: Campaign, prepId: string): number {
    const { number } = this.prepRow(prepId);
    const isEarlier = "status = 'active' AND number < ? ORDER BY number DESC LIMIT 1";
    const [last] = this.rows('session_prep', isEarlier, number);
    if (!last) throw new Error('No earlier prep sheet to bring threads from');
    const isThread = "prep_id = ? AND kind = 'thread' AND status = 'active' ORDER BY sort";
    const here = this.rows('prep_item', isThread, prepId).map(({ body }) => body.toLowerCase());
    const open = this.rows('prep_item', isThread, last.id).filter(({ done }) => !done);
    const threads = [...last.want_next.split('\n'), ...open.map(({ body }) => body)]
      .map((thread) => thread.trim())
      .filter((thread) => thread && !here.includes(thread.toLowerCase()));
    if (threads.length === 0) return 0;

    const label = `Brought ${counted(threads.length, 'loose thread')} from session ${last.number}`;
    this.log.run(label, (write) => {
      const first = this.nextPrepSort(prepId, 'thread');
      for (const [at, body] of threads.entries()) {
        const id = randomUUID();
        write.insert('prep_item', { id, prep_id: prepId, kind: 'thread', sort: first + at, body });
      }
    });
    return threads.length;
  },

  /** Makes a card of what a line says and ties the line to it; answers the card's id. */
  cardFromPrepLine(this: Campaign, itemId: string, type: EntityType): string {
    const { kind, title, body, role, description } = this.prepItemRow(itemId);
    const make = (label: string, card: Pick<NewCard, 'name' | 'attributes'>) =>
      this.log.run(label, (write) => {
        const boardId = this.globalBoard().id;
        const position = this.freeGlobalSpot();
        const id = this.insertEntity(write, { type, boardId, position, ...card });
        write.update('prep_item', itemId, { entity_id: id });
        return id;
      });

    if (kind === 'npc') {
      const name = title.trim();
      if (!name) throw new Error('Give the NPC a name first');
      const attributes = { summary: description, motivation: role, ...(body && { flaws: body }) };
      return make(`Made an NPC card for ${name}`, { name, attributes });
    }
    const text = (body || title).trim();
    if (!text) throw new Error('Write the line first');
    const name = nameFrom(text);
    return make(`Made a card ${name} from the world bible`, { name, attributes: { bio: text } });
  },

  /** Gives each scene an equal share of the evening, in steps of five minutes. */
  spreadSceneTimes(this: Campaign, prepId: string): void {
    const { number, pacing_minutes: minutes } = this.prepRow(prepId);
    const isScene = "prep_id = ? AND kind = 'scene' AND status = 'active' ORDER BY sort, rowid";
    const scenes = this.rows('prep_item', isScene, prepId).filter(isPlanned);
    if (scenes.length === 0) return;
    const startOf = (at: number) => Math.round((at * minutes) / scenes.length / 5) * 5;
    this.log.run(`Spread the scene times for session ${number}`, (write) => {
      for (const [at, { id }] of scenes.entries()) {
        const times = { target_start: startOf(at), target_end: startOf(at + 1) };
        write.update('prep_item', id, times);
      }
    });
  },
};

/** The words up to the first dash or stop. */
function nameFrom(text: string): string {
  const [start = ''] = text.split(/ [—–-] |[:.;,(]/, 1);
  return start.trim().slice(0, 60).trim() || text.slice(0, 60);
}

function listScenes(campaign: Campaign): SceneListEntry[] {
  const sheets = new Map(
    campaign.rows('session_prep', "status = 'active'").map((sheet) => [sheet.id, sheet]),
  );
  const cards = new Map(campaign.cardsInPlay().map((card) => [card.id, card]));
  const castOf = sceneCast([...cards.values()]);
  return campaign
    .rows('prep_item', "kind = 'scene' AND status = 'active'")
    .filter(({ prep_id }) => sheets.has(prep_id))
    .map((scene) => {
      const sheet = sheets.get(scene.prep_id)!;
      const encounter = encounterCardOf(campaign, scene);
      const place = encounter
        ? campaign.placeOfEncounter(encounter.id)
        : cards.get(scene.location_id ?? '');
      return {
        id: scene.id,
        name: campaign.sceneName(scene),
        body: scene.body,
        prepId: sheet.id,
        prepNumber: sheet.number,
        prepTitle: sheet.title,
        locationId: place?.id ?? null,
        locationName: place?.name ?? null,
        people: castOf(scene),
        encounter: encounter !== null,
        done: scene.done,
        archived: scene.archived,
        played: playedIn(campaign, scene.played_session_id),
      };
    })
    .sort((a, b) => a.prepNumber - b.prepNumber || compareNames(a.name, b.name));
}
