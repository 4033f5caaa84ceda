import { Button, CheckBox, LongList, Mark, useOnce } from '@renderer/kit';
import { upperFirst } from '@shared/basics/upperFirst';
import type { KeyboardEvent, ReactNode } from 'react';
import { useCreature } from '../sheet/useCreature';

/** One request adds no more. */
const MOST_AT_ONCE = 100;
const ROW_PX = 36;

interface Pick {
  key: string;
  name: string;
}

/** The keys of what is ticked. */
export type Ticked = ReadonlySet<string>;

/** What stays while the game master looks at another list. */
export interface ListState {
  search: string;
  onSearch: (search: string) => void;
  ticked: Ticked;
  onTick: (ticked: Ticked) => void;
  /** All that is ticked, here and elsewhere: "2 attacks and 1 spell". */
  toAdd: string;
  count: number;
  onAdd: () => Promise<unknown>;
  onClose: () => void;
}

interface PicksProps<P extends Pick> extends Omit<ListState, 'search' | 'onSearch'> {
  /** "spell" */
  what: string;
  /** Those that the search and the filters leave. */
  shown: readonly P[];
  /** The search and the filters. */
  finder: ReactNode;
  attribution: string;
  /** The columns after the name. */
  children: (entry: P) => ReactNode;
}

/** A list to tick entries in. What a search hides stays ticked. */
export function Picks<P extends Pick>({
  what,
  shown,
  finder,
  attribution,
  ticked: keys,
  onTick,
  toAdd,
  count,
  onAdd,
  onClose,
  children,
}: PicksProps<P>) {
  const { sheet } = useCreature();
  const onCard = new Set(sheet.abilities.map(({ name }) => name.toLowerCase()));
  const [add, isBusy] = useOnce(onAdd);
  const tick = (key: string, isOn: boolean) =>
    onTick(isOn ? new Set([...keys, key]) : new Set([...keys].filter((k) => k !== key)));
  /** Enter in the search, whose text is then ready to be typed over by the next name. */
  const tickFound = ({ key, target }: KeyboardEvent) => {
    if (key !== 'Enter' || !(target instanceof HTMLInputElement)) return;
    const typed = target.value.trim().toLowerCase();
    const named = shown.filter(({ name }) => name.toLowerCase() === typed);
    const [found, ...others] = named.length > 0 ? named : shown;
    if (!found || others.length > 0) return;
    tick(found.key, true);
    target.select();
  };
  const isTooMany = count > MOST_AT_ONCE;
  return (
    <form
      data-nothing-lost
      onSubmit={(event) => {
        event.preventDefault();
        if (count > 0 && !isTooMany) void add();
      }}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys come from the search field */}
      <div className="attacks-find" onKeyDown={tickFound}>
        {finder}
      </div>
      <div className={`picks is-${what}s`}>
        {shown.length === 0 && <p className="hint">Nothing here is called that.</p>}
        <LongList label={`${upperFirst(what)}s in the rules`} items={shown} rowPx={ROW_PX}>
          {(entry) => {
            const isOn = keys.has(entry.key);
            return (
              <li key={entry.key} className={isOn ? 'is-picked' : undefined}>
                <CheckBox checked={isOn} onChange={(isOn) => tick(entry.key, isOn)}>
                  <b>
                    {entry.name}
                    {onCard.has(entry.name.toLowerCase()) && <Mark tone="good">on the card</Mark>}
                  </b>
                  {children(entry)}
                </CheckBox>
              </li>
            );
          }}
        </LongList>
      </div>
      <footer className="cv-dialog-foot">
        <p className="hint">
          {isTooMany ? `No more than ${MOST_AT_ONCE} can be added at once.` : attribution}
        </p>
        <span className="grow" />
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={count === 0 || isTooMany || isBusy}>
          Add {toAdd || `${what}s`}
        </Button>
      </footer>
    </form>
  );
}
