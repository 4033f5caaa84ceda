import { CheckBox } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { useState } from 'react';
import { SharedLayoutAsk } from '../preferences/SharedLayoutAsk';

/** Whether every board shows the same links, or each keeps its own. */
export function SharedLinks() {
  const isShared = useWindow((s) => s.info!.boards.sharedStrings);
  const [isAsking, setAsking] = useState(false);
  return (
    <div>
      <CheckBox
        checked={isShared}
        onChange={(on) =>
          on ? setAsking(true) : void act('board:sharedStrings', { on, winner: 'global' })
        }
      >
        Links are the same on every board
      </CheckBox>
      <p className="hint">
        Untick to let each storyline board keep its own links (each board gets a copy to change).
        Ticking it again asks which board’s links to keep.
      </p>
      {isAsking && (
        <SharedLayoutAsk
          title="Same links on every board"
          text="The boards have their own links now. Which links should every board share: the global board’s, or the storyline boards’?"
          onChoose={(winner) => void act('board:sharedStrings', { on: true, winner })}
          onClose={() => setAsking(false)}
        />
      )}
    </div>
  );
}
