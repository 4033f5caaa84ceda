import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { KnowledgeField } from '@shared/store/cardTypes';

const KNOWN_OF_CARDS = Symbol('known of cards');
const BELIEVED_PLACES = Symbol('believed places');
const KNOWN_LINKS = Symbol('known links');
const KNOWN_SECRETS = Symbol('known secrets');
const LEARNT_OF_CARDS = Symbol('learnt of cards');
const LEARNT_LINKS = Symbol('learnt links');

export type KnownOfCards = ReadonlyMap<string, ReadonlySet<KnowledgeField>>;

interface Fact {
  cardId: string;
  field: KnowledgeField;
  sinceMin: number;
}

interface Learnt {
  facts: readonly Fact[];
  /** When it learnt the last of them. */
  lastMin: number;
}

const isSameFacts = (a: readonly Fact[], b: readonly Fact[]): boolean =>
  a.length === b.length &&
  a.every(({ cardId, field, sinceMin }, at) => {
    const other = b[at]!;
    return cardId === other.cardId && field === other.field && sinceMin === other.sinceMin;
  });

/**
 * What the party knows at the campaign clock: where that was set back, what came later isn't known yet.
 * Every screen asks here, for it can come to know somebody in many ways: by a tick on the card, a meeting
 * in a session log, a clue on a prep sheet, or by going there.
 */
export const partyKnowsOperations = {
  /** What it knows of each card, by card id: "met" stands for whom it met and where it was. */
  knownOfCards(this: Campaign): KnownOfCards {
    const learnt = this.whileSame<Learnt>(FACT_TABLES, LEARNT_OF_CARDS, (last) => {
      const facts = this.db.prepare<[], Fact>(FACTS).all();
      // Few edits teach the party anything.
      if (last && isSameFacts(facts, last.facts)) return last;
      return { facts, lastMin: lastOf(facts.map(({ sinceMin }) => sinceMin)) };
    });
    const byMin = Math.min(this.clockMin(), learnt.lastMin);
    return this.madeOf(KNOWN_OF_CARDS, [learnt, byMin], () => knownBy(learnt.facts, byMin));
  },

  /** Where it believes each of those to be whose place it knows: people move on unseen. */
  believedPlaces(this: Campaign): ReadonlyMap<string, string> {
    return this.whileSame(['knowledge'], BELIEVED_PLACES, () => {
      const rows = this.rows('knowledge', "field = 'location' AND status = 'active'");
      return new Map(rows.map(({ entity_id, place }) => [entity_id, place ?? '']));
    });
  },

  /** Since which minute it knows a link, by link id. */
  knownLinks(this: Campaign): ReadonlyMap<string, number> {
    const learnt = this.linksLearnt();
    const byMin = Math.min(this.clockMin(), lastOf([...learnt.values()]));
    return this.madeOf(
      KNOWN_LINKS,
      [learnt, byMin],
      () => new Map([...learnt].filter(([, sinceMin]) => sinceMin <= byMin)),
    );
  },

  /** The same with what lies ahead of a clock that was set back. */
  linksLearnt(this: Campaign): ReadonlyMap<string, number> {
    return this.whileSame(['relationship_known'], LEARNT_LINKS, () => {
      const rows = this.rows('relationship_known', "status = 'active'");
      return new Map(rows.map((row) => [row.relationship_id, row.known_from_min]));
    });
  },

  /** The secrets whose words it knows: by any of their links. */
  knownSecrets(this: Campaign): ReadonlySet<string> {
    const known = this.knownLinks();
    const links = this.allRows('relationship');
    return this.madeOf(KNOWN_SECRETS, [known, links], () => {
      const isOfSecret = ({ id, status, secret_id }: TableRows['relationship']) =>
        status === 'active' && secret_id !== null && known.has(id);
      return new Set(links.filter(isOfSecret).map(({ secret_id }) => secret_id!));
    });
  },
};

/** A few thousand minutes are too many for `Math.max`. */
const lastOf = (minutes: readonly number[]): number =>
  minutes.reduce((last, minute) => Math.max(last, minute), 0);

/**
 * Whom the party met by a session log, and where it was: who left a town was in the land around it, too.
 * `toldAt` is the real time at which that was recorded.
 */
const MET = `
  been AS (
    SELECT location_id AS place, at_min, created_at FROM party_position
    WHERE status = 'active' AND arrived AND location_id IS NOT NULL
  ), met AS (
    SELECT place AS cardId, at_min AS sinceMin, created_at AS toldAt FROM been
    UNION ALL
    SELECT parent_id, at_min, been.created_at
    FROM been JOIN entity ON entity.id = place WHERE parent_id IS NOT NULL
    UNION ALL
    SELECT line.entity_id, line.at_min, line.created_at
    FROM log_entry AS line JOIN session ON session.id = line.session_id
    WHERE line.kind = 'meeting' AND line.status = 'active' AND line.entity_id IS NOT NULL
      AND session.status = 'active'
  )`;

/** When it was last recorded, up to a minute, that the party met a card. */
export const lastTold = ({ db }: Campaign, cardId: string, byMin: number): string | null =>
  db
    .prepare<[string, number], string | null>(
      `WITH ${MET} SELECT max(toldAt) FROM met WHERE cardId = ? AND sinceMin <= ?`,
    )
    .pluck()
    .get(cardId, byMin)!;

/** Whoever was unticked is met only by what was recorded since. */
const FACTS = `
  WITH ${MET}
  SELECT entity_id AS cardId, field, known_from_min AS sinceMin
  FROM knowledge WHERE status = 'active'
  UNION ALL
  SELECT line.entity_id, 'met', coalesce(line.done_at_min, 0)
  FROM prep_item AS line JOIN entity ON entity.id = line.entity_id
  WHERE line.kind = 'discovery' AND line.done AND line.status = 'active' AND entity.type = 'CLUE'
  UNION ALL
  SELECT cardId, 'met', sinceMin FROM met
  WHERE NOT EXISTS (
    SELECT 1 FROM knowledge
    WHERE entity_id = met.cardId AND field = 'met' AND status = 'defunct' AND unlearnt_at >= toldAt
  )`;

const FACT_TABLES = [
  'knowledge',
  'log_entry',
  'session',
  'prep_item',
  'party_position',
  'entity',
] as const;

function knownBy(facts: readonly Fact[], byMin: number): KnownOfCards {
  const known = new Map<string, Set<KnowledgeField>>();
  for (const { cardId, field, sinceMin } of facts) {
    if (sinceMin <= byMin) known.set(cardId, (known.get(cardId) ?? new Set()).add(field));
  }
  return known;
}
