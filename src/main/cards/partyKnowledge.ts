import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { linkWords } from '@shared/board/links';
import { type KnowledgeField, metWord } from '@shared/store/cardTypes';

type Card = TableRows['entity'];
type Link = TableRows['relationship'];

export const partyKnowledgeOperations = {
  /** Marks whether the party knows a field of a card; what it newly learns goes into the log. */
  setPartyKnows(this: Campaign, entityId: string, field: KnowledgeField, known: boolean): void {
    const card = this.entityRow(entityId);
    this.log.run(knowledgeLabel(card, field, known), (write) => {
      const rows = this.rows('knowledge', 'entity_id = ?', entityId);
      const row = rows.find((other) => other.field === field);
      const isNews = known && row?.status !== 'active';
      if (row) {
        const known_from_min = isNews ? this.clockMin() : undefined;
        write.update('knowledge', row.id, { status: known ? 'active' : 'defunct', known_from_min });
      } else if (known) {
        const id = randomUUID();
        const known_from_min = this.clockMin();
        write.insert('knowledge', { id, entity_id: entityId, field, known_from_min });
      }
      if (!isNews) return;

      const hasMet = rows.some((other) => other.field === 'met' && other.status === 'active');
      const isFirstMeeting = field === 'name' && CAN_BE_MET.has(card.type) && !hasMet;
      if (field !== 'met' && !isFirstMeeting) return;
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
      const row = knownRow(this, relationshipId);
      const isNews = known && row?.status !== 'active';
      if (isNews) writeKnown(this, write, relationshipId, this.clockMin());
      else if (row && !known) write.update('relationship_known', row.id, { status: 'defunct' });
      if (!isNews) return;

      const text = `Party learned: ${secretText(this, link) || linkSentence(this, link)}`;
      if (isInLog(this, text)) return;
      this.logLine(write, { kind: 'secret', text, entityId: link.source_id });
    });
  },
};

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

/** "Mira member of The Drowned Guard" */
function linkSentence(campaign: Campaign, link: Link): string {
  return `${campaign.nameOf(link.source_id)} ${linkWords(link.type)} ${campaign.nameOf(link.target_id)}`;
}

/** A secret with several links is learnt once an evening. */
function isInLog(campaign: Campaign, text: string): boolean {
  const session = campaign.recording();
  if (!session) return false;
  const isSame = "session_id = ? AND kind = 'secret' AND text = ? AND status = 'active' LIMIT 1";
  return campaign.rows('log_entry', isSame, session.id, text).length > 0;
}

function knownRow(campaign: Campaign, linkId: string): TableRows['relationship_known'] | undefined {
  return campaign.rows('relationship_known', 'relationship_id = ?', linkId)[0];
}

/** Since which minute the party knows a link, by link id. */
export function knownLinks(campaign: Campaign): Map<string, number> {
  const rows = campaign.rows('relationship_known', "status = 'active'");
  return new Map(rows.map((row) => [row.relationship_id, row.known_from_min]));
}

export function writeKnown(
  campaign: Campaign,
  write: Writer,
  linkId: string,
  known_from_min: number,
): void {
  const row = knownRow(campaign, linkId);
  if (row) write.update('relationship_known', row.id, { status: 'active', known_from_min });
  else {
    write.insert('relationship_known', {
      id: randomUUID(),
      relationship_id: linkId,
      known_from_min,
    });
  }
}
