import { useSpellRules } from '@renderer/combat/fight/advice/useSpellRules';
import { FighterFace } from '@renderer/combat/fight/FighterFace';
import { aimAt } from '@renderer/combat/fight/picks';
import type { CombatView } from '@shared/combat/fight/fightView';
import { combatantHints } from '@shared/combat/fight/hints';
import type { Combatant } from '@shared/combat/fight/state';
import { likelyThisTurn } from '@shared/combat/fight/turnSuggestions';
import { useMemo } from 'react';

interface TurnSlipProps {
  fight: CombatView;
  one: Combatant;
  /** While somebody is hit, there is only room for the attack. */
  isShort: boolean;
  onOpen: () => void;
}

/** Whose turn it is, and what they would do with it. */
export function TurnSlip({
  fight: { state, info, ...fight },
  one,
  isShort,
  onOpen,
}: TurnSlipProps) {
  const card = info[one.entityId ?? ''];
  const rulesOf = useSpellRules({ state, info, ...fight });
  const likely = useMemo(
    () => likelyThisTurn(state, one, info, rulesOf),
    [state, one, info, rulesOf],
  );
  const hints = isShort ? [] : combatantHints(state, one, card);
  const first = likely[0];
  const attack = card?.actions.find(({ name }) => first?.text.startsWith(name));
  return (
    <section className={isShort ? 'phone-turn on-paper is-short' : 'phone-turn on-paper'}>
      <header>
        <FighterFace card={card} width={54} />
        <h2 aria-live="polite">
          <button type="button" aria-haspopup="dialog" onClick={onOpen}>
            {one.name}
          </button>
        </h2>
        <span>
          <small>AC</small>
          {one.ac || '?'}
        </span>
        <span>
          <small>HP</small>
          {one.hp || one.maxHp ? one.hp : '?'}
        </span>
      </header>
      {hints.slice(0, 2).map((hint) => (
        <p key={hint} className="phone-hint">
          {hint}
        </p>
      ))}
      {first && !isShort && (
        <p className="phone-likely">
          {first.text}
          {first.target && (
            <button type="button" onClick={() => aimAt(first.target!.id)}>
              {first.target.name}
            </button>
          )}
          {first.after}
        </p>
      )}
      {attack && (
        <p className="phone-does">
          {isShort && <b>{attack.name} </b>}
          {attack.text}
        </p>
      )}
    </section>
  );
}
