import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { tiesOf } from '@main/cards/cardViews';
import type { ActMark, NumberedAct } from '@shared/board/storylines';

const NUMBERED_ACTS = Symbol('numbered acts');
const ACTS_OF_CARDS = Symbol('acts of cards');

export const storyMarkOperations = {
  /** The acts that lie ahead or behind, by planned start, numbered within their storylines. */
  numberedActs(this: Campaign): NumberedAct[] {
    return this.whileSame(['act', 'storyline'], NUMBERED_ACTS, () => numberActs(this));
  },

  allActMarks(this: Campaign): Map<string, ActMark[]> {
    const tables = ['act_entity', 'act', 'storyline'] as const;
    return this.whileSame(tables, ACTS_OF_CARDS, () => this.actMarks());
  },

  /**
   * The acts that these cards are part of, or all cards, by card id. Cards that are in none are left
   * out.
   */
  actMarks(this: Campaign, entityIds?: readonly string[]): Map<string, ActMark[]> {
    const ofCard = new Map<string, ActMark[]>();
    const marks = tiesOf(this, 'act_entity', entityIds);
    if (marks.length === 0) return ofCard;

    const acts = new Map(this.numberedActs().map((act) => [act.id, act]));
    for (const [entityId, actId] of marks) {
      const act = acts.get(actId);
      if (!act) continue;
      const { storylineId, number, title } = act;
      const list = ofCard.get(entityId) ?? [];
      list.push({ actId, storylineId, number, title });
      ofCard.set(entityId, list);
    }
    for (const list of ofCard.values()) list.sort(byStorylineThenNumber);
    return ofCard;
  },

  /** A card that joins an act joins the act's storyline too, and stays there. */
  setActMark(this: Campaign, entityId: string, actId: string, on: boolean): void {
    const card = this.entityRow(entityId);
    const act = this.actRow(actId);
    const label = on
      ? `Put ${card.name} in act ${act.title}`
      : `Took ${card.name} out of act ${act.title}`;
    this.log.run(label, (write) => {
      const [mark] = this.rows('act_entity', 'entity_id = ? AND act_id = ?', entityId, actId);
      if (mark) write.update('act_entity', mark.id, { status: on ? 'active' : 'defunct' });
      else if (on) {
        write.insert('act_entity', { id: randomUUID(), act_id: actId, entity_id: entityId });
      }
      if (!on) return;
      const [item] = this.cardItems(this.globalBoard().id, entityId);
      const position = item ?? this.freeGlobalSpot();
      const { id: boardId } = this.storylineBoard(act.storyline_id);
      this.linkToStoryline(write, entityId, act.storyline_id, boardId, position);
    });
  },
};

function numberActs(campaign: Campaign): NumberedAct[] {
  const acts = campaign.db
    .prepare<[], Omit<NumberedAct, 'number'>>(
      `SELECT act.id, act.storyline_id AS storylineId, act.title
       FROM act JOIN storyline ON storyline.id = act.storyline_id
       WHERE act.status = 'active' AND storyline.removed = 0
       ORDER BY act.start_min, act.rowid`,
    )
    .all();
  const counts = new Map<string, number>();
  return acts.map(({ id, storylineId, title }) => {
    const number = (counts.get(storylineId) ?? 0) + 1;
    counts.set(storylineId, number);
    return { id, storylineId, number, title };
  });
}

function byStorylineThenNumber(a: ActMark, b: ActMark): number {
  if (a.storylineId === b.storylineId) return a.number - b.number;
  return a.storylineId < b.storylineId ? -1 : 1;
}
