import type { Entry } from '@renderer/desk/reference/entries';
import { choicesOf, Pick } from '@renderer/desk/reference/Pick';
import { ShelfWindow } from '@renderer/desk/reference/ShelfWindow';
import { type LookupProps, useLookup } from '@renderer/desk/reference/useLookup';
import { srdMonsters, useRulesList } from '@renderer/store/rulesLists';
import { withCommas } from '@shared/basics/withCommas';
import { THE_RULES } from '@shared/rulebooks/srd';
import { useState } from 'react';

/** Every creature with its stat block. */
export function CreaturesWindow({ find, shared }: LookupProps) {
  const [cr, setCr] = useState('');
  const [book, setBook] = useState('');
  const own = useLookup(find, () => {
    setCr('');
    setBook('');
  });
  const monsters = useRulesList(srdMonsters).list ?? [];
  const challenges = choicesOf(
    monsters
      .filter(({ cr }) => cr)
      .toSorted((a, b) => a.crNum - b.crNum)
      .map(({ cr }) => cr),
  ).map(({ value }) => ({ value, label: `CR ${value}` }));
  const books = choicesOf(monsters.map(({ book }) => book ?? THE_RULES).sort());

  const passes = (entry: Entry) =>
    entry.kind === 'creature' &&
    (!cr || entry.of.cr === cr) &&
    (!book || (entry.of.book ?? THE_RULES) === book);
  return (
    <ShelfWindow
      shelf="monsters"
      lookup={shared ?? own}
      isInside={shared !== undefined}
      name="Creatures"
      label="Search creatures"
      placeholder="Search creatures: name, type or book"
      waiting="Opening the bestiary…"
      filters={
        <div className="ref-pick">
          <Pick
            label="Challenge"
            value={cr}
            options={[{ value: '', label: 'Any challenge' }, ...challenges]}
            onChange={setCr}
          />
          {books.length > 1 && (
            <Pick
              label="Book"
              value={book}
              options={[{ value: '', label: 'Every book' }, ...books]}
              onChange={setBook}
            />
          )}
        </div>
      }
      isFiltered={cr !== '' || book !== ''}
      passes={passes}
      count={(shown, all) => `${withCommas(shown.length)} of ${withCommas(all.length)} creatures`}
    />
  );
}
