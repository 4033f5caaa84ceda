import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { writeKnown } from '@main/cards/partyKnowledge';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { groupBy } from '@shared/basics/groupBy';
import type { Winner } from '@shared/board/links';
import { firstOnEach } from './boardItems';

type Link = TableRows['relationship'];

/** Whether boards share the places of their cards, and their links, or keep their own. */
export const boardsTogetherOperations = {
  setLinkPositions(this: Campaign, on: boolean, winner: Winner = 'global'): void {
    const label = on
      ? `Linked card positions across boards (${winner} layout kept)`
      : 'Unlinked card positions';
    this.log.run(label, (write) => {
      this.setSetting('link_positions', on, label);
      if (on) lineUp(this, write, winner);
    });
  },

  setSharedStrings(this: Campaign, on: boolean, winner: Winner = 'global'): void {
    const label = on
      ? `Links shared by every board again (${winner} links kept)`
      : 'Links kept per board';
    this.log.run(label, (write) => {
      this.setSetting('shared_strings', on, label);
      if (on) shareLinks(this, write, winner);
      else splitLinks(this, write);
    });
  },
};

/** Every card takes, on every board, the place and size it has on the winning one. */
function lineUp(campaign: Campaign, write: Writer, winner: Winner): void {
  const globalId = campaign.globalBoard().id;
  const isCard = "kind = 'card' AND status = 'active' ORDER BY rowid";
  const ofCard = groupBy(campaign.rows('board_item', isCard), (item) => item.entity_id);
  for (const all of ofCard.values()) {
    const items = firstOnEach(all);
    const source = items.find((item) => (item.board_id === globalId) === (winner === 'global'));
    if (!source) continue;
    const { x, y, w, h } = source;
    for (const item of items) write.update('board_item', item.id, { x, y, w, h });
  }
}

/** Which boards show both cards of a link. */
function boardsShowing(campaign: Campaign): (link: Link) => string[] {
  const boardsOf = new Map<string | null, Set<string>>();
  for (const item of campaign.rows('board_item', "kind = 'card' AND status = 'active'")) {
    const boards = boardsOf.get(item.entity_id) ?? new Set();
    boardsOf.set(item.entity_id, boards.add(item.board_id));
  }
  return ({ source_id, target_id }) => {
    const boards = boardsOf.get(target_id);
    return [...(boardsOf.get(source_id) ?? [])].filter((boardId) => boards?.has(boardId));
  };
}

/**
 * Every board gets its own copy of the links between its cards. A link whose cards share no board
 * is drawn nowhere, so it stays as it is: card sheets go on showing it.
 */
function splitLinks(campaign: Campaign, write: Writer): void {
  const boardsOf = boardsShowing(campaign);
  const knownFrom = campaign.linksLearnt();
  for (const link of campaign.rows('relationship', "status = 'active' AND board_id IS NULL")) {
    const [first, ...others] = boardsOf(link);
    if (first) write.update('relationship', link.id, { board_id: first });
    for (const board_id of others) {
      const id = randomUUID();
      write.insert('relationship', { ...link, id, board_id });
      const minute = knownFrom.get(link.id);
      if (minute !== undefined) writeKnown(campaign, write, id, minute);
    }
  }
}

/**
 * Of equal links the oldest is kept, for every board; the party knows it when it knew any of them. The
 * winner's boards decide on the links they can show: what they don't have goes to History.
 */
function shareLinks(campaign: Campaign, write: Writer, winner: Winner): void {
  const globalId = campaign.globalBoard().id;
  const boardsOf = boardsShowing(campaign);
  const knownFrom = campaign.linksLearnt();
  const isWinner = (boardId: string | null) => (boardId === globalId) === (winner === 'global');
  const wins = (link: Link) => isWinner(link.board_id) || !boardsOf(link).some(isWinner);

  const links = campaign.rows('relationship', "status = 'active' ORDER BY rowid");
  for (const equal of groupBy(links, sameness).values()) {
    const isKept = equal.some((link) => !link.board_id || wins(link));
    if (!isKept) {
      for (const { id } of equal) write.update('relationship', id, { status: 'defunct' });
      continue;
    }
    const [kept, ...copies] = equal as [Link, ...Link[]];
    write.update('relationship', kept.id, { board_id: null });
    for (const { id } of copies) write.remove('relationship', id);
    const minutes = equal.flatMap(({ id }) => knownFrom.get(id) ?? []);
    if (minutes.length > 0) writeKnown(campaign, write, kept.id, Math.min(...minutes));
  }
}

/** Links with the same text here say the same thing. */
function sameness({ source_id, target_id, type, is_secret, secret_id, description }: Link): string {
  return JSON.stringify([source_id, target_id, type, is_secret, secret_id, description]);
}
