import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { useState } from 'react';
import { addCopy } from '../addCopy';
import { type Filters, NO_FILTERS } from './filters';
import { OwnCards } from './OwnCards';
import { SearchBar } from './SearchBar';
import { SrdBook } from './SrdBook';
import { useLibrarySearch } from './useLibrarySearch';

/** The campaign's cards lie on the table, the rules beside them as an open book. */
export function LibraryScreen() {
  const [filters, setFilters] = useState(NO_FILTERS);
  const [added, setAdded] = useState<AddedCopy[]>([]);
  const { own, srd } = useLibrarySearch(filters);

  const change = (change: Partial<Filters>) => {
    setFilters((now) => ({ ...now, ...change }));
    setAdded([]);
  };
  const add = async (key: string, name: string) => {
    const card = await addCopy(key, name);
    if (card) setAdded((others) => [...others, { key, cardId: card.id }]);
  };
  // Undo takes a copy away again, and its marks with it.
  const stillThere = added.filter(({ cardId }) =>
    own?.answer.results.some(({ entity }) => entity.id === cardId),
  );

  return (
    <ScreenFrame>
      <ScreenHeader title="Library" />
      <SearchBar filters={filters} tags={own?.answer.tags ?? []} onChange={change} />
      <main className="workspace library" aria-label="Cards and rules">
        {own && <OwnCards {...own} added={stillThere} onType={(type) => change({ type })} />}
        {srd && <SrdBook {...srd} added={stillThere} onAdd={add} />}
      </main>
    </ScreenFrame>
  );
}

/** A card made here since the last search, and the entry it was made from. */
export interface AddedCopy {
  key: string;
  cardId: string;
}
