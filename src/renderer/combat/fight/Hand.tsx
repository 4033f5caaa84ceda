import { Button, CheckBox, openDialog } from '@renderer/kit';
import { amountIn, numbersIn } from '@shared/combat/fight/amounts';
import type { DamagePart } from '@shared/combat/fight/damage';
import { isWon } from '@shared/combat/fight/ending';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import type { Combatant } from '@shared/combat/fight/state';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import { AmountField } from './AmountField';
import { usePassTurn } from './changeFight';
import { EndFightDialog } from './EndFightDialog';
import { CriticalHit } from './Fighter';
import { HitReactions } from './HitReactions';
import {
  GROUP,
  GROUP_FIELD,
  HAND_FIELD,
  leaveGroup,
  setDamageType,
  setHalved,
  spendAmount,
  typesFor,
  usePicks,
} from './picks';

interface HandProps {
  fight: CombatView;
  selected: Combatant;
  next?: Combatant;
  isPageOpen: boolean;
  onPage: () => void;
}

/** Amount, damage and whose turn is next: always in the same place. */
export function Hand({ fight, selected, next, isPageOpen, onPage }: HandProps) {
  const group = usePicks((s) => s.group);
  const together = fight.state.combatants.filter(({ id }) => group.includes(id));
  const pass = usePassTurn(fight);
  return (
    <div className="hand">
      {together.length > 0 ? (
        <GroupStrike together={together} />
      ) : (
        <Strike fight={fight} one={selected} isPageOpen={isPageOpen} onPage={onPage} />
      )}
      <div className="pass">
        <button
          type="button"
          className="prev"
          title="Previous turn (key: P)"
          aria-label="Previous turn"
          onClick={() => void pass('previousTurn')}
        >
          <kbd>P</kbd>Previous
        </button>
        {isWon(fight.state) ? (
          <button
            type="button"
            className="next"
            onClick={() => openDialog((close) => <EndFightDialog fight={fight} onClose={close} />)}
          >
            <span>
              <b>End combat…</b>
              All foes are out
            </span>
          </button>
        ) : (
          <button
            type="button"
            className="next"
            title="Key: N"
            aria-label="Next turn"
            onClick={() => void pass('nextTurn')}
          >
            <span>
              <b>Next turn</b>
              {next?.name}
            </span>
            <kbd>N</kbd>
          </button>
        )}
      </div>
    </div>
  );
}

interface DamageTypeSelectProps {
  /** Whom the damage is for; "group" is for all of them. */
  of: string;
  /** Of which number: "20+6" has two. */
  at?: number;
  label?: string;
}

export function DamageTypeSelect({ of, at = 0, label = 'Damage type' }: DamageTypeSelectProps) {
  const damageType = usePicks((s) => typesFor(of)(s)[at] ?? '');
  return (
    <select
      className="select"
      aria-label={label}
      title="Resistance, immunity and vulnerability come from the stat block"
      value={damageType}
      onChange={({ target }) => setDamageType(of, at, target.value as DamagePart['type'])}
    >
      <option value="">{at === 0 ? 'any type' : 'same type'}</option>
      {DAMAGE_TYPES.map((type) => (
        <option key={type}>{type}</option>
      ))}
    </select>
  );
}

/** Of "20+6" the 6 can be another kind of damage. It's still one hit. */
function FurtherTypes({ of }: { of: string }) {
  const text = usePicks((s) => s.amounts[of]);
  const [, ...further] = numbersIn(text) ?? [];
  return further.map((number, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the places of the numbers in a sum
    <span key={at} className="further">
      + {number} <DamageTypeSelect of={of} at={at + 1} label={`Damage type of ${number}`} />
    </span>
  ));
}

type StrikeProps = Pick<HandProps, 'fight' | 'isPageOpen' | 'onPage'> & { one: Combatant };

function Strike({ fight, one, isPageOpen, onPage }: StrikeProps) {
  const { id, name } = one;
  const hasAmount = usePicks((s) => amountIn(s.amounts[id]) !== null);
  const off = { disabled: !hasAmount };
  return (
    <>
      <div className="rises">
        <HitReactions fight={fight} one={one} />
        <FurtherTypes of={id} />
      </div>
      <div className="more">
        <b>{name}</b>
        <Button look="link" className="page-opener" aria-expanded={isPageOpen} onClick={onPage}>
          {name}
        </Button>
        {isDying(one) && <CriticalHit />}
        <DamageTypeSelect of={id} />
        <Button
          {...off}
          title="Set the hit points to this number"
          onClick={() => void spendAmount(id, 'setHp')}
        >
          Set HP
        </Button>
        <Button
          {...off}
          title="Temporary hit points"
          onClick={() => void spendAmount(id, 'tempHp')}
        >
          Temp
        </Button>
      </div>
      <div className="strike">
        <AmountField
          of={id}
          id={HAND_FIELD}
          className="input"
          label={`Amount for ${name}, on the right`}
          placeholder="0"
          hasWheel
        />
        <Button {...off} look="danger" onClick={() => void spendAmount(id, 'damage')}>
          Damage<kbd>Enter</kbd>
        </Button>
        <Button {...off} title="Shift+Enter" onClick={() => void spendAmount(id, 'heal')}>
          Heal
        </Button>
      </div>
    </>
  );
}

function GroupStrike({ together }: { together: readonly Combatant[] }) {
  const halved = usePicks((s) => s.halved);
  const hasAmount = usePicks((s) => (amountIn(s.amounts[GROUP]) ?? 0) > 0);
  const deal = () => void spendAmount(GROUP, 'damage');
  return (
    <form
      data-nothing-lost
      onSubmit={(event) => {
        event.preventDefault();
        // This form goes, and the focus would go on to the types of damage: "N" is for the next turn.
        (document.activeElement as HTMLElement).blur();
        deal();
      }}
    >
      <div className="rises">
        <div className="saved">
          <b>Made the save (half):</b>
          {together.map(({ id, name }) => (
            <CheckBox key={id} checked={halved.includes(id)} onChange={(on) => setHalved(id, on)}>
              {name}
            </CheckBox>
          ))}
        </div>
        <FurtherTypes of={GROUP} />
      </div>
      <div className="more">
        <b>Damage {together.length === 1 ? together[0]!.name : `${together.length} together`}</b>
        <DamageTypeSelect of={GROUP} />
        <Button look="link" onClick={leaveGroup}>
          Cancel
        </Button>
      </div>
      <div className="strike is-group">
        <AmountField
          of={GROUP}
          id={GROUP_FIELD}
          className="input"
          label="Damage"
          placeholder="0"
          hasWheel
        />
        <Button look="danger" submit disabled={!hasAmount}>
          Damage<kbd>Enter</kbd>
        </Button>
      </div>
    </form>
  );
}
