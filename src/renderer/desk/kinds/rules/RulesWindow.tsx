import { EntryBody } from '@renderer/desk/reference/EntryBody';
import { EntryRows } from '@renderer/desk/reference/EntryRows';
import type { Entry, EntryOf } from '@renderer/desk/reference/entries';
import { ListFailure } from '@renderer/desk/reference/ListFailure';
import { SeekField } from '@renderer/desk/reference/SeekField';
import {
  type Lookup,
  type LookupProps,
  useLookup,
  withOpen,
} from '@renderer/desk/reference/useLookup';
import { useListed, useShelf } from '@renderer/desk/reference/useShelf';
import { Button, IconButton } from '@renderer/kit';
import { BookHits } from '@renderer/rulebooks/handbook/BookHits';
import { useBookList } from '@renderer/rulebooks/handbook/books';
import { rulesEntries, useRulesList } from '@renderer/store/rulesLists';
import { counted } from '@shared/basics/counted';
import { groupBy } from '@shared/basics/groupBy';
import { findRules } from '@shared/reference/ruleSearch';
import { ChevronsDownUp, ChevronsUpDown } from 'lucide-react';
import { useState } from 'react';
import { ChapterEmblem } from './ChapterEmblem';

const MOST_FOUND = 60;

const SCOPES = {
  rules: {
    placeholder: 'Look up a rule: grapple, cover, short rest…',
    credit: 'SRD 5.2 (CC-BY-4.0)',
  },
  other: {
    placeholder: 'Look up: poison, cold, DC, inn…',
    credit: 'SRD 5.2 and 5.1 (CC-BY-4.0)',
  },
};

const OTHER_CREDIT =
  'This work includes material from the System Reference Document 5.2 (2024 rules) and 5.1 (2014 rules) by Wizards of the Coast LLC, licensed under CC-BY-4.0.';

interface RulesWindowProps extends LookupProps {
  /** "other": what stands beside the main rules, from travel to the whole glossary. */
  scope: keyof typeof SCOPES;
}

/** The rules by chapter, and what a search finds in them. */
export function RulesWindow({ find, shared, scope }: RulesWindowProps) {
  const own = useLookup(find);
  const lookup = shared ?? own;
  const { list, failure } = useShelf(scope);
  const ownBooks = useBookList()?.length ?? 0;
  const attribution = useRulesList(rulesEntries).list?.attribution;
  const [openChapters, setOpenChapters] = useState<ReadonlySet<string>>(new Set());
  const found =
    list && lookup.isSearching
      ? withOpen(findRules(list, lookup.search).bestFirst, list, lookup).slice(0, MOST_FOUND)
      : [];

  useListed(lookup, found);

  const showChapter = (chapter: string) => {
    setOpenChapters(new Set([...openChapters, chapter]));
    lookup.show('');
  };
  return (
    <>
      {!shared && (
        <SeekField label="Look up a rule" placeholder={SCOPES[scope].placeholder} lookup={lookup} />
      )}
      <ListFailure shelf={scope} failure={failure} />
      {!list && !failure && <p className="hint count-line">Opening the rules…</p>}
      {list && !lookup.isSearching && (
        <Chapters
          entries={list as EntryOf<'rule'>[]}
          lookup={lookup}
          open={openChapters}
          setOpen={setOpenChapters}
        />
      )}
      {lookup.isSearching && (
        <EntryRows
          label="Found in the rules"
          entries={found}
          openKey={lookup.openKey(found)}
          wantedAt={lookup.wantedAt}
          onOpen={lookup.open}
          placeOf={(entry) => <Path entry={entry} onChapter={showChapter} lookup={lookup} />}
        />
      )}
      {list && lookup.isSearching && (
        <BookHits search={scope === 'rules' ? lookup.asked : ''}>
          {found.length === 0 && (
            <p className="hint count-line" role="status">
              {scope === 'rules' && ownBooks === 0
                ? 'Nothing found in the rules. Import your own rule books to search them too.'
                : 'Nothing found.'}
            </p>
          )}
        </BookHits>
      )}
      <p className="hint count-line" title={scope === 'other' ? OTHER_CREDIT : attribution}>
        {SCOPES[scope].credit}
        {ownBooks > 0 && ` · ${counted(ownBooks, 'rule book')}`}
      </p>
    </>
  );
}

interface PathProps {
  entry: Entry;
  lookup: Lookup;
  onChapter: (chapter: string) => void;
}

/** "Rules › Combat": the ways back to the chapters. */
function Path({ entry, lookup, onChapter }: PathProps) {
  if (entry.kind !== 'rule') return null;
  const { chapter, source } = entry.of;
  return (
    <p className="hint ref-path">
      <Button look="link" onClick={() => lookup.show('')}>
        Rules
      </Button>{' '}
      ›{' '}
      <Button look="link" onClick={() => onChapter(chapter)}>
        {source ? `${source} · ${chapter}` : chapter}
      </Button>
    </p>
  );
}

interface ChaptersProps {
  entries: readonly EntryOf<'rule'>[];
  lookup: Lookup;
  open: ReadonlySet<string>;
  setOpen: (open: ReadonlySet<string>) => void;
}

function Chapters({ entries, lookup, open, setOpen }: ChaptersProps) {
  const chapters = groupBy(entries, ({ of }) => of.chapter);
  const toggle = (chapter: string) => {
    const next = new Set(open);
    if (!next.delete(chapter)) next.add(chapter);
    setOpen(next);
  };
  return (
    <>
      <div className="ref-fold-tools">
        <IconButton
          icon={ChevronsUpDown}
          label="Expand all"
          onClick={() => setOpen(new Set(chapters.keys()))}
        />
        <IconButton icon={ChevronsDownUp} label="Collapse all" onClick={() => setOpen(new Set())} />
      </div>
      <ul className="ref-chapters" aria-label="Chapters">
        {[...chapters].map(([chapter, entries]) => (
          <li key={chapter}>
            <h3>
              <button
                type="button"
                className="ref-chapter"
                aria-expanded={open.has(chapter)}
                onClick={() => toggle(chapter)}
              >
                <ChapterEmblem chapter={chapter} />
                <b>{chapter}</b>
                {entries.length > 1 && <span>{entries.length}</span>}
              </button>
            </h3>
            {open.has(chapter) &&
              (entries.length > 1 ? (
                <EntryRows
                  label={chapter}
                  entries={entries}
                  openKey={lookup.openKey(entries)}
                  wantedAt={lookup.wantedAt}
                  onOpen={lookup.open}
                />
              ) : (
                <article className="read-slip lit-page">
                  <EntryBody entry={entries[0]!} />
                </article>
              ))}
          </li>
        ))}
      </ul>
    </>
  );
}
