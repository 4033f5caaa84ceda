import { Icon, type SpriteIcon } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { amountIn } from '@shared/combat/fight/amounts';
import { effectLabel } from '@shared/combat/fight/effects';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { isBloodied, isDying } from '@shared/combat/fight/hints';
import type { Combatant, Effect } from '@shared/combat/fight/state';
import { effectStrikes } from '@shared/combat/fight/strikes';
import { CONDITIONS, conditionWords } from '@shared/combat/fight/words';
import { Check } from 'lucide-react';
import { type CSSProperties, memo } from 'react';
import { AmountField } from './AmountField';
import { DeathSaves } from './DeathSaves';
import { FighterFace } from './FighterFace';
import { OwedSaves } from './OwedSaves';
import { aimHere, GROUP, mark, setCritical, spendAmount, usePicks } from './picks';
import { type Place, RowTools, type RowToolsProps } from './RowTools';
import { useAfterHit } from './typedHit';

const SIDE_LABELS = { party: 'Party', foe: 'Foe', ally: 'Ally' } as const;
export const OUT_LABELS = { down: 'Down', fled: 'Fled', surrendered: 'Surrendered' } as const;

interface FighterProps extends Omit<RowToolsProps, 'place'> {
  one: Combatant;
  card?: CombatantInfo;
  effects: readonly Effect[];
  /** Whom the arrows in this row move. */
  tools?: Combatant;
  toolsPlace?: Place;
  turn?: 'now' | 'next';
  /** The order is still being set. */
  isBeginning: boolean;
  isSelected: boolean;
}

export const amountFieldId = (id: string) => `amount-${id}`;

/** One row of the order: who it is, how it is, and the field to hit it. */
export const Fighter = memo(function Fighter({
  one,
  card,
  effects,
  tools,
  toolsPlace = 'between',
  turn,
  isBeginning,
  isSelected,
  isOver,
  ...moving
}: FighterProps) {
  const { id, name, side, hp, maxHp, tempHp, out } = one;
  const inGroup = usePicks((s) => s.group.includes(id));
  const hasGroup = usePicks((s) => s.group.length > 0);
  const isPicked = hasGroup ? inGroup : isSelected;
  const isHurt = isBloodied(one);
  const marks = {
    'is-party': side === 'party',
    'is-ally': side === 'ally',
    'is-now on-paper': turn === 'now',
    'is-out': out !== null,
    'is-low': isHurt,
    'is-dying': isDying(one) && !out,
    'is-picked': isPicked,
    'is-looked-at': hasGroup && isSelected,
  };
  const looks = Object.entries(marks).flatMap(([look, isOn]) => (isOn ? look : []));
  return (
    <li
      className={['fighter pointable', ...looks].join(' ')}
      data-fighter={id}
      aria-current={turn === 'now' || undefined}
    >
      {turn === 'now' && <Flame />}
      {turn === 'next' && <em className="soon">NEXT</em>}
      <FighterFace card={card} width={30} />
      {!isOver && (
        <button
          type="button"
          className="pick-box"
          tabIndex={-1}
          aria-label={`Damage ${name} together with others`}
          aria-pressed={inGroup}
          onClick={() => mark(id)}
        >
          {inGroup && <Icon icon={Check} size={14} />}
        </button>
      )}
      <button
        type="button"
        className="who"
        tabIndex={-1}
        title={one.entityId ? `${name}. Double-click: open its stat block` : name}
        onDoubleClick={() => one.entityId && void useWindow.getState().openSheet(one.entityId)}
      >
        <b>{name}</b>
        <i>{levelOf(one, card)}</i>
        <span className="sr">{SIDE_LABELS[side]}</span>
      </button>
      {isDying(one) && !isOver ? (
        <DeathSaves one={one} />
      ) : (
        <States
          one={one}
          card={card}
          effects={effects}
          isOver={isOver}
          initiative={isBeginning && side !== 'party' ? card?.initiative : null}
        />
      )}
      <b className="ac">
        <span className="sr">Armor Class </span>
        {one.ac || '?'}
      </b>
      {out ? (
        <span className="out-word">{OUT_LABELS[out]}</span>
      ) : (
        <>
          <span className="sr">Hit points</span>
          <span className="hp">
            {isHurt && <Icon icon="cond-bloodied" size={13} />}
            {isHurt && <span className="sr">Bloodied</span>}
            <b>{hp || maxHp ? hp : '?'}</b>/{maxHp || '?'}
            {tempHp > 0 && <em> +{tempHp}</em>}
          </span>
          <HitPointBar one={one} card={card} />
        </>
      )}
      {isOver ? (
        <span />
      ) : inGroup ? (
        <GroupAmount id={id} />
      ) : (
        <AmountField
          of={id}
          id={amountFieldId(id)}
          className="slot"
          label={`Amount for ${name}`}
          onFocus={() => aimHere(id)}
        />
      )}
      <span className="tail">
        <Tail one={one} inGroup={inGroup} isOver={isOver} />
        {tools && <RowTools {...moving} one={tools} place={toolsPlace} isOver={isOver} />}
      </span>
    </li>
  );
});

export function levelOf({ side }: Combatant, card?: CombatantInfo): string {
  if (side === 'party') return card?.level ? `Lvl ${card.level}` : '';
  return `CR ${card?.cr || '?'}`;
}

function Flame() {
  return (
    <svg className="flame" viewBox="0 0 18 26" aria-hidden="true">
      <path
        d="M9 1c5 8 7.500 11.500 7.500 16a7.500 7.500 0 0 1-15 0C1.500 12.500 4 9 9 1z"
        fill="#ff9f3d"
      />
      <path
        d="M9 8c3.200 5 4.800 7.500 4.800 10.200a4.800 4.800 0 0 1-9.600 0C4.200 15.500 5.800 13 9 8z"
        fill="#ffd97a"
      />
      <path
        d="M9 15c1.500 2.300 2.200 3.700 2.200 5a2.200 2.200 0 0 1-4.400 0c0-1.300.7-2.700 2.200-5z"
        fill="#fffbe6"
      />
    </svg>
  );
}

/** No fight lasts longer, and the names need the room. */
const MOST_ROUNDS = 50;

const isKnown = (name: string) => (CONDITIONS as readonly string[]).includes(name);

interface StatesProps extends Pick<FighterProps, 'one' | 'card' | 'effects' | 'isOver'> {
  /** What it rolls with, while the order is being set. */
  initiative?: string | null;
}

/** What is on it, as far as there is room; the page on the right tells all. */
function States({ one, card, effects, isOver, initiative }: StatesProps) {
  // What is on everybody stands above the rows.
  const own = effects.filter(({ scope, ids }) => scope === 'some' && ids.includes(one.id));
  return (
    <span className="states">
      {initiative && (
        <span className="cond is-effect is-initiative">
          <span>Initiative</span> <i>{initiative.replace('-', '−')}</i>
        </span>
      )}
      {!isOver && <OwedSaves one={one} strikes={effectStrikes(one, effects, card)} isShort />}
      {one.conditions.map((condition) => (
        <span
          key={`${condition.name} ${condition.src}`}
          className="cond"
          title={conditionWords(one, condition)}
        >
          {isKnown(condition.name) && (
            <Icon icon={`cond-${condition.name.toLowerCase()}` as SpriteIcon} size={14} />
          )}
          <span>{conditionWords(one, condition)}</span>
          {condition.rounds && condition.rounds <= MOST_ROUNDS && <i>{condition.rounds}</i>}
        </span>
      ))}
      {one.lastStand && !one.lastStand.due && (
        <span
          className="cond is-effect"
          title={card?.traits.find(({ name }) => name === one.lastStand?.trait)?.text}
        >
          <span>Not down: {one.lastStand.trait}</span>
        </span>
      )}
      {one.mirror ? (
        <span className="cond">
          <span>{counted(one.mirror, 'image')}</span>
        </span>
      ) : null}
      {one.displacement === 'on' && (
        <span className="cond">
          <span>Displaced</span>
        </span>
      )}
      {own.map((effect) => (
        <span key={effect.id} className="cond is-effect" title={effectLabel(effect)}>
          <span>{effect.name}</span>
        </span>
      ))}
    </span>
  );
}

/** Hatched: what the typed amount will take, resistances counted. */
function HitPointBar({ one, card }: Pick<FighterProps, 'one' | 'card'>) {
  const { hp, maxHp } = one;
  const after = useAfterHit(one, card);
  const percent = (points: number) => `${maxHp > 0 ? Math.min(100, (points / maxHp) * 100) : 0}%`;
  const style = { '--after': percent(after), '--hp': percent(hp) } as CSSProperties;
  return <span className="bar" style={style} />;
}

/** What the group's damage is for this one; it is typed on the right. */
function GroupAmount({ id }: { id: string }) {
  const amount = usePicks((s) => amountIn(s.amounts[GROUP]));
  const isHalved = usePicks((s) => s.halved.includes(id));
  return (
    <span className="slot">{amount !== null && (isHalved ? Math.floor(amount / 2) : amount)}</span>
  );
}

/** Whoever lies there is hit critically from within 5 feet. */
export function CriticalHit() {
  const isCritical = usePicks((s) => s.isCritical);
  return (
    <button
      type="button"
      className="ink-button"
      aria-pressed={isCritical}
      title="A critical hit, as every hit from within 5 feet on somebody unconscious: two failed death saves"
      // The amount keeps the focus: Enter deals it.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => setCritical(!isCritical)}
    >
      Crit
    </button>
  );
}

type TailProps = Pick<FighterProps, 'one' | 'isOver'> & { inGroup: boolean };

function Tail({ one, inGroup, isOver }: TailProps) {
  const isTyped = usePicks((s) => !inGroup && amountIn(s.amounts[one.id]) !== null);
  const isHalved = usePicks((s) => inGroup && s.halved.includes(one.id));
  if (isHalved) return <span className="picked-word">Half, saved</span>;
  if (isTyped && !isOver) {
    // These buttons go, and the arrows come up in their place: a second Enter must not move the row.
    const spend = (use: 'damage' | 'heal', button: HTMLButtonElement) => {
      button.blur();
      void spendAmount(one.id, use);
    };
    const isDown = isDying(one);
    return (
      <span className={isDown ? 'deal is-full' : 'deal'}>
        {isDown && <CriticalHit />}
        <button
          type="button"
          className="danger"
          onClick={({ currentTarget }) => spend('damage', currentTarget)}
        >
          Damage
        </button>
        <button
          type="button"
          className="ink-button"
          title="Shift+Enter"
          onClick={({ currentTarget }) => spend('heal', currentTarget)}
        >
          Heal
        </button>
      </span>
    );
  }
  return (
    one.notes && (
      <span className="note-line" title={one.notes}>
        {one.notes}
      </span>
    )
  );
}
