import { useDraft } from '@renderer/kit';
import { useLayoutEffect } from 'react';
import { useBuilding } from './openBuilding';

const MOST = 40;

/** From 1 to 40; null where no number is typed. */
function readRoll(typed: string): number | null {
  const roll = Math.round(Number(typed));
  return typed.trim() && Number.isFinite(roll) ? Math.min(MOST, Math.max(1, roll)) : null;
}

/** The players' last skill check here. What needs no more than that opens while it is typed. */
export function RolledBar() {
  const { building, change, atHand, fieldId } = useBuilding();
  const draft = useDraft({
    value: building.roll === null ? '' : String(building.roll),
    accept: (typed) => (typed === '' ? typed : (readRoll(typed)?.toString() ?? null)),
    onCommit: (typed) => change(() => ({ roll: readRoll(typed) })),
  });
  const roll = readRoll(draft.text);
  const typedRoll = draft.isChanged ? roll : undefined;
  useLayoutEffect(() => {
    atHand.setState({ typedRoll });
    return () => atHand.setState({ typedRoll: undefined });
  }, [atHand, typedRoll]);
  return (
    <div className="players-rolled" title="Secrets with that score or less open up">
      <label htmlFor={fieldId('roll')}>Players rolled</label>
      <input
        id={fieldId('roll')}
        className="input"
        inputMode="numeric"
        autoComplete="off"
        placeholder="–"
        maxLength={4}
        value={draft.text}
        onFocus={({ target }) => target.select()}
        onChange={({ target }) => draft.type(target.value)}
        onBlur={draft.commit}
        onKeyDown={draft.leaveByKey}
      />
      <em>
        {roll === null
          ? 'Type what the players rolled'
          : `Secrets with score ${roll} or less are open.`}
      </em>
    </div>
  );
}
