import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { type HomebrewPack, IMPORT_KINDS } from '@shared/rulebooks/homebrewPack';
import type { EntryTicks, SameName } from '@shared/rulebooks/importRequests';
import type { Overwrite } from '../books/packs';
import type { RuleBookLibrary } from '../books/ruleBookLibrary';
import { isEmptyPack } from '../books/sameBook';
import { isInLists, sameNames } from './sameNames';

interface Wanted {
  ticks: EntryTicks;
  /** Which of the taken names get the new version. */
  useNew: EntryTicks;
  /** Keeps the file itself, too. */
  keepFile?: () => void;
}

/**
 * Makes a rule book of the ticked entries, for this campaign and all others. Where a name is taken, the
 * entry is left out, unless it is wanted in place of what is there. Answers what is in it.
 */
export async function importFile(
  books: RuleBookLibrary,
  campaign: Campaign,
  { pack, entry }: { pack: HomebrewPack; entry: { file: string } },
  { ticks, useNew, keepFile }: Wanted,
): Promise<HomebrewPack> {
  const taken = sameNames(campaign, { pack, ticks });
  const news = new Set(IMPORT_KINDS.flatMap((kind) => useNew[kind].map((at) => `${kind} ${at}`)));
  const wanted = taken.filter(({ kind, index }) => news.has(`${kind} ${index}`));
  const hb = withOwnIds(onlyTicked(pack, ticks, taken, new Set(wanted)));
  const prefer = [...new Set(wanted.filter(isInLists).map(({ name }) => name))];
  const overwrite = wanted.flatMap(({ kind, index, cardId }): Overwrite[] => {
    if (!cardId) return [];
    return kind === 'monsters'
      ? [{ entityId: cardId, monster: pack.monsters[index]! }]
      : [{ entityId: cardId, item: pack.items[index]! }];
  });
  if (isEmptyPack(hb)) return hb; // nothing of it is wanted
  const { file } = entry;
  const id = books.sameAs({ file, hb })?.id ?? randomUUID();
  const book = { id, name: pack.name, file, from: campaign.ownId(), hb, prefer } as const;
  await books.add({ ...book, status: 'active' }, () =>
    campaign.importHomebrew(hb, { id, file, prefer, overwrite, also: keepFile }),
  );
  return hb;
}

function onlyTicked(
  pack: HomebrewPack,
  ticks: EntryTicks,
  taken: readonly SameName[],
  wanted: ReadonlySet<SameName>,
): HomebrewPack {
  const lists = IMPORT_KINDS.map((kind) => {
    const places = new Set(ticks[kind]);
    for (const one of taken) if (one.kind === kind && !wanted.has(one)) places.delete(one.index);
    return [kind, (pack[kind] as unknown[]).filter((_, at) => places.has(at))];
  });
  return { ...pack, ...Object.fromEntries(lists) };
}

/** Two entries of one name would share an id, and an edit of one would change both. */
function withOwnIds(pack: HomebrewPack): HomebrewPack {
  const rules = numbered(pack.rules.map(({ id }) => id));
  const spells = numbered(pack.spells.map(({ key }) => key));
  return {
    ...pack,
    rules: pack.rules.map((rule, at) => ({ ...rule, id: rules[at]! })),
    spells: pack.spells.map((spell, at) => ({ ...spell, key: spells[at]! })),
  };
}

/** "a", "a", "b" as "a", "a-2", "b" */
function numbered(ids: readonly string[]): string[] {
  const used = new Set(ids);
  const seen = new Set<string>();
  return ids.map((id) => {
    let own = id;
    for (let count = 2; seen.has(own) || (own !== id && used.has(own)); count++)
      own = `${id}-${count}`;
    seen.add(own);
    return own;
  });
}
