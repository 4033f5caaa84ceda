import { newCardOnSheet } from '@renderer/cards/newCard';
import { Button } from '@renderer/kit';
import { askImportMap } from '@renderer/places/askImportMap';
import { useBoard } from '@renderer/store/useBoard';

/** What a table needs in the middle of a sentence: somebody new, a monster, a map. */
export function ChestWindow() {
  return (
    <div className="chest">
      <Button onClick={() => void newCardOnSheet('NPC')}>New NPC</Button>
      <Button onClick={() => void useBoard.getState().goTo('library')}>Library and SRD</Button>
      <Button onClick={() => void askImportMap()}>Import a map</Button>
      <Button onClick={() => void newCardOnSheet('PC', 'player character')}>
        Add a player character
      </Button>
    </div>
  );
}
