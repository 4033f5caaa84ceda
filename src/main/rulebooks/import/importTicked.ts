import type { Campaign } from '@main/campaign';
import type { Core } from '@main/shell/core';
import { entryName, IMPORT_KINDS } from '@shared/rulebooks/homebrewPack';
import type { EntryTicks, Imported, TakenName, Ticked } from '@shared/rulebooks/importRequests';
import { withSource } from '../entries/showRead';
import { importFile } from './importFile';
import { sameNames } from './sameNames';

type Importing = Pick<Core, 'books' | 'bookImport' | 'bookReads'>;

/** Imports what is ticked in these files; where names are taken, the game master is asked first. */
export async function importTicked(
  core: Importing,
  campaign: Campaign,
  files: readonly Ticked[],
): Promise<void> {
  const { bookImport } = core;
  const packs = files.map(({ token, ticks }) => ({ pack: bookImport.get(token).pack, ticks }));
  const taken = files.flatMap(({ token }, at) =>
    sameNames(campaign, packs[at]!, packs.slice(0, at)).map((one) => ({ ...one, token })),
  );
  if (taken.length > 0) bookImport.names = { files, taken };
  else await importFiles(core, campaign, files, [], new Set());
}

/** The same once it is decided which of the taken names get the new version. */
export async function settleNames(
  core: Importing,
  campaign: Campaign,
  places: readonly number[] | null,
): Promise<void> {
  const { names } = core.bookImport;
  core.bookImport.names = null;
  if (!names || !places) return;
  const { files, taken } = names;
  await importFiles(core, campaign, files, taken, new Set(places.map((place) => taken[place]!)));
}

/** One file after the other: what was imported when one fails is, and the others wait on. */
async function importFiles(
  core: Importing,
  campaign: Campaign,
  files: readonly Ticked[],
  taken: readonly TakenName[],
  wanted: ReadonlySet<TakenName>,
): Promise<void> {
  const imported: Imported = { monsters: 0, items: 0, spells: 0, rules: 0, cards: 0 };
  /** Whatever takes the place of one of these is no further one. */
  const brought = new Set<string>();
  for (const { token, ticks } of files) {
    const useNew: EntryTicks = { monsters: [], items: [], spells: [], rules: [] };
    const ofFile = taken.filter((one) => one.token === token);
    for (const one of ofFile) if (wanted.has(one)) useNew[one.kind].push(one.index);
    const pack = await core.bookImport.import(token, (file) =>
      withSource(core, campaign, file.entry, (keepFile) =>
        importFile(core.books, campaign, file, { ticks, useNew, keepFile }),
      ),
    );
    const names = IMPORT_KINDS.flatMap((kind) =>
      pack[kind].map((entry) => ({ kind, name: `${kind} ${entryName(entry).toLowerCase()}` })),
    );
    for (const { kind, name } of names) if (!brought.has(name)) imported[kind]++;
    for (const { name } of names) brought.add(name);
  }
  imported.cards = [...wanted].filter(({ cardId }) => cardId).length;
  core.bookImport.imported = imported;
}
