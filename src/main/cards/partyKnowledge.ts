import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { textOf } from '@shared/cards/cards';
import { type KnowledgeField, metWord } from '@shared/store/cardTypes';

type Card = TableRows['entity'];
type Link = TableRows['relationship'];

export const partyKnowledgeOperations = {
  /** Marks whether the party knows a field of a card; what it newly learns goes into the log. */
  setPartyKnows(this: Campaign, entityId: string, field: KnowledgeField, known: boolean): void {
    const card = this.entityRow(entityId);
    this.log.run(knowledgeLabel(card, field, known), (write) => {
      const before = this.knownOfCards().get(entityId);
      if ((before?.has(field) ?? false) === known) return;
      writeKnows(this, write, { entityId, field, known });
      if (!known && field === 'met') putMeetingsAway(this, write, entityId);
      const isMeeting = field === 'met' || (field === 'name' && CAN_BE_MET.has(card.type));
      if (!known || !isMeeting || before?.has('met')) return;

      writeKnows(this, write, { entityId, field: 'met', known });
      const word = metWord(card.type);
      this.logLine(write, {
        kind: word === 'Visited' ? 'travel' : 'meeting',
        text: `Party ${word.toLowerCase()} ${card.name}`,
        entityId,
      });
    });
  },

  setStringKnown(this: Campaign, relationshipId: string, known: boolean): void {
    const link = this.relationshipRow(relationshipId);
    const label = known ? 'Party learns of the link' : 'Party no longer knows the link';
    this.log.run(`${label} ${this.linkName(link)}`, (write) => {
      if (this.knownLinks().has(relationshipId) === known) return;
      writeKnown(this, write, relationshipId, known ? this.clockMin() : null);
      const text = learntText(secretText(this, link) || this.linkSentence(link));
      if (known) this.logSecret(write, text, link.source_id);
      else if (!linksLike(this, link).some(({ id }) => this.knownLinks().has(id))) {
        this.forgetSecret(write, text, link.secret_id);
      }
    });
  },

  /** The log tells once an evening that the party learnt something, however many links and lines it has. */
  logSecret(this: Campaign, write: Writer, text: string, entityId: string | null): void {
    if (secretLines(this, text).length === 0) {
      this.logLine(write, { kind: 'secret', text, entityId });
    }
  },

  /** They don't know it after all: no sheet and no line of the open log says so any more. */
  forgetSecret(this: Campaign, write: Writer, text: string, secretId: string | null): void {
    for (const { id } of secretLines(this, text)) {
      write.update('log_entry', id, { status: 'defunct' });
    }
    if (!secretId) return;
    for (const { id } of this.rows('prep_item', 'secret_id = ? AND done', secretId)) {
      write.update('prep_item', id, { done: false, done_at_min: null });
    }
  },
};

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

function secretLines(campaign: Campaign, text: string): TableRows['log_entry'][] {
  const session = campaign.recording();
  if (!session) return [];
  const isSame = "session_id = ? AND kind = 'secret' AND text = ? AND status = 'active'";
  return campaign.rows('log_entry', isSame, session.id, text);
}

/** The links that belong to the same secret, with this one. */
const linksLike = (campaign: Campaign, { id, secret_id }: Link): Link[] =>
  campaign.rows('relationship', "id = ? OR (secret_id = ? AND status = 'active')", id, secret_id);

/** Whoever was never met is in no log as met. */
function putMeetingsAway(campaign: Campaign, write: Writer, entityId: string): void {
  const isMeeting = "kind = 'meeting' AND entity_id = ? AND status = 'active'";
  for (const { id } of campaign.rows('log_entry', isMeeting, entityId)) {
    write.update('log_entry', id, { status: 'defunct' });
  }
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
