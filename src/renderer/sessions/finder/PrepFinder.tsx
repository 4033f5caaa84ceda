import { Tabs } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { comparable } from '@shared/basics/nameRank';
import type { PrepSheets, PrepView } from '@shared/sessions/prep';
import { useDeferredValue, useState } from 'react';
import { prepTitle } from '../prep/sheets';
import { FoundEncounters } from './FoundEncounters';
import { FoundScenes } from './FoundScenes';
import { FoundSheets } from './FoundSheets';
import { useScenes } from './scenes';

interface PrepFinderProps {
  /** The sheet at hand. */
  prep: PrepView | null;
  sheets: PrepSheets | undefined;
  openPrep: (number: number) => void;
  /** For a finder that pops up: called once something was opened. */
  done?: () => void;
}

/** Finds what was prepared, on any sheet: the sheets themselves, encounters and scenes. */
export function PrepFinder({ prep, sheets, openPrep, done }: PrepFinderProps) {
  const [tab, setTab] = useState<'sheets' | 'encounters' | 'scenes'>('sheets');
  const [query, setQuery] = useState('');
  const text = useDeferredValue(comparable(query.trim()));
  const has = (words: string) => comparable(words).includes(text);

  const view = useAnswer('encounters:view');
  const foundSheets = sheets?.sheets.filter(({ number, title }) => has(prepTitle(number, title)));
  const encounters = view?.encounters.filter((one) => has(`${one.name} ${one.locationName ?? ''}`));
  const scenes = useScenes()?.filter(({ name, body, locationName, people, prepNumber }) =>
    has(`${name} ${body} ${locationName ?? ''} ${people.join(' ')} Session Prep ${prepNumber}`),
  );
  const open = (number: number) => {
    openPrep(number);
    done?.();
  };
  return (
    <section className="prep-finder" aria-label="Find what was prepared">
      <Tabs
        label="Find what was prepared"
        value={tab}
        onChange={setTab}
        choices={[
          { value: 'sheets', label: `Session Prep · ${foundSheets?.length ?? 0}` },
          { value: 'encounters', label: `Encounters · ${encounters?.length ?? 0}` },
          { value: 'scenes', label: `Scenes · ${scenes?.length ?? 0}` },
        ]}
      />
      <input
        type="search"
        className="input"
        aria-label="Search Session Prep, encounters, scenes"
        placeholder="Search Session Prep, encounters, scenes"
        data-nothing-lost
        autoFocus={done !== undefined}
        value={query}
        onChange={({ target }) => setQuery(target.value)}
      />
      {tab === 'sheets' && (
        <FoundSheets
          sheets={sheets && { ...sheets, sheets: foundSheets! }}
          current={prep?.id}
          onOpen={open}
          isPopUp={done !== undefined}
        />
      )}
      {tab === 'encounters' && (
        <FoundEncounters
          view={view}
          encounters={encounters ?? []}
          isSearch={text !== ''}
          prep={prep}
          done={done}
        />
      )}
      {tab === 'scenes' && scenes && (
        <FoundScenes scenes={scenes} isSearch={text !== ''} prep={prep} onOpen={open} />
      )}
    </section>
  );
}
