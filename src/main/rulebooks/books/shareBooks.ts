import { logError } from '@main/basics/errorLog';
import type { Campaign } from '@main/campaign';
import type { Core } from '@main/shell/core';
import type { SourceBook } from './merged';

const BOOKS_IN_USE = Symbol('books in use');

/** Gives a campaign that has just been opened the books that were imported in others since. */
export function shareBooks({ books }: Pick<Core, 'books'>, campaign: Campaign): void {
  try {
    books.settle(campaign.folder, campaign.homebrewPacks());
    const known = new Set(campaign.homebrewPacks().map(({ id }) => id));
    for (const { id, name, file, from, status, hb, prefer } of books.all()) {
      if (status !== 'active' || from === campaign.folder || known.has(id)) continue;
      const label = `Added the rule book ${name} (imported in another campaign)`;
      campaign.importHomebrew({ ...hb, name }, { id, file, prefer, label });
    }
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
