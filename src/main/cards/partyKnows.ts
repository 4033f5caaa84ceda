import type { Campaign } from '@main/campaign';
import type { KnowledgeField } from '@shared/store/cardTypes';

const KNOWN_OF_CARDS = Symbol('known of cards');
const KNOWN_LINKS = Symbol('known links');
const KNOWN_SECRETS = Symbol('known secrets');
const WHAT_THE_PARTY_KNOWS = Symbol('what the party knows');

export type KnownOfCards = ReadonlyMap<string, ReadonlySet<KnowledgeField>>;

interface Fact {
  cardId: string;
  field: KnowledgeField;
  sinceMin: number;
}

/**
 * What the party knows. Every screen asks here, for it can come to know somebody in many ways: by a tick
 * on the card, a meeting in a session log, a clue on a prep sheet, or by going there.
 */
export const partyKnowsOperations = {
  /**
   * What it knows of each card, by card id: "met" stands for whom it met and where it was. With a minute,
   * what it learnt only later isn't known yet.
   */
  knownOfCards(this: Campaign, byMin?: number): KnownOfCards {
    if (byMin !== undefined) return knownBy(factsOf(this), byMin);
    return this.whileSame(FACT_TABLES, KNOWN_OF_CARDS, () => knownBy(factsOf(this)));
  },

  /** Since which minute it knows a link, by link id. */
  knownLinks(this: Campaign): ReadonlyMap<string, number> {
    return this.whileSame(['relationship_known'], KNOWN_LINKS, () => {
      const rows = this.rows('relationship_known', "status = 'active'");
      return new Map(rows.map((row) => [row.relationship_id, row.known_from_min]));
    });
  },

  /** The secrets whose words it knows: by any of their links. */
  knownSecrets(this: Campaign): ReadonlySet<string> {
    const known = this.knownLinks();
    return this.whileSame(['relationship', 'relationship_known'], KNOWN_SECRETS, () => {
      const links = this.rows('relationship', "status = 'active' AND secret_id IS NOT NULL");
      return new Set(links.flatMap(({ id, secret_id }) => (known.has(id) ? secret_id! : [])));
    });
  },
};

/** Who left a town was in the land around it, too. A place unticked since is one they never saw. */
const FACTS = `
  WITH been AS (
    SELECT location_id AS place, at_min FROM party_position
    WHERE status = 'active' AND arrived AND location_id IS NOT NULL
  ), visited AS (
    SELECT place, at_min FROM been
    UNION ALL
    SELECT parent_id, at_min FROM been JOIN entity ON entity.id = place WHERE parent_id IS NOT NULL
  )
  SELECT entity_id AS cardId, field, known_from_min AS sinceMin
  FROM knowledge WHERE status = 'active'
  UNION ALL
  SELECT line.entity_id, 'met', line.at_min
  FROM log_entry AS line JOIN session ON session.id = line.session_id
  WHERE line.kind = 'meeting' AND line.status = 'active' AND line.entity_id IS NOT NULL
    AND session.status = 'active'
  UNION ALL
  SELECT line.entity_id, 'met', coalesce(line.done_at_min, 0)
  FROM prep_item AS line JOIN entity ON entity.id = line.entity_id
  WHERE line.kind = 'discovery' AND line.done AND line.status = 'active' AND entity.type = 'CLUE'
  UNION ALL
  SELECT place, 'met', at_min FROM visited
  WHERE NOT EXISTS (
    SELECT 1 FROM knowledge
    WHERE entity_id = place AND field = 'met' AND status = 'defunct' AND known_from_min >= at_min
  )`;

const FACT_TABLES = [
  'knowledge',
  'log_entry',
  'session',
  'prep_item',
  'party_position',
  'entity',
] as const;

const factsOf = (campaign: Campaign): readonly Fact[] =>
  campaign.whileSame(FACT_TABLES, WHAT_THE_PARTY_KNOWS, () =>
    campaign.db.prepare<[], Fact>(FACTS).all(),
  );

function knownBy(facts: readonly Fact[], minute = Number.POSITIVE_INFINITY): KnownOfCards {
  const known = new Map<string, Set<KnowledgeField>>();
  for (const { cardId, field, sinceMin } of facts) {
    if (sinceMin <= minute) known.set(cardId, (known.get(cardId) ?? new Set()).add(field));
  }
  return known;
}
