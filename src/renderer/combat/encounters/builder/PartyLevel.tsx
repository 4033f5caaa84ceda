import { ShortField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { EncountersView } from '@shared/combat/encounters';
import { wholeUpTo } from './wholeUpTo';

interface PartyLevelProps extends Pick<EncountersView, 'party'> {
  /** The level was typed and is stored. */
  onChange?: () => void;
}

/** For whom an encounter is made. While no sheet tells a level, it is asked for. */
export function PartyLevel({ party: { size, level, fromSheets }, onChange }: PartyLevelProps) {
  const characters = counted(size, 'character');
  if (fromSheets) {
    return (
      <p title="The average of the levels on the character sheets">
        For {characters} of level {level}
      </p>
    );
  }
  const store = async (typed: string) => {
    const stored = await act('party:setLevel', { level: Number(typed) });
    if (stored !== undefined) onChange?.();
    return stored;
  };
  return (
    <p title="No character sheet tells a level yet">
      For {characters} of level{' '}
      <ShortField
        className="input n"
        label="Party level"
        inputMode="numeric"
        value={String(level)}
        accept={wholeUpTo(20)}
        onCommit={store}
      />
    </p>
  );
}
