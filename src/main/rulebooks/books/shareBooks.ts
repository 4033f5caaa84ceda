import { logError } from '@main/basics/errorLog';
import type { Campaign } from '@main/campaign';
import type { Core } from '@main/shell/core';
import type { SourceBook } from './merged';
import type { RuleBook } from './ruleBook';
import { hasAllOf, isEmptyPack } from './sameBook';

const BOOKS_IN_USE = Symbol('books in use');

/** Gives a campaign that has just been opened the books that were imported in others since. */
export function shareBooks({ books }: Pick<Core, 'books'>, campaign: Campaign): void {
  try {
    books.settle(campaign);
    const known = new Set(campaign.homebrewPacks().map(({ id }) => id));
    for (const book of books.all()) {
      const { id, name, file, from, status, hb, prefer } = book;
      if (status !== 'active' || from === campaign.ownId() || known.has(id)) continue;
      // Older versions kept empty books, and some twice. Who undoes an import may tick less the next time.
      const isThere = (one: RuleBook) => known.has(one.id) && hasAllOf(one, book);
      if (isEmptyPack(hb) || books.all().some(isThere)) continue;
      const label = `Added the rule book ${name} (imported in another campaign)`;
      campaign.importHomebrew({ ...hb, name }, { id, file, prefer, label });
      known.add(id);
    }
  } catch (failure) {
    logError('rule books', failure);
  }
}

/** What was changed in the books of a campaign, by hand or by undo, reaches those that others get. */
export function followBooks({ books }: Pick<Core, 'books'>, campaign: Campaign): void {
  try {
    books.follow(campaign);
  } catch (failure) {
    logError('rule books', failure);
  }
}

/** The active books of the open campaign, with what the library holds of them. */
export function booksInUse({ campaign, books }: Pick<Core, 'books' | 'campaign'>) {
  if (!campaign) return NONE;
  const packs = campaign.activePacks();
  const library = books.all();
  return campaign.madeOf(BOOKS_IN_USE, [packs, library], (): readonly SourceBook[] => {
    const whole = new Map(library.map((book) => [book.id, book.hb]));
    return packs.map(({ id, name, spells, rules, prefer }) => {
      const { monsters = [], items = [] } = whole.get(id) ?? {};
      return { id, name, spells, rules, prefer, monsters, items };
    });
  });
}

const NONE: readonly SourceBook[] = [];
