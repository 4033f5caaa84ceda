import { Button, openDialog } from '@renderer/kit';
import { stepByKey } from '@renderer/kit/focus';
import { InBook } from '@renderer/reference/InBook';
import { OldName } from '@renderer/reference/OldName';
import { useBookRefs } from '@renderer/reference/useBookRefs';
import { SrdBrowser } from '@renderer/rulebooks/browser/SrdBrowser';
import { AddRuleBookButton } from '@renderer/rulebooks/import/openRuleBookImport';
import { srdMonsters, useRulesList } from '@renderer/store/rulesLists';
import { act } from '@renderer/store/useWindow';
import { comparable, nameRank } from '@shared/basics/nameRank';
import { entryMatcher } from '@shared/reference/entryMatch';
import type { MonsterRow } from '@shared/rulebooks/srd';
import { type KeyboardEvent, useId, useState } from 'react';

const MOST_HITS = 8;
const MOST_REFS = 5;

/** Finds creatures of the rules by name, and puts them into the encounter. */
export function EncounterSrdSearch({ encounterId }: { encounterId: string }) {
  const id = useId();
  const [typed, setTyped] = useState('');
  const { list, failure } = useRulesList(srdMonsters);
  const hits = hitsFor(typed, list ?? []);
  const refs = useBookRefs('creature', list, isSearch(typed) ? typed : null).slice(0, MOST_REFS);

  const add = async (key: string, count: number) => {
    const groups = [{ key, count }];
    const added = await act('encounter:addSrd', { encounterId, groups });
    return added === undefined ? 0 : count;
  };
  const browse = () =>
    openDialog((onClose) => (
      <SrdBrowser
        title="Add monsters to this encounter"
        action="Add"
        withBare={false}
        onPick={add}
        onClose={onClose}
      />
    ));
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const stops = [...event.currentTarget.querySelectorAll<HTMLElement>('input, li button')];
    const at = stops.indexOf(event.target as HTMLElement);
    const isUpOrDown = event.key === 'ArrowDown' || event.key === 'ArrowUp';
    const next = isUpOrDown && at >= 0 ? stepByKey(event, at, stops.length) : undefined;
    if (event.key === 'Escape' && typed) {
      setTyped('');
      stops[0]!.focus();
    } else if (event.key === 'Enter' && at === 0 && hits[0]) {
      void add(hits[0].key, 1);
      // One more Enter adds one more, and the next name takes the place of this one.
      (event.target as HTMLInputElement).select();
    } else if (next !== undefined) stops[next]!.focus();
    else return;
    event.preventDefault();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its field and buttons take the keys
    <div className="field srd-search" onKeyDown={onKeyDown}>
      <label htmlFor={id}>From the rules</label>
      <div className="row">
        <input
          id={id}
          type="search"
          className="input"
          placeholder="ghoul, bandit, young dragon…"
          autoComplete="off"
          spellCheck={false}
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
        />
        <Button onClick={browse}>Browse all…</Button>
      </div>
      {isSearch(typed) && (
        <ul className="srd-hits" aria-label="Found in the rules" tabIndex={-1}>
          {hits.map(({ key, name, cr }) => (
            <li key={key}>
              <span>
                <b>{name}</b> CR {cr} <OldName name={name} search={typed} />
              </span>
              <Button onClick={() => void add(key, 1)}>Add</Button>
            </li>
          ))}
          {refs.map((ref) => (
            <li key={`${ref.book} ${ref.name}`}>
              <span>
                <b>{ref.name}</b> <InBook of={ref} />
              </span>
              <AddRuleBookButton look="link" />
            </li>
          ))}
          {hits.length + refs.length === 0 && (
            <li>{failure ?? (list ? 'No such creature.' : 'Loading…')}</li>
          )}
        </ul>
      )}
    </div>
  );
}

const isSearch = (typed: string) => typed.trim().length >= 2;

/** The best by their names come first. */
function hitsFor(typed: string, monsters: readonly MonsterRow[]): MonsterRow[] {
  if (!isSearch(typed)) return [];
  const matches = entryMatcher(typed);
  const begin = comparable(typed.trim());
  const found = monsters.filter(({ name, bare }) => !bare && matches(name));
  const rank = ({ name }: MonsterRow) => nameRank(comparable(name), begin);
  return found.sort((a, b) => rank(a) - rank(b)).slice(0, MOST_HITS);
}
