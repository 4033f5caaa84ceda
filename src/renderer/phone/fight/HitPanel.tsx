import { CriticalHit } from '@renderer/combat/fight/Fighter';
import { DamageTypeSelect } from '@renderer/combat/fight/Hand';
import { HitReactions } from '@renderer/combat/fight/HitReactions';
import {
  GROUP,
  leaveGroup,
  mark,
  pick,
  spendAmount,
  typeAmount,
  usePicks,
} from '@renderer/combat/fight/picks';
import { useAfterHit } from '@renderer/combat/fight/typedHit';
import { Button, Icon, IconButton } from '@renderer/kit';
import { useWayBack } from '@renderer/store/wayBack';
import { amountIn } from '@shared/combat/fight/amounts';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import type { Combatant } from '@shared/combat/fight/state';
import { UsersRound, X } from 'lucide-react';

const DIGITS = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '0'];
const MOST_DIGITS = 4;
const MOST_NUMBERS = 3;

interface HitPanelProps {
  fight: CombatView;
  one: Combatant;
  /** Opens conditions and the rest. */
  onOpen: () => void;
}

/** The digits for whoever was touched. Damage or Heal puts them away. */
export function HitPanel({ fight, one, onOpen }: HitPanelProps) {
  const { id, name, hp } = one;
  const together = usePicks((s) => s.group.length);
  const key = together > 0 ? GROUP : id;
  const typed = usePicks((s) => s.amounts[key] ?? '');
  const after = useAfterHit(one, fight.info[one.entityId ?? '']);
  const hasAmount = amountIn(typed) !== null;
  useWayBack('page', () => pick(null));
  // "20+6" is one hit with two kinds of damage: the type is that of the number that is being typed.
  const numbers = typed.split('+');
  const press = (digit: string) => {
    if (numbers.at(-1)!.length < MOST_DIGITS) typeAmount(key, typed + digit);
  };
  const spend = async (use: 'damage' | 'heal') => {
    const { picked, aimed, group } = usePicks.getState();
    await spendAmount(key, use);
    const now = usePicks.getState();
    // On a slow line somebody else may have been touched by now.
    const isSame = now.picked === picked && now.aimed === aimed;
    const isSameGroup = now.group === group || now.group.length === 0;
    // An amount that could not be dealt is back in its place, to be tried again.
    if (isSame && isSameGroup && !now.amounts[key]) pick(null);
  };
  return (
    <section className="phone-hit" aria-label={`Amount for ${name}`}>
      <p className="phone-hit-who">
        {together > 0 ? (
          <span>
            {together} together <small>Touch a row again for half</small>
          </span>
        ) : (
          <>
            <button type="button" aria-haspopup="dialog" onClick={onOpen}>
              {name} ▸
            </button>
            <span>{hasAmount && `${hp} → ${after}`}</span>
            {isDying(one) && <CriticalHit />}
          </>
        )}
        <IconButton
          icon={UsersRound}
          label="Hit several together"
          pressed={together > 0}
          onClick={() => {
            if (together === 0) {
              mark(id);
              return;
            }
            leaveGroup();
            typeAmount(id, typed);
          }}
        />
        <DamageTypeSelect of={key} at={numbers.length - 1} />
      </p>
      {together === 0 && (
        <p className="phone-answers">
          <HitReactions fight={fight} one={one} />
        </p>
      )}
      <div className="phone-digits">
        {DIGITS.map((digit) => (
          <button key={digit} type="button" onClick={() => press(digit)}>
            {digit}
          </button>
        ))}
        <button
          type="button"
          aria-label="Plus another kind of damage"
          disabled={!hasAmount || numbers.length === MOST_NUMBERS}
          onClick={() => typeAmount(key, `${typed}+`)}
        >
          +
        </button>
      </div>
      <div className="phone-strike">
        <button
          type="button"
          aria-label={typed ? `${typed}: take back a digit` : 'Put the digits away'}
          onClick={() => (typed ? typeAmount(key, typed.slice(0, -1)) : pick(null))}
        >
          {typed || <Icon icon={X} size={24} />}
        </button>
        <Button look="danger" disabled={!hasAmount} onClick={() => void spend('damage')}>
          Damage
        </Button>
        <Button disabled={!hasAmount || together > 0} onClick={() => void spend('heal')}>
          Heal
        </Button>
      </div>
    </section>
  );
}
