import { DeathSaves } from '@renderer/combat/fight/DeathSaves';
import { OUT_LABELS } from '@renderer/combat/fight/Fighter';
import { FighterFace } from '@renderer/combat/fight/FighterFace';
import { usePicks } from '@renderer/combat/fight/picks';
import { useAfterHit } from '@renderer/combat/fight/typedHit';
import { Icon, motionMs, type SpriteIcon } from '@renderer/kit';
import type { CombatantInfo, CombatView } from '@shared/combat/fight/fightView';
import { isBloodied, isDying } from '@shared/combat/fight/hints';
import type { Combatant } from '@shared/combat/fight/state';
import { CONDITIONS, conditionWords } from '@shared/combat/fight/words';
import { type CSSProperties, useLayoutEffect, useRef } from 'react';

interface TurnOrderProps {
  fight: CombatView;
  /** Who takes the next amount. */
  hitId?: string;
  onPick: (id: string) => void;
}

/** From whose turn is next; below a line wait those who have acted, and last stands who is out. */
export function TurnOrder({ fight, hitId, onPick }: TurnOrderProps) {
  const { state, info, status } = fight;
  const { combatants, turn } = state;
  const isIn = ({ out }: Combatant) => !out;
  const isOver = status === 'ended';
  const coming = isOver ? combatants.filter(isIn) : combatants.slice(turn + 1).filter(isIn);
  const acted = isOver ? [] : combatants.slice(0, turn).filter(isIn);
  const out = combatants.filter((one) => one.out && one !== combatants[turn]);
  const group = usePicks((s) => s.group);
  const isHit = (id: string) => (group.length > 0 ? group.includes(id) : id === hitId);
  const list = useRef<HTMLUListElement>(null);
  useMovesUp(list, combatants[turn]?.id);
  const row = (one: Combatant) => (
    <Row
      key={one.id}
      one={one}
      card={info[one.entityId ?? '']}
      isHit={isHit(one.id)}
      onPick={isOver ? undefined : () => onPick(one.id)}
    />
  );
  return (
    <ul ref={list} className="phone-order" aria-label="Combatants">
      {coming.map(row)}
      {acted.length > 0 && <li className="phone-next-round">Round {state.round + 1}</li>}
      {acted.map(row)}
      {out.map(row)}
    </ul>
  );
}

/** When the turn passes, the whole list moves up by a row. */
function useMovesUp(list: { current: HTMLElement | null }, currentId?: string): void {
  const before = useRef(currentId);
  useLayoutEffect(() => {
    if (before.current === currentId) return;
    before.current = currentId;
    const element = list.current!;
    element.scrollTo(0, 0);
    const height = (element.firstElementChild as HTMLElement | null)?.offsetHeight ?? 0;
    const path = [{ transform: `translateY(${height}px)` }, { transform: 'none' }];
    for (const row of element.children) {
      row.animate(path, { duration: motionMs(180), easing: 'ease-out' });
    }
  }, [list, currentId]);
}

interface RowProps {
  one: Combatant;
  card?: CombatantInfo;
  isHit: boolean;
  onPick?: () => void;
}

function Row({ one, card, isHit, onPick }: RowProps) {
  const { name, side, hp, maxHp, out, conditions, ac, lastStand } = one;
  const after = useAfterHit(one, card);
  const isHalved = usePicks((s) => s.halved.includes(one.id));
  const share = (points: number) => `${maxHp ? Math.min(100, (points / maxHp) * 100) : 0}%`;
  const isFalling = isDying(one) && !out;
  const marks = {
    'is-party': side === 'party',
    'is-low': isBloodied(one),
    'is-dying': isFalling,
    'is-out': out !== null,
  };
  const looks = Object.entries(marks).flatMap(([look, isOn]) => (isOn ? look : []));
  return (
    <li
      className={looks.join(' ')}
      data-fighter={one.id}
      style={{ '--v': share(hp), '--w': share(after) } as CSSProperties}
    >
      <button type="button" aria-pressed={isHit} disabled={!onPick} onClick={onPick}>
        <FighterFace card={card} width={38} />
        <b>{name}</b>
        <span className="phone-states">
          {isHalved && <b title="Made the save: half">½</b>}
          {lastStand && <em>{lastStand.trait}</em>}
          {conditions.map((condition) => {
            const words = conditionWords(one, condition);
            const icon = `cond-${condition.name.toLowerCase()}` as SpriteIcon;
            const isKnown = (CONDITIONS as readonly string[]).includes(condition.name);
            return (
              <i key={`${condition.name} ${condition.src}`} title={words}>
                {isKnown ? <Icon icon={icon} size={20} /> : words.slice(0, 3)}
                <span className="sr">{words}</span>
              </i>
            );
          })}
        </span>
        <i className="phone-ac">{ac}</i>
        <span className="phone-hp">{out ? OUT_LABELS[out] : hp || maxHp ? hp : '?'}</span>
      </button>
      {isFalling && <DeathSaves one={one} />}
    </li>
  );
}
