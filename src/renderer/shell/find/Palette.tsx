import { useRecentRolls } from '@renderer/combat/rollTables/recentRolls';
import { Button, HoverCard, Icon, IconButton } from '@renderer/kit';
import { typeIntoOpened } from '@renderer/kit/fields/typeIntoNew';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useRulesList } from '@renderer/store/rulesLists';
import { useWindow } from '@renderer/store/useWindow';
import type { FindEntry } from '@shared/store/findEntry';
import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useId, useMemo, useRef, useState } from 'react';
import { openFound, type Where } from './openFound';
import {
  canOpen,
  firstGroups,
  foundGroups,
  helpItems,
  IN_NOTES,
  rolledItems,
  screenItems,
} from './paletteGroups';
import type { PaletteItem } from './paletteItem';
import { ResultList, rowId } from './ResultList';
import { isSame, readRecent } from './recentItems';
import { rulesItems } from './rulesItems';
import { indexItems } from './searchItems';
import { useDeskWindows } from './useDeskWindows';
import { usePaletteActions } from './usePaletteActions';

interface PaletteProps {
  entries: FindEntry[];
  /** Newer entries are on their way. */
  isLoading: boolean;
  onClose: () => void;
}

export function Palette({ entries, isLoading, onClose }: PaletteProps) {
  const listId = useId();
  const field = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState('');
  const [selectedAt, setSelectedAt] = useState(0);
  const [chosenBefore] = useState(readRecent);
  const screen = useWindow((s) => s.screen);
  const actions = usePaletteActions();
  const deskWindows = useDeskWindows();
  const rolls = useRecentRolls();
  const { list: rules, failure } = useRulesList(rulesItems);
  const areRulesComing = !rules && !failure;

  const index = useMemo(
    () => [
      ...indexItems([
        ...entries.filter(canOpen),
        ...screenItems(),
        ...actions,
        ...deskWindows,
        ...rolledItems(rolls),
      ]),
      ...indexItems(helpItems()),
      ...(rules ?? []),
    ],
    [entries, actions, deskWindows, rolls, rules],
  );
  // What they are called now, where they belong to this campaign.
  const recent = useMemo(
    () => chosenBefore.map((old) => entries.find((entry) => isSame(entry, old)) ?? old),
    [chosenBefore, entries],
  );
  const query = typed.trim().toLowerCase();
  const groups = useMemo(
    () => (query ? foundGroups(index, query) : firstGroups(recent, actions, screen)),
    [query, index, recent, actions, screen],
  );
  const items = useMemo(() => groups.flatMap(({ items }) => items), [groups]);
  const selected = items[selectedAt];

  const choose = (item: PaletteItem, where?: Where) => {
    onClose();
    void typeIntoOpened(() => openFound(item, where));
  };

  // Who types quickly presses Enter before the entries are here: it is about what they will show. What is
  // typed after it is for what opens; where nothing is found, it goes on here.
  const [isEntered, setEntered] = useState(false);
  const opened = useRef((_?: HTMLElement | null) => {});
  useEffect(() => () => opened.current(), []);
  const enter = () => {
    if (isEntered) return;
    setEntered(true);
    const opening = new Promise<HTMLElement | null | undefined>((done) => {
      opened.current = done;
    });
    void typeIntoOpened(() => opening);
  };
  useEffect(() => {
    // A help text that has the words somewhere is seldom what was meant, nor are the notes.
    const isLastResort = groups[0]?.name === IN_NOTES || !selected || selected.kind === 'help';
    if (!isEntered || isLoading || (isLastResort && areRulesComing)) return;
    setEntered(false);
    const { current: isOpen } = opened;
    opened.current = () => {};
    if (!selected) return isOpen(field.current);
    onClose();
    void openFound(selected).finally(() => isOpen());
  });

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'ArrowDown') setSelectedAt(Math.min(selectedAt + 1, items.length - 1));
    else if (event.key === 'ArrowUp') setSelectedAt(Math.max(selectedAt - 1, 0));
    else if (event.key === 'Enter') enter();
    else if (event.key === 'Tab' && !event.shiftKey && selected?.kind === 'card') {
      choose(selected, 'board');
    } else return;
    event.preventDefault();
  };

  return (
    <>
      <input
        ref={field}
        className="input"
        type="text"
        role="combobox"
        aria-label="Find"
        aria-expanded
        aria-controls={listId}
        aria-activedescendant={selected && rowId(listId, selected)}
        autoFocus
        autoComplete="off"
        spellCheck={false}
        placeholder={
          phoneLayout
            ? 'A card, a screen, +2h…'
            : 'A card, a secret, a screen, or what to do (new NPC, +2h)…'
        }
        value={typed}
        onChange={(event) => {
          setTyped(event.target.value);
          setSelectedAt(0);
        }}
        onKeyDown={onKeyDown}
      />
      {phoneLayout && <Icon icon={Search} size={20} />}
      {phoneLayout && (
        <IconButton
          icon={X}
          label={typed ? 'Empty the field' : 'Close'}
          onClick={() => {
            if (!typed) onClose();
            setTyped('');
            setSelectedAt(0);
            field.current?.focus();
          }}
        />
      )}
      <ResultList
        id={listId}
        groups={groups}
        isLoading={isLoading || areRulesComing}
        selected={selected}
        onSelect={(item) => setSelectedAt(items.indexOf(item))}
        onChoose={choose}
      />
      <p className="hint">
        Type a name or what you want to do; ↑ ↓ and Enter to open it.{' '}
        <HoverCard
          card={() =>
            'Start with > for actions, @ for cards only, # for tags. Tab on a card shows it on the board.'
          }
        >
          <Button look="link">More tips</Button>
        </HoverCard>
      </p>
    </>
  );
}
