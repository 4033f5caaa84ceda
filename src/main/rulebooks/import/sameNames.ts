import type { Campaign } from '@main/campaign';
import { addToGroup } from '@shared/basics/groupBy';
import {
  entryName,
  type HomebrewPack,
  IMPORT_KINDS,
  type ImportKind,
} from '@shared/rulebooks/homebrewPack';
import type { EntryTicks, SameName } from '@shared/rulebooks/importRequests';
import type { EntityType } from '@shared/store/cardTypes';
import { allSrdItems, allSrdMonsters, srdAttacks, srdRules } from '../srdView';

interface TickedPack {
  pack: HomebrewPack;
  ticks: EntryTicks;
}

/**
 * Those of the ticked entries whose names the rules, a book or the campaign already have, or will have:
 * what is ticked in `before` is imported first.
 */
export function sameNames(
  campaign: Campaign,
  { pack, ticks }: TickedPack,
  before: readonly TickedPack[] = [],
): SameName[] {
  const known: Record<ImportKind, Map<string, string[]>> = {
    monsters: whoHas(allSrdMonsters(), ({ name, book }) => [name, book ?? 'creature in the rules']),
    items: whoHas(allSrdItems(), ({ name, book }) => [name, book ?? 'item in the rules']),
    spells: whoHas(srdAttacks().spells, ({ name, source }) => [
      name,
      source ?? 'spell in the rules',
    ]),
    rules: whoHas(srdRules().entries, ({ title, source }) => [
      title,
      source ?? 'rule in the rules',
    ]),
  };
  for (const one of before) {
    for (const kind of IMPORT_KINDS) {
      for (const index of one.ticks[kind]) {
        const name = nameIn(one.pack, kind, index).toLowerCase();
        addToGroup(known[kind], name, `${one.pack.name} (imported with it)`);
      }
    }
  }
  const cards = campaign.cardsInPlay();
  const cardsOf = (wanted: EntityType) =>
    new Map(
      cards
        .filter(({ type }) => type === wanted)
        .toReversed() // the first of a name counts
        .map((card) => [card.name.toLowerCase(), card]),
    );
  const mine = { monsters: cardsOf('MONSTER'), items: cardsOf('ITEM'), spells: null, rules: null };

  return IMPORT_KINDS.flatMap((kind) =>
    ticks[kind].flatMap((index): SameName[] => {
      const name = nameIn(pack, kind, index);
      const card = mine[kind]?.get(name.toLowerCase());
      const matches = [...new Set(known[kind].get(name.toLowerCase()))];
      if (card) {
        matches.push(`${CARD}${card.status === 'stashed' ? ' (in the Library)' : ''}`);
      }
      return matches.length > 0 ? [{ kind, index, name, matches, cardId: card?.id ?? null }] : [];
    }),
  );
}

const CARD = 'card in this campaign';

/** Whether more than a card of the campaign has the name. */
export const isInLists = ({ matches }: SameName): boolean =>
  matches.some((match) => !match.startsWith(CARD));

function nameIn(pack: HomebrewPack, kind: ImportKind, index: number): string {
  const entry = pack[kind][index];
  return entry ? entryName(entry) : '';
}

function whoHas<Entry>(entries: readonly Entry[], of: (entry: Entry) => [string, string]) {
  const known = new Map<string, string[]>();
  for (const entry of entries) {
    const [name, owner] = of(entry);
    addToGroup(known, name.toLowerCase(), owner);
  }
  return known;
}
