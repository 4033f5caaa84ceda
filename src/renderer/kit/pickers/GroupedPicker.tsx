import { type ReactNode, useRef, useState } from 'react';
import { goOnFrom } from '../focus';
import { Layer } from '../layers/Layer';
import { usePlacedUnder } from '../layers/usePlaced';
import { PickList } from './PickList';
import type { PickGroup } from './pickRows';

interface GroupedPickerProps {
  id: string;
  /** What the drop-down button says, where that isn't just what is chosen. */
  button?: ReactNode;
  /** The name of the search field in it. */
  label?: string;
  groups: readonly PickGroup[];
  /** The value that is chosen now. */
  value?: string;
  onPick: (value: string) => void;
  /** Told what is searched for, by a list that changes with it. */
  onSearch?: (text: string) => void;
  disabled?: boolean;
  /** What is chosen, where no label says so. */
  title?: string;
  'aria-describedby'?: string;
}

/** A drop-down button with a list in groups, in which typing searches. */
export function GroupedPicker({
  id,
  button,
  label = 'Search',
  groups,
  value,
  onPick,
  onSearch,
  disabled,
  title,
  'aria-describedby': describedBy,
}: GroupedPickerProps) {
  const [isOpen, setOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  const close = () => {
    setOpen(false);
    onSearch?.('');
  };
  return (
    <>
      <button
        ref={opener}
        id={id}
        type="button"
        className="select"
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        aria-describedby={describedBy}
        title={title}
        disabled={disabled}
        onClick={() => setOpen(!isOpen)}
        onKeyDown={(event) => {
          if (event.key !== 'ArrowDown') return;
          event.preventDefault();
          setOpen(true);
        }}
      >
        {button ?? labelOf(groups, value)}
      </button>
      {isOpen && (
        <Layer onClose={close} opener={opener.current}>
          <Dropped under={opener.current!}>
            <PickList
              label={label}
              groups={groups}
              chosen={value}
              takesFirst
              onSearch={onSearch}
              onPick={(picked) => {
                close();
                onPick(picked);
              }}
              onTab={(picked, isBack) => {
                close();
                if (picked !== undefined) onPick(picked);
                goOnFrom(opener.current!, isBack);
              }}
            />
          </Dropped>
        </Layer>
      )}
    </>
  );
}

/** What is chosen; of something that is no choice any more, the first one, as in a select. */
function labelOf(groups: readonly PickGroup[], value?: string): string | undefined {
  const items = groups.flatMap((group) => group.items);
  return (items.find((item) => item.value === value) ?? items[0])?.label;
}

/** A piece of paper that drops from a button and is at least as wide. */
function Dropped({ under, children }: { under: HTMLElement; children: ReactNode }) {
  const paper = usePlacedUnder(under, 2);
  return (
    <div ref={paper} className="popover" style={{ minWidth: under.offsetWidth }}>
      {children}
    </div>
  );
}
