import { askNewCharacter } from '@renderer/cards/AddCharacter';
import { newCardOnSheet } from '@renderer/cards/newCard';
import { Button, Icon } from '@renderer/kit';
import { askImportMap } from '@renderer/places/askImportMap';
import { useWindow } from '@renderer/store/useWindow';

/** What a table needs in the middle of a sentence: somebody new, a monster, a map. */
export function ChestWindow() {
  return (
    <div className="chest">
      <Button onClick={() => void newCardOnSheet('NPC')}>
        <Icon icon="emblem-npc" size={34} />
        New NPC
      </Button>
      <Button onClick={() => void useWindow.getState().goTo('library')}>
        <Icon icon="rail-library" size={34} />
        Library and rules
      </Button>
      <Button onClick={() => void askImportMap()}>
        <Icon icon="rail-map" size={34} />
        Import a map
      </Button>
      <Button onClick={() => askNewCharacter()}>
        <Icon icon="emblem-pc" size={34} />
        Add a player character
      </Button>
    </div>
  );
}
