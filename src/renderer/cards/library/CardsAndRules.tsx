import { addCopy } from '@renderer/rulebooks/addCopy';
import { useAnswer } from '@renderer/store/useAnswer';
import { onAct } from '@renderer/store/useWindow';
import { useEffect, useState } from 'react';
import { type Filters, NO_FILTERS } from './filters';
import { OpenBook } from './OpenBook';
import { OwnCards } from './OwnCards';
import { SearchBar } from './SearchBar';
import { Shelf } from './Shelf';
import { useLibrarySearch } from './useLibrarySearch';

/** The campaign's cards lie on the table, the rules or another book open beside them. */
export function CardsAndRules() {
  const [filters, setFilters] = useState(NO_FILTERS);
  const [added, setAdded] = useState<AddedCopy[]>([]);
  const books = useAnswer('homebrew:packs') ?? [];
  const [chosenId, setChosenId] = useState<string | null>(null);
  // An undone import takes its book away.
  const openId = books.some(({ id }) => id === chosenId) ? chosenId : null;
  const { own, open } = useLibrarySearch(filters, openId);

  const change = (change: Partial<Filters>) => {
    setFilters((now) => ({ ...now, ...change }));
    setAdded([]);
  };
  const add = async (key: string, name: string) => {
    const card = await addCopy(key, name);
    if (card) setAdded((others) => [...others, { key, cardId: card.id }]);
  };
  // Undo may take a copy away again.
  useEffect(
    () =>
      onAct((channel) => {
        if (channel === 'history:undo') setAdded([]);
      }),
    [],
  );

  return (
    <>
      <SearchBar filters={filters} tags={own?.answer.tags ?? []} onChange={change} />
      <main className="workspace library" aria-label="Cards and rules">
        <section className="yours" aria-label="In this campaign">
          {own && <OwnCards {...own} added={added} onType={(type) => change({ type })} />}
          <Shelf
            books={books}
            filters={own?.filters ?? filters}
            openId={openId}
            onOpen={setChosenId}
          />
        </section>
        {open && (
          <OpenBook
            {...open}
            book={books.find(({ id }) => id === open.bookId)}
            hasOwnBooks={books.length > 0}
            added={added}
            onAdd={add}
          />
        )}
      </main>
    </>
  );
}

/** A card made here since the last search, and the entry it was made from. */
export interface AddedCopy {
  key: string;
  cardId: string;
}
