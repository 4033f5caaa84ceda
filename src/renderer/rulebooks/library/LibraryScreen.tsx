import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { onAct } from '@renderer/store/useBoard';
import { useEffect, useState } from 'react';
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
  // Undo may take a copy away again.
  useEffect(
    () =>
      onAct((channel) => {
        if (channel === 'history:undo') setAdded([]);
      }),
    [],
  );

  return (
    <ScreenFrame>
      <ScreenHeader title="Library" />
      <SearchBar filters={filters} tags={own?.answer.tags ?? []} onChange={change} />
      <main className="workspace library" aria-label="Cards and rules">
        {own && <OwnCards {...own} added={added} onType={(type) => change({ type })} />}
        {srd && <SrdBook {...srd} added={added} onAdd={add} />}
      </main>
    </ScreenFrame>
  );
}

/** A card made here since the last search, and the entry it was made from. */
export interface AddedCopy {
  key: string;
  cardId: string;
}
