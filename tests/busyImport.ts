import { RuleBookLibrary } from '@main/rulebooks/books/ruleBookLibrary';
import { importFile } from '@main/rulebooks/import/importFile';
import { openCampaign } from '@main/shell/openCampaign';
import { aCreature, aPack } from './rulePacks';

/** Imports one rule book after the other until it is killed, and prints the number of each. */
const [, , folder = '', userData = ''] = process.argv;
const campaign = openCampaign(folder);
const books = new RuleBookLibrary(userData);
await books.ready;

const all = Array.from({ length: 300 }, (_, at) => at);
const ticks = { monsters: all, items: [], spells: [], rules: [] };
const useNew = { monsters: [], items: [], spells: [], rules: [] };
for (let book = 1; ; book++) {
  const monsters = all.map((at) => aCreature({ name: `Crab ${book}.${at}` }));
  const file = { pack: aPack({ name: `Book ${book}`, monsters }), entry: { file: 'x.json' } };
  await importFile(books, campaign, file, { ticks, useNew });
  process.stdout.write(`${book}\n`);
}
