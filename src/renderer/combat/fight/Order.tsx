import { glide, motionMs } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isBeginning } from '@shared/combat/fight/turns';
import { type MouseEvent, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { changeFight } from './changeFight';
import { Fighter } from './Fighter';
import { lookAt, pick, pickMore, usePicks } from './picks';
import type { Place } from './RowTools';
import { isOnControl, useRowDrag } from './useRowDrag';

interface OrderProps {
  fight: CombatView;
  selectedId?: string;
  nextId?: string;
  /** Opens what is counted of one of them. */
  onMore: (id: string) => void;
}

/** The arrows stay under the pointer: in the row where they were pressed first, for the one they moved. */
interface Held {
  id: string;
  at: number;
}

const ROOMY_UP_TO = 9;
const SHOWN_AFTER_NOW = 3;

/** Everyone in the order of their turns. Rows keep their place and height while the fight runs. */
export function Order({ fight, selectedId, nextId, onMore }: OrderProps) {
  const { state, info } = fight;
  const { combatants, effects, turn } = state;
  const isOver = fight.status === 'ended';
  const current = combatants[turn];
  const list = useRef<HTMLOListElement>(null);

  const drag = useRowDrag();
  const [held, setHeld] = useState<Held | null>(null);

  useTurnInSight(list, isOver ? undefined : current?.id);

  const onClick = ({ target, shiftKey, ctrlKey, metaKey }: MouseEvent) => {
    const pressed = target as Element;
    const row = pressed.closest<HTMLElement>('[data-fighter]');
    if (!row || isOnControl(pressed)) return;
    ((shiftKey || ctrlKey || metaKey) && !isOver ? pickMore : pick)(row.dataset.fighter!);
  };
  const onMove = useCallback((id: string, by: 1 | -1, { currentTarget, detail }: MouseEvent) => {
    const row = currentTarget.closest('[data-fighter]')!;
    // A key leaves the focus on its button, wherever that goes.
    if (detail > 0) setHeld({ id, at: [...row.parentElement!.children].indexOf(row) });
    if (usePicks.getState().group.length === 0) lookAt(id);
    void changeFight({ kind: 'move', id, by });
  }, []);
  const onLeave = useCallback(() => setHeld(null), []);
  const placeOf = (at: number): Place => {
    if (combatants.length === 1) return 'only';
    return at === 0 ? 'first' : at === combatants.length - 1 ? 'last' : 'between';
  };
  const toolsAt = (at: number) => {
    const of = held?.at === at ? combatants.findIndex(({ id }) => id === held.id) : at;
    const one = combatants[of];
    const isElsewhere = held && held.at !== at && one?.id === held.id;
    return one && !isElsewhere ? { tools: one, toolsPlace: placeOf(of) } : {};
  };
  const turnOf = (id: string, at: number) => {
    if (isOver) return undefined;
    return at === turn ? 'now' : id === nextId ? 'next' : undefined;
  };
  return (
    <>
      <div className="cols" aria-hidden="true">
        <span className="order-hint">
          {!isOver &&
            (isBeginning(state)
              ? 'Drag the rows into the order of initiative'
              : 'Ctrl- or Shift-click several to damage them together')}
        </span>
        <span className="r">AC</span>
        <span className="r">HP</span>
        <span />
        <span className="r">{!isOver && 'DAMAGE'}</span>
        <span />
      </div>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the arrow keys pick rows, too */}
      <ol
        ref={list}
        className={combatants.length <= ROOMY_UP_TO ? 'fighters is-roomy' : 'fighters'}
        onClick={onClick}
        onDragStart={(event) => event.preventDefault()}
        {...(isOver ? {} : drag)}
      >
        {combatants.map((one, at) => (
          <Fighter
            key={one.id}
            one={one}
            card={info[one.entityId ?? '']}
            effects={effects}
            {...toolsAt(at)}
            turn={turnOf(one.id, at)}
            isBeginning={!isOver && isBeginning(state)}
            isSelected={one.id === selectedId}
            isOver={isOver}
            onMove={onMove}
            onLeave={onLeave}
            onMore={onMore}
          />
        ))}
      </ol>
    </>
  );
}

const rowOf = (list: HTMLElement, id: string) =>
  list.querySelector<HTMLElement>(`[data-fighter="${CSS.escape(id)}"]`);

/** The light glides to whoever has the turn, and a long list follows it, with the next ones. */
function useTurnInSight(list: { current: HTMLElement | null }, currentId?: string): void {
  const lit = useRef<number | null>(null);
  useLayoutEffect(() => {
    const row = currentId && rowOf(list.current!, currentId);
    if (!row) return;
    const from = lit.current;
    lit.current = row.offsetTop;
    if (from === null) row.scrollIntoView({ block: 'nearest' });
    else {
      const path = [{ translate: `0 ${from - row.offsetTop}px` }, { translate: '0 0' }];
      const timing = { duration: motionMs(180), easing: 'ease-out', pseudoElement: '::before' };
      row.animate(path, timing);
      const rows = [...list.current!.children];
      const last = rows[Math.min(rows.indexOf(row) + SHOWN_AFTER_NOW, rows.length - 1)]!;
      last.scrollIntoView({ block: 'nearest', behavior: glide() });
      if (last !== row && row.offsetTop < list.current!.scrollTop) {
        row.scrollIntoView({ block: 'nearest', behavior: glide() });
      }
    }
  }, [list, currentId]);
}
