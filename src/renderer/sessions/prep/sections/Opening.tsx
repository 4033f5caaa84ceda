import { InlineField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { usePrep } from '../prepContext';

export function Opening() {
  const { id, premise } = usePrep().prep;
  return (
    <InlineField
      id="prep-premise"
      className="reads opening"
      label="Opening"
      multiline
      rows={1}
      maxLength={10_000}
      placeholder="Someone is pounding on the door at 2 a.m."
      value={premise}
      onCommit={(premise) => act('prep:update', { id, patch: { premise } })}
    />
  );
}
