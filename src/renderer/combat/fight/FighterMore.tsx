import { Button, CheckBox, IconButton, Layer } from '@renderer/kit';
import { Pips } from '@renderer/stats/sheet/Pips';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { legendaryActionsNow } from '@shared/combat/fight/lair';
import { mostUses } from '@shared/combat/fight/limitedUses';
import { type Combatant, tallyOf } from '@shared/combat/fight/state';
import { slotsTotal } from '@shared/stats/spellSlots';
import { X } from 'lucide-react';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { cardSlots } from './cardResources';
import { changeFight } from './changeFight';

interface FighterMoreProps {
  one: Combatant;
  card?: CombatantInfo;
  round: number;
  isOver: boolean;
  onClose: () => void;
}

/** What is counted of one combatant. It lies over the rows, so that none of them moves. */
export function FighterMore({ onClose, ...props }: FighterMoreProps) {
  const { one, card, round, isOver } = props;
  const panel = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const row = document.querySelector(`[data-fighter="${CSS.escape(one.id)}"]`);
    const { top, bottom, left } = row!.getBoundingClientRect();
    const { style, offsetHeight } = panel.current!;
    const fitsBelow = bottom + offsetHeight < innerHeight;
    style.left = `${Math.max(4, Math.min(left + 34, innerWidth - panel.current!.offsetWidth - 4))}px`;
    style.top = `${fitsBelow ? bottom : Math.max(4, top - offsetHeight)}px`;
    panel.current!.focus();
  }, [one.id]);
  return (
    <Layer onClose={onClose}>
      <div
        ref={panel}
        className="fighter-more popover"
        role="dialog"
        aria-label={`More of ${one.name}`}
        tabIndex={-1}
      >
        <header>
          <h3 className="section">{one.name}</h3>
          <IconButton icon={X} label={`Hide more for ${one.name}`} onClick={onClose} />
        </header>
        <Rounds one={one} round={round} isOver={isOver} />
        <fieldset disabled={isOver}>
          {card && <Uses one={one} card={card} />}
          <Tricks one={one} card={card} />
        </fieldset>
      </div>
    </Layer>
  );
}

const ROUNDS_SHOWN = 5;

function Rounds({ one, round, isOver }: Pick<FighterMoreProps, 'one' | 'round' | 'isOver'>) {
  const { id } = one;
  const from = Math.max(1, round - ROUNDS_SHOWN + 1);
  const rounds = Array.from({ length: round - from + 1 }, (_, at) => from + at);
  const ticks = (what: 'r' | 'c', name: string) =>
    rounds.map((each) => (
      <td key={each}>
        <CheckBox
          checked={tallyOf(one, each)[what]}
          disabled={isOver}
          onChange={(on) => void changeFight({ kind: 'tick', id, round: each, what, on })}
        >
          <span className="sr">
            {name} in round {each}
          </span>
        </CheckBox>
      </td>
    ));
  return (
    <table>
      <thead>
        <tr>
          <th>Round</th>
          {rounds.map((each) => (
            <th key={each} aria-current={each === round || undefined}>
              {each}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        <tr>
          <th>Damage / heal</th>
          {rounds.map((each) => {
            const { dmg, heal } = tallyOf(one, each);
            return (
              <td key={each}>
                {dmg > 0 && `−${dmg}`}
                {heal > 0 && ` +${heal}`}
              </td>
            );
          })}
        </tr>
        <tr title="Reaction used (comes back at the start of its turn)">
          <th>Reaction</th>
          {ticks('r', 'Reaction used')}
        </tr>
        <tr title="Concentrating on a spell">
          <th>Concentration</th>
          {ticks('c', 'Concentrating')}
        </tr>
      </tbody>
    </table>
  );
}

const MOST_PIPS = 12;

interface UseRowProps {
  label: string;
  total: number;
  used: number;
  hint?: string;
  onChange: (used: number) => unknown;
}

function UseRow({ label, total, used, hint, onChange }: UseRowProps) {
  return (
    <p className="use-row" title={hint}>
      <b>{label}</b>
      <Pips
        label={label}
        total={total}
        used={used}
        most={MOST_PIPS}
        onChange={(next) => onChange(next(used))}
      />
      {used > 0 && (
        <Button look="link" onClick={() => onChange(0)}>
          Refresh
        </Button>
      )}
    </p>
  );
}

function Uses({ one, card }: { one: Combatant; card: CombatantInfo }) {
  const { id, entityId, used, legendaryUsed } = one;
  const { limited, lair, slots } = card;
  const legendaryActions = legendaryActionsNow(one, card);
  const totals = slotsTotal(slots);
  const setUsed = (use: CombatantInfo['limited'][number], count: number) =>
    changeFight({
      kind: 'used',
      id,
      key: use.key,
      name: use.name,
      count,
      recharge: use.kind === 'recharge',
    });
  const canRefresh = legendaryUsed > 0 || Object.values(used).some((count) => count > 0);
  return (
    <>
      {legendaryActions > 0 && (
        <UseRow
          label="Legendary actions"
          total={legendaryActions}
          used={legendaryUsed}
          hint="Back at the start of its turn"
          onChange={(count) => changeFight({ kind: 'legendaryUsed', id, count })}
        />
      )}
      {lair && <p>Lair action on initiative 20 (losing ties).</p>}
      {limited.map((use) => {
        const spent = used[use.key] ?? 0;
        return use.kind === 'recharge' ? (
          <CheckBox key={use.key} checked={spent > 0} onChange={(on) => setUsed(use, on ? 1 : 0)}>
            <span>
              <b>{use.name}</b> {spent > 0 ? `(spent: recharges on ${use.recharge})` : '(ready)'}
            </span>
          </CheckBox>
        ) : (
          <UseRow
            key={use.key}
            label={`${use.name} (${mostUses(one, use)}/Day)`}
            total={mostUses(one, use)}
            used={spent}
            onChange={(count) => setUsed(use, count)}
          />
        );
      })}
      {canRefresh && (
        <Button look="link" onClick={() => void changeFight({ kind: 'refresh', id })}>
          Refresh all
        </Button>
      )}
      {entityId && (totals.some((total) => total > 0) || slots.pact.count > 0) && (
        <p>
          <b>Spell slots</b> (kept on the card; Long rest refills)
        </p>
      )}
      {entityId &&
        cardSlots(entityId, slots).map((row) => (
          <UseRow key={row.label} {...row} onChange={row.spend} />
        ))}
    </>
  );
}

/** What only some can do: split, show duplicates, stand elsewhere. */
function Tricks({ one, card }: { one: Combatant; card?: CombatantInfo }) {
  const { id, mirror, displacement } = one;
  const setMirror = (left: number | null) => () => void changeFight({ kind: 'mirror', id, left });
  const types = card?.split?.join(' or ');
  const damage = types ? `${types} damage` : '';
  const when = [damage, card?.splitOnBloodied ? 'when Bloodied' : ''].filter(Boolean).join(' or ');
  let image: ReactNode;
  if (mirror) {
    image = (
      <>
        <Button onClick={setMirror(mirror - 1)}>Hit a duplicate</Button> {mirror} left{' '}
        <Button look="link" onClick={setMirror(null)}>
          End
        </Button>
      </>
    );
  } else if (card?.mirrorImage || mirror === 0) {
    image = <Button onClick={setMirror(3)}>Mirror Image (3 duplicates)</Button>;
  } else {
    image = (
      <Button look="link" title="For a creature or character that casts it" onClick={setMirror(3)}>
        Mirror Image…
      </Button>
    );
  }
  return (
    <>
      {card?.split && (
        <p>
          <Button
            title={`Splits by itself when it takes ${damage || 'damage that splits it'} with at least 10 HP`}
            onClick={() => void changeFight({ kind: 'split', id })}
          >
            Split
          </Button>{' '}
          {when && `on ${when}, `}10+ HP, Medium or larger: two with half each, one size smaller
          (happens by itself)
        </p>
      )}
      <p>{image}</p>
      {(card?.displacement || displacement) && (
        <CheckBox
          checked={displacement === 'on'}
          onChange={(on) => void changeFight({ kind: 'displacement', id, on })}
        >
          Displacement (off when it takes damage, back at the start of its turn)
        </CheckBox>
      )}
    </>
  );
}
