import { useMenu } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { addLine, startLine } from '../openLine';
import { usePrep } from '../prepContext';

/** A scene of its own, or an encounter as one. */
export function AddScene() {
  const prepId = usePrep().prep.id;
  const addEncounter = () =>
    startLine(() => useBoard.getState().act('prep:addEncounter', { prepId }));
  const { menu, button } = useMenu('Add a scene', () => [
    { label: 'Scene', onClick: () => void addLine(prepId, 'scene') },
    { label: 'Encounter', onClick: () => void addEncounter() },
  ]);
  return (
    <>
      <button type="button" className="prep-add" title="Add a scene or an encounter" {...button}>
        + Scene
      </button>
      {menu}
    </>
  );
}
