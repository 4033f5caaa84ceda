import { Button, Select } from '@renderer/kit';
import type { CalendarDef, CalMoon } from '@shared/calendar/definition';
import { moonNames, moonNaming, SECOND_IN_MONTH } from '@shared/calendar/moonNames';
import { useId, useState } from 'react';

interface MoonNamesEditorProps {
  def: CalendarDef;
  m: CalMoon;
  set: (part: Partial<CalMoon>) => void;
}

const NAMINGS = [
  { value: 'real', label: 'Real-world' },
  { value: 'fantasy', label: 'Fantasy' },
  { value: 'none', label: 'None' },
] as const;
const SEASONS = ['Winter', 'Spring', 'Summer', 'Autumn'];

/** What a moon's full moons are called. */
export function MoonNamesEditor({ def, m, set }: MoonNamesEditorProps) {
  const id = useId();
  const [isOpen, setOpen] = useState(false);
  const { naming = 'real' } = m;
  const mode = moonNaming(def, m);
  if (mode === 'plain') {
    return (
      <p className="hint">
        Full moon names: this moon is full so often that each takes its month’s name.
      </p>
    );
  }
  const names = moonNames(def, m);
  const labelOf = (at: number) => {
    if (mode === 'season') return SEASONS[at];
    if (at === SECOND_IN_MONTH) return 'A second in one month';
    const month = def.months[Math.floor((at * def.months.length) / SECOND_IN_MONTH)];
    return month?.name ?? `Month ${at + 1}`;
  };
  return (
    <div className="moon-names">
      <div className="btn-row">
        <Select
          id={`${id}-naming`}
          label="Full moon names"
          value={naming}
          options={NAMINGS}
          onChange={(naming) => set({ naming, names: undefined })}
        />
        {naming !== 'none' && (
          <Button look="link" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            {isOpen ? 'Done' : 'Edit names'}
          </Button>
        )}
      </div>
      {isOpen && naming !== 'none' && (
        <>
          <div className="moon-name-grid">
            {names.map((name, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a name is known by its place
              <label key={at}>
                <span>{labelOf(at)}</span>
                <input
                  className="input"
                  maxLength={40}
                  value={m.names?.[at] ?? name}
                  onChange={({ target }) => set({ names: names.with(at, target.value) })}
                />
              </label>
            ))}
          </div>
          <Button look="link" onClick={() => set({ names: undefined })}>
            Reset to the {naming === 'real' ? 'real-world' : 'fantasy'} names
          </Button>
        </>
      )}
    </div>
  );
}
