import { glide, motionMs } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import { type MouseEvent, useLayoutEffect, useRef } from 'react';
import { Fighter } from './Fighter';
import { pick, pickMore } from './picks';

interface OrderProps {
  fight: CombatView;
  selectedId?: string;
  nextId?: string;
  /** Opens what is counted of one of them. */
  onMore: (id: string) => void;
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

  useTurnInSight(list, isOver ? undefined : current?.id);

  const onClick = ({ target, shiftKey }: MouseEvent) => {
    const pressed = target as Element;
    const row = pressed.closest<HTMLElement>('[data-fighter]');
    const control = pressed.closest('button, input, select, label, a');
    if (!row || (control && !control.matches('.who'))) return;
    (shiftKey && !isOver ? pickMore : pick)(row.dataset.fighter!, current?.id);
  };
  const placeOf = (at: number) => {
    if (combatants.length === 1) return 'only';
    return at === 0 ? 'first' : at === combatants.length - 1 ? 'last' : 'between';
  };
  const turnOf = (id: string, at: number) => {
    if (isOver) return undefined;
    return at === turn ? 'now' : id === nextId ? 'next' : undefined;
  };
  return (
    <>
      <div className="cols" aria-hidden="true">
        <span />
        <span />
        <span />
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
      >
        {combatants.map((one, at) => (
          <Fighter
            key={one.id}
            one={one}
            card={info[one.entityId ?? '']}
            effects={effects}
            place={placeOf(at)}
            turn={turnOf(one.id, at)}
            isSelected={one.id === selectedId}
            isOver={isOver}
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
