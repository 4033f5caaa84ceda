import { type Entry, type Shelf, shelves } from '@renderer/desk/reference/entries';
import { SeekField } from '@renderer/desk/reference/SeekField';
import {
  type Find,
  type Lookup,
  type LookupProps,
  useLookup,
  withOpen,
} from '@renderer/desk/reference/useLookup';
import { useBookList, useBooksRead } from '@renderer/rulebooks/handbook/books';
import { useRulesVersion } from '@renderer/store/campaignReset';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useLastAnswer } from '@renderer/store/useAnswer';
import { useWayBack } from '@renderer/store/wayBack';
import { nearestWords } from '@shared/reference/nearestWords';
import { findRules, hasRule } from '@shared/reference/ruleSearch';
import {
  Activity,
  type ReactNode,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { ItemsWindow } from '../items/ItemsWindow';
import { SpellsWindow } from '../spells/SpellsWindow';
import { AllFound, firstHits } from './AllFound';
import { CreaturesWindow } from './CreaturesWindow';
import { ReferenceTabs } from './ReferenceTabs';
import { RulesWindow } from './RulesWindow';
import { REFERENCE_TABS, type Results, TAB_LABELS } from './referenceTabs';

/** Below this the tabs would take a good part of the window: a list beside the search stands for them. */
const LOW_PX = 260;

interface ReferenceWindowProps {
  tab: Shelf;
  setTab: (tab: Shelf) => void;
  find: Find | null;
}

/** Any rule: one search through rules, spells, creatures and items, and each of them in a tab. */
export function ReferenceWindow({ tab, setTab, find }: ReferenceWindowProps) {
  const whole = useRef<HTMLDivElement>(null);
  const isLow = useIsLow(whole) || phoneLayout;
  const [isAll, setAll] = useState(false);
  const lists = useLists();
  const nearest = useCallback((words: string) => wordsFor(words, lists), [lists]);
  const lookup = useLookup(find, () => setAll(false), nearest);
  const [isReachedFor, setReachedFor] = useState(false);
  usePreloaded(isReachedFor || lookup.isSearching);
  const results = useResults(lists, lookup);
  useBooksRead(useBookList());
  const isFound = lookup.typed.trim() !== '' && results !== null;
  const showsAll = isAll && isFound;

  // Behind all that was found the tab waits as it was, with its filters.
  const tabWindow = useRef<ReactNode>(null);
  if (!showsAll) {
    tabWindow.current = <TabWindow key={tab} tab={tab} find={find} shared={lookup} />;
  }

  const type = (text: string) => {
    // New words are looked for everywhere; whoever has gone to a tab with some can go on writing there.
    const before = lookup.typed.trim();
    const goesOn = before && (text.startsWith(before) || before.startsWith(text));
    if (!goesOn) setAll(true);
    lookup.type(text);
  };
  useWayBack('page', () => type(''), lookup.typed !== '');
  const chooseTab = (next: Shelf | 'all') => {
    setAll(next === 'all');
    if (next !== 'all') setTab(next);
    lookup.show(lookup.typed);
  };
  const openIn = (next: Shelf, key: string) => {
    setTab(next);
    setAll(false);
    lookup.open(key);
  };
  const openShown = () => {
    if (!showsAll) return;
    const hits = firstHits(results);
    const key = lookup.openKey(hits.map(({ entry }) => entry));
    const hit = hits.find(({ entry }) => entry.key === key);
    if (hit) openIn(hit.shelf, hit.entry.key);
  };

  const tabs = { tab: showsAll ? ('all' as const) : tab, results: isFound ? results : null };
  const label = 'Search rules, spells, monsters, items and more';
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only sees that somebody comes
    <div
      ref={whole}
      className="reference"
      onPointerEnter={() => setReachedFor(true)}
      onFocus={() => setReachedFor(true)}
    >
      <div className="ref-head">
        <SeekField
          label={label}
          placeholder={isLow ? 'Search rules, spells…' : label}
          lookup={lookup}
          onChange={type}
          onEnter={openShown}
        />
        {isLow && (
          <select
            className="select"
            aria-label="Show in this window"
            value={tabs.tab}
            onChange={(event) => chooseTab(event.target.value as Shelf | 'all')}
          >
            {isFound && <option value="all">All</option>}
            {REFERENCE_TABS.map((tab) => (
              <option key={tab} value={tab}>
                {TAB_LABELS[tab]}
                {isFound && ` (${results[tab].length})`}
              </option>
            ))}
          </select>
        )}
      </div>
      {phoneLayout && showsAll && <HitRow results={results} lookup={lookup} />}
      {!isLow && <ReferenceTabs {...tabs} onChoose={chooseTab} />}
      <div className="ref-scroll">
        {showsAll && (
          <AllFound results={results} lookup={lookup} onTab={chooseTab} onOpen={openIn} />
        )}
        <Activity mode={showsAll ? 'hidden' : 'visible'}>{tabWindow.current}</Activity>
      </div>
    </div>
  );
}

/** On a phone the names that were found lie beside the field, under the thumb. */
function HitRow({ results, lookup }: { results: Results; lookup: Lookup }) {
  const entries = firstHits(results).map(({ entry }) => entry);
  const openKey = lookup.openKey(entries);
  // Of two with one name nobody could tell which is which.
  const names = entries.map(({ name }) => name);
  const shown = entries.filter(({ name }, at) => names.indexOf(name) === at);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a name to be read out, no fields
    <div className="phone-hits" role="group" aria-label="Found">
      {shown.map(({ key, name }) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === openKey}
          onClick={() => lookup.open(key)}
        >
          {name}
        </button>
      ))}
    </div>
  );
}

function TabWindow({ tab, ...props }: { tab: Shelf } & LookupProps) {
  if (tab === 'spells') return <SpellsWindow {...props} />;
  if (tab === 'monsters') return <CreaturesWindow {...props} />;
  if (tab === 'items') return <ItemsWindow {...props} />;
  return <RulesWindow {...props} scope={tab} />;
}

interface Lists extends Record<Shelf, readonly Entry[]> {
  everything: readonly Entry[];
}

/** What each tab lists; null until all of it is there. */
function useLists(): Lists | null {
  const rules = useKnown('rules');
  const spells = useKnown('spells');
  const monsters = useKnown('monsters');
  const items = useKnown('items');
  const other = useKnown('other');
  return useMemo(() => {
    if (!rules || !spells || !monsters || !items || !other) return null;
    const everything = [rules, spells, monsters, items, other].flat();
    return { rules, spells, monsters, items, other, everything };
  }, [rules, spells, monsters, items, other]);
}

/** The words as they were typed, where any tab has them; else those that come nearest. */
function wordsFor(typed: string, lists: Lists | null): string {
  if (!lists || hasRule(lists.everything, typed)) return typed;
  return nearestWords(typed, lists.everything) || typed;
}

/** What each tab has of these words; null until all lists are there. */
const useResults = (lists: Lists | null, { search, chosenKey }: Lookup): Results | null =>
  useMemo(() => {
    if (!search.trim() || !lists) return null;
    const found = REFERENCE_TABS.map((tab) => {
      const { bestFirst } = findRules(lists[tab], search);
      return [tab, withOpen(bestFirst, lists[tab], { chosenKey })];
    });
    return Object.fromEntries(found) as Results;
  }, [search, chosenKey, lists]);

/** While a list comes again because a rule book changed, the old one answers. */
const useKnown = (shelf: Shelf) => useLastAnswer(shelves[shelf].useHeld().list ?? undefined);

/** Has all lists ready for the first search: they are long, and many evenings go without one. */
function usePreloaded(isWanted: boolean): void {
  const version = useRulesVersion();
  // biome-ignore lint/correctness/useExhaustiveDependencies: it moves when the lists were dropped
  useEffect(() => {
    if (!isWanted) return;
    for (const tab of REFERENCE_TABS) {
      shelves[tab].ask().then(
        (list) => findRules(list, ''), // the first letter then finds it ready
        () => {}, // its own tab says why
      );
    }
  }, [isWanted, version]);
}

function useIsLow(element: React.RefObject<HTMLElement | null>): boolean {
  const [isLow, setLow] = useState(false);
  useLayoutEffect(() => {
    const measure = () => setLow(element.current!.clientHeight < LOW_PX);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element.current!);
    return () => observer.disconnect();
  }, [element]);
  return isLow;
}
