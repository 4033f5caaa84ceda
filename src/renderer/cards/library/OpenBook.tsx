import { Button, openDialog, Tabs } from '@renderer/kit';
import { useBookRefs } from '@renderer/reference/useBookRefs';
import { addCopies } from '@renderer/rulebooks/addCopy';
import { SrdBrowser } from '@renderer/rulebooks/browser/SrdBrowser';
import { lookUp } from '@renderer/store/lookUp';
import { srdItems, srdMonsters, useRulesList } from '@renderer/store/rulesLists';
import { listed } from '@shared/basics/listed';
import type { HomebrewPackSummary } from '@shared/rulebooks/bookRequests';
import { type SrdItem, type SrdSearchAnswer, THE_RULES } from '@shared/rulebooks/srd';
import { useLayoutEffect, useRef, useState } from 'react';
import { BookActions } from './BookActions';
import type { AddedCopy } from './CardsAndRules';
import { type Filters, hasChallenge } from './filters';
import { contentsOf } from './Shelf';
import { type Column, SrdTable } from './SrdTable';
import type { Found } from './useLibrarySearch';

const MONSTER_COLUMNS: Column[] = [
  { label: 'Name' },
  { label: 'Kind' },
  { label: 'CR', look: 'n cr' },
  { label: 'AC', look: 'n' },
  { label: 'HP', look: 'n' },
];
const ITEM_COLUMNS: Column[] = [{ label: 'Name' }, { label: 'Category' }, { label: 'Rarity' }];

type Kind = 'monsters' | 'items';
const FIRST = { kind: 'monsters', filters: null } as const;

/** While there are no other books, the rules themselves have none of what those hold. */
const NONE_HELD: { name: string }[] = [];

interface OpenBookProps extends Found<SrdSearchAnswer> {
  /** None: the rules themselves. */
  book?: HomebrewPackSummary;
  hasOwnBooks: boolean;
  added: AddedCopy[];
  onAdd: (key: string, name: string) => Promise<void>;
}

/** The creatures and items of the rules or of a rule book, open beside the campaign's own cards. */
export function OpenBook({ answer, filters, book, hasOwnBooks, added, onAdd }: OpenBookProps) {
  const isItemless = hasChallenge(filters);
  const [chosen, setChosen] = useState<{ kind: Kind; filters: Filters | null }>(FIRST);
  const totals = { monsters: answer.totalMonsters, items: isItemless ? 0 : answer.totalItems };
  const other = chosen.kind === 'monsters' ? 'items' : 'monsters';
  // A search opens where it has found something; whoever then chooses the empty part means it.
  const isElsewhere = totals[chosen.kind] === 0 && totals[other] > 0 && chosen.filters !== filters;
  const kind = isElsewhere ? other : chosen.kind;
  const search = isItemless || book ? null : filters.query;
  const monsters = useRulesList(srdMonsters, hasOwnBooks).list;
  const items = useRulesList(srdItems, hasOwnBooks).list;
  const monsterRefs = useBookRefs('creature', hasOwnBooks ? monsters : NONE_HELD, search);
  const itemRefs = useBookRefs('item', hasOwnBooks ? items : NONE_HELD, search);
  const page = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new list is read from its top
  useLayoutEffect(() => {
    page.current!.scrollTop = 0;
  }, [kind, filters, book?.id]);

  const label = (name: string, total: number | undefined) => (
    <>
      {name}
      {total !== undefined && <i>{total}</i>}
    </>
  );
  const table = { search: filters.query, empty: emptyText(kind, filters, book), added, onAdd };
  return (
    <section ref={page} className="open-book on-paper" aria-label={book?.name ?? THE_RULES}>
      <header className="ob-head">
        <h2>{book?.name ?? THE_RULES}</h2>
        {book ? (
          <BookActions book={book} />
        ) : (
          <p>
            The free rules of 5e (SRD), as of 2024.{' '}
            <Button look="link" onClick={browseMonsters}>
              Browse all monsters (filter and sort)…
            </Button>
          </p>
        )}
        <Tabs
          look="seg"
          label="What to show"
          value={kind}
          choices={[
            { value: 'monsters', label: label('Monsters', answer.totalMonsters) },
            { value: 'items', label: label('Items', isItemless ? undefined : answer.totalItems) },
          ]}
          onChange={(kind) => setChosen({ kind, filters })}
        />
      </header>
      {kind === 'monsters' && (
        <SrdTable
          {...table}
          kind="creature"
          columns={MONSTER_COLUMNS}
          refs={monsterRefs}
          total={answer.totalMonsters}
          rows={answer.monsters.map(({ key, name, kind, cr, ac, hp, book: from, bare }) => ({
            key,
            name,
            isBare: bare,
            // A compendium list can hold several books.
            cells: [[kind, from !== book?.name && from].filter(Boolean).join(' · '), cr, ac, hp],
          }))}
        />
      )}
      {kind === 'items' &&
        (isItemless ? (
          <p className="hint">
            Items have no challenge rating; clear the Challenge filter to see them.
          </p>
        ) : (
          <SrdTable
            {...table}
            kind="item"
            columns={ITEM_COLUMNS}
            refs={itemRefs}
            total={answer.totalItems}
            rows={answer.items.map((item) => ({
              key: item.key,
              name: item.name,
              cells: [item.category, rarityOf(item)],
            }))}
          />
        ))}
      {!book && <p className="hint credit">{answer.attribution}</p>}
      {book?.status === 'active' && <InRules book={book} />}
    </section>
  );
}

/** Where the rest of a book stands: nobody makes cards of spells and rules. */
function InRules({ book: { name, spells, rules } }: { book: HomebrewPackSummary }) {
  if (spells + rules === 0) return null;
  const tab = rules > 0 ? 'rules' : 'spells';
  return (
    <p className="hint credit">
      Its {listed(contentsOf({ spells, rules }))} {spells + rules === 1 ? 'stands' : 'stand'} on the
      desk, in{' '}
      <Button look="link" onClick={() => void lookUp('rules', name, { tab })}>
        Rules
      </Button>
      .
    </p>
  );
}

function emptyText(kind: Kind, filters: Filters, book: HomebrewPackSummary | undefined): string {
  if (!book) return 'Nothing in the rules matches.';
  if (book.status === 'defunct') return 'It lies in History: no list has anything of it.';
  if (filters.query.trim() !== '' || hasChallenge(filters)) return 'Nothing in this book matches.';
  const count = book[kind];
  if (count === 0) return kind === 'monsters' ? 'It has no creatures.' : 'It has no items.';
  // They lie in the library of the computer that imported the book.
  const [missing] = contentsOf({ [kind]: count });
  return `Its ${missing} ${count === 1 ? 'is' : 'are'} not on this computer, or a newer book has the same. Add the book here, too, to have ${count === 1 ? 'it' : 'them'}.`;
}

const rarityOf = ({ rarity, magic }: Pick<SrdItem, 'rarity' | 'magic'>): string =>
  rarity || (magic ? '' : 'Mundane');

const browseMonsters = () =>
  openDialog((onClose) => (
    <SrdBrowser
      title="Monsters in the rules"
      action="Add copy"
      onPick={addCopies}
      onClose={onClose}
    />
  ));
