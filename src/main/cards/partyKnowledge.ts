import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { textOf } from '@shared/cards/cards';
import type { LogLineInput } from '@shared/sessions/sessionLog';
import { type KnowledgeField, metWord } from '@shared/store/cardTypes';
import { lastTold } from './partyKnows';

type Card = TableRows['entity'];
type Link = TableRows['relationship'];

export const partyKnowledgeOperations = {
  /** Marks whether the party knows a field of a card; what it newly learns goes into the log. */
  setPartyKnows(this: Campaign, entityId: string, field: KnowledgeField, known: boolean): void {
    const card = this.entityRow(entityId);
    this.log.run(knowledgeLabel(card, field, known), (write) => {
      const before = this.knownOfCards().get(entityId);
      if ((before?.has(field) ?? false) === known) return;
      if (field === 'met' && !known) return this.unmeet(write, entityId);
      writeKnows(this, write, { entityId, field, known });
      const isMeeting = field === 'met' || (field === 'name' && CAN_BE_MET.has(card.type));
      if (!known || !isMeeting || before?.has('met')) return;

      writeKnows(this, write, { entityId, field: 'met', known });
      const isTold = lastTold(this, entityId, this.clockMin()) !== null;
      if (!isTold) this.logTick(write, metTick(entityId), lineOn(card));
    });
  },

  /** The party never met a card after all, wherever that was learnt: by a tick, a sheet, a log or a visit. */
  unmeet(this: Campaign, write: Writer, entityId: string): void {
    writeKnows(this, write, { entityId, field: 'met', known: false });
    this.takeTickBack(write, metTick(entityId));
    if (this.entityRow(entityId).type === 'CLUE') untickLines(this, write, 'entity_id', entityId);
    const [row] = this.rows('knowledge', "entity_id = ? AND field = 'met'", entityId);
    const unlearnt_at = lastTold(this, entityId, this.clockMin());
    write.update('knowledge', row!.id, { unlearnt_at });
  },

  setStringKnown(this: Campaign, relationshipId: string, known: boolean): void {
    const link = this.relationshipRow(relationshipId);
    const label = known ? 'Party learns of the link' : 'Party no longer knows the link';
    this.log.run(`${label} ${this.linkName(link)}`, (write) => {
      if (this.knownLinks().has(relationshipId) === known) return;
      writeKnown(this, write, relationshipId, known ? this.clockMin() : null);
      const tick = link.secret_id ? secretTick(link.secret_id) : `link:${link.id}`;
      const text = learntText(secretText(this, link) || this.linkSentence(link));
      if (known) this.logTick(write, tick, { kind: 'secret', text, entityId: link.source_id });
      else if (!linksLike(this, link).some(({ id }) => this.knownLinks().has(id))) {
        this.takeTickBack(write, tick);
        if (link.secret_id) untickLines(this, write, 'secret_id', link.secret_id);
      }
    });
  },
};

/** What is ticked, on a card as on a prep sheet: the line in the log is known by it. */
export const metTick = (entityId: string): string => `met:${entityId}`;
export const secretTick = (secretId: string): string => `secret:${secretId}`;

/** The same is no longer ticked on any prep sheet. */
export function untickLines(
  campaign: Campaign,
  write: Writer,
  of: 'entity_id' | 'secret_id',
  id: string,
): void {
  const isTicked = `kind = 'discovery' AND done AND ${of} = ?`;
  for (const line of campaign.rows('prep_item', isTicked, id)) {
    write.update('prep_item', line.id, { done: false, done_at_min: null });
  }
}

/** What the session log says of something learnt. */
export const learntText = (what: string): string => `Party learned: ${what}`;

const CAN_BE_MET: ReadonlySet<string> = new Set(['NPC', 'MONSTER', 'FACTION', 'PC']);

function knowledgeLabel({ name, type }: Card, field: KnowledgeField, known: boolean): string {
  if (field === 'met') {
    return `${known ? 'Marked' : 'Unmarked'} ${name} ${metWord(type).toLowerCase()}`;
  }
  return `Party ${known ? 'learns' : 'no longer knows'} ${name}: ${field}`;
}

function secretText(campaign: Campaign, link: Link): string {
  return (link.secret_id && campaign.row('secret', link.secret_id)?.text.trim()) || '';
}

/** The links that belong to the same secret, with this one. */
const linksLike = (campaign: Campaign, { id, secret_id }: Link): Link[] =>
  campaign.rows('relationship', "id = ? OR (secret_id = ? AND status = 'active')", id, secret_id);

/** What the log says when somebody is met, a place visited or a clue found. */
function lineOn({ id: entityId, type, name }: Card): LogLineInput {
  if (type === 'CLUE') return { kind: 'secret', text: learntText(name), entityId };
  const word = metWord(type);
  const kind = word === 'Visited' ? 'travel' : 'meeting';
  return { kind, text: `Party ${word.toLowerCase()} ${name}`, entityId };
}

interface Knows {
  entityId: string;
  field: KnowledgeField;
  known: boolean;
}

/** From now on the party knows this of a card, or doesn't. Of a place it knows the one that it is now. */
export function writeKnows(
  campaign: Campaign,
  write: Writer,
  { entityId, field, known }: Knows,
): void {
  const [row] = campaign.rows('knowledge', 'entity_id = ? AND field = ?', entityId, field);
  const status = known ? 'active' : 'defunct';
  const isSame = row?.status === status;
  if (isSame && !known) return;
  const now = campaign.clockMin();
  const known_from_min = isSame ? Math.min(row.known_from_min, now) : now;
  const place =
    known && field === 'location'
      ? textOf(campaign.entityRow(entityId).attributes, 'location').trim()
      : null;
  if (row) write.update('knowledge', row.id, { status, known_from_min, place });
  else {
    write.insert('knowledge', {
      id: randomUUID(),
      entity_id: entityId,
      field,
      known_from_min,
      status,
      place,
    });
  }
}

/** Since when the party knows a link; null: it doesn't. */
export function writeKnown(
  campaign: Campaign,
  write: Writer,
  linkId: string,
  sinceMin: number | null,
): void {
  const [row] = campaign.rows('relationship_known', 'relationship_id = ?', linkId);
  if (sinceMin === null) {
    if (row) write.update('relationship_known', row.id, { status: 'defunct' });
    return;
  }
  const known = { status: 'active', known_from_min: sinceMin } as const;
  if (row) write.update('relationship_known', row.id, known);
  else {
    write.insert('relationship_known', { id: randomUUID(), relationship_id: linkId, ...known });
  }
}
