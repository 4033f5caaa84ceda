import type { Campaign } from '@main/campaign';
import { byName } from '@shared/board/byName';
import type { CardRef } from '@shared/board/cards';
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

export const wordLinkOperations = {
  /** Every card in play, by name, with what pick lists and linked words show of it. */
  cardBriefs(this: Campaign): CardBrief[] {
    // Every refresh asks for all cards. Their attributes hold whole stat blocks, so the database
    // picks out the few that are wanted.
    return this.db
      .prepare<[], BriefRow>(
        `SELECT id, type, name, status, created_at,
           json_extract(attributes, '$.summary', '$.picture', '$.location', '$.notes', '$.flaws',
             '$.colour', '$.link_name', '$.encounter') AS said
         FROM entity WHERE status != 'defunct'`,
      )
      .all()
      .map(briefOf)
      .sort(byName);
  },

  /** The words that link to cards in the texts of every screen. */
  wordLinks(this: Campaign): WordLinksView {
    return this.whileUnchanged('wordLinks', () => ({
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

type BriefRow = CardRef & { created_at: string; said: string };

// Written out field by field: spreading each row would take forty times as long.
function briefOf(row: BriefRow): CardBrief {
  const [summary, picture, location, notes, flaws, colour, linkName, encounter] = JSON.parse(
    row.said,
  );
  return {
    id: row.id,
    type: row.type,
    name: row.name,
    status: row.status,
    summary: textOf(summary),
    picture: textOf(picture),
    location: textOf(location),
    notes: textOf(notes),
    flaws: textOf(flaws),
    created: row.created_at,
    encounter: isEncounterCard({ type: row.type, attributes: { encounter } }) || undefined,
    colour: textOf(colour) || undefined,
    linkName: typeof linkName === 'boolean' ? linkName : undefined,
  };
}

function textOf(value: unknown): string {
  return typeof value === 'string' ? value : '';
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
