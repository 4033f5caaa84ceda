import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { byName } from '@shared/basics/byName';
import { textOf } from '@shared/cards/cards';
import { DEFAULT_LINK_RULES, type LinkRules } from '@shared/notes/linkRules';
import {
  type CardBrief,
  OffWord,
  OwnLink,
  type PlaceOption,
  type WordLinksView,
} from '@shared/sessions/wordLinks';
import { isEncounterCard } from '@shared/store/cardTypes';
import { z } from 'zod';

const CARD_BRIEFS = Symbol('card briefs');
const WORD_LINKS = Symbol('wordLinks');

type Card = TableRows['entity'];

export const wordLinkOperations = {
  /** Every card in play, by name, with what pick lists and linked words show of it. */
  cardBriefs(this: Campaign): readonly CardBrief[] {
    return this.madeOfEach(CARD_BRIEFS, this.cardsByName(), toBrief);
  },

  /** The words that link to cards in the texts of every screen. */
  wordLinks(this: Campaign): WordLinksView {
    return this.whileUnchanged(WORD_LINKS, () => ({
      cards: this.cardBriefs(),
      ...StoredLinks.parse(this.setting('word_links')),
      rules: StoredRules.parse(this.setting('link_rules')),
    }));
  },

  setWordLinks(this: Campaign, own: OwnLink[], off: string[]): void {
    this.setSetting('word_links', { own, off }, 'Changed the linked words');
  },

  /** The places that a card can be at, by name. */
  placeOptions(this: Campaign): PlaceOption[] {
    return this.db
      .prepare<[], Omit<PlaceOption, 'fromMap'> & { on_map: 0 | 1 }>(
        `SELECT id, name, type, EXISTS (
           SELECT 1 FROM region_shape WHERE location_id = entity.id AND status = 'active'
         ) AS on_map
         FROM entity WHERE type IN ('LOCATION', 'BUILDING') AND status != 'defunct'`,
      )
      .all()
      .map(({ on_map, ...place }) => ({ ...place, fromMap: on_map === 1 }))
      .sort(byName);
  },
};

function toBrief(card: Card): CardBrief {
  const { id, type, name, status, created_at: created, attributes } = card;
  const { link_name: linkName } = attributes;
  const text = (key: string) => textOf(attributes, key);
  return {
    id,
    type,
    name,
    status,
    summary: text('summary'),
    picture: text('picture'),
    location: text('location'),
    notes: text('notes'),
    flaws: text('flaws'),
    created,
    encounter: isEncounterCard(card) || undefined,
    colour: text('colour') || undefined,
    linkName: typeof linkName === 'boolean' ? linkName : undefined,
  };
}

/** What of a setting does not read gives way to its default, and the rest still counts. */
const StoredLinks = z
  .object({ own: z.array(OwnLink).catch([]), off: z.array(OffWord).catch([]) })
  .catch({ own: [], off: [] });

const { never, minLength, capitalOnly } = DEFAULT_LINK_RULES;
const StoredRules: z.ZodType<LinkRules> = z
  .object({
    never: z.array(z.string()).readonly().catch(never),
    minLength: z.number().catch(minLength),
    capitalOnly: z.boolean().catch(capitalOnly),
  })
  .catch(DEFAULT_LINK_RULES);
