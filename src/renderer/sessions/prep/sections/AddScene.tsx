import { IconButton } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { Swords } from 'lucide-react';
import { addLine, startLine } from '../openLine';
import { usePrep } from '../prepContext';

/** A scene of its own, or an encounter as one. */
export function AddScene() {
  const prepId = usePrep().prep.id;
  const addEncounter = () => startLine(() => act('prep:addEncounter', { prepId }));
  return (
    <>
      <button type="button" className="prep-add" onClick={() => void addLine(prepId, 'scene')}>
        + Scene
      </button>
      <IconButton
        className="prep-add"
        icon={Swords}
        label="Add an encounter"
        onClick={() => void addEncounter()}
      />
    </>
  );
}
