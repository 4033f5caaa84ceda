import { Button, CheckBox } from '@renderer/kit';
import type { MouseEvent } from 'react';
import { bringBack, bringBackLabel } from './bringBack';
import type { RemovedThing } from './removedThings';

/** The height of a row, as in the styles. */
export const REMOVED_ROW_PX = 44;

interface RemovedRowProps {
  thing: RemovedThing;
  isPicked: boolean;
  onPick: (event: MouseEvent) => void;
  onToggle: () => void;
  onMenu: (event: MouseEvent) => void;
}

export function RemovedRow({ thing, isPicked, onPick, onToggle, onMenu }: RemovedRowProps) {
  const { kind, name, about } = thing;
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: for keys there is its check box
    <li
      className={isPicked ? 'removed is-picked' : 'removed'}
      title="Right-click to restore or delete permanently"
      onClick={(event) => {
        if (!(event.target as Element).closest('button, label')) onPick(event);
      }}
      onContextMenu={(event) => {
        event.preventDefault();
        onMenu(event);
      }}
    >
      <CheckBox checked={isPicked} onChange={onToggle}>
        <span className="sr">Select {name}</span>
      </CheckBox>
      <div>
        <b>{name}</b>
        <span className="muted">{about}</span>
      </div>
      <Button onClick={() => void bringBack(thing)}>{bringBackLabel(kind)}</Button>
    </li>
  );
}
