import { ActionDamage, ActionText } from '@renderer/combat/fight/advice/ActionText';
import { useSpellRules } from '@renderer/combat/fight/advice/useSpellRules';
import { FighterFace } from '@renderer/combat/fight/FighterFace';
import { aimAt } from '@renderer/combat/fight/picks';
import { bareName } from '@shared/combat/fight/creatureTexts';
import type { CombatView } from '@shared/combat/fight/fightView';
import { combatantHints } from '@shared/combat/fight/hints';
import { limitOf } from '@shared/combat/fight/limitedUses';
import type { Combatant } from '@shared/combat/fight/state';
import { likelyThisTurn, withNamedActions } from '@shared/combat/fight/turnSuggestions';
import { abilityFacts } from '@shared/stats/abilityTexts';
import { useMemo } from 'react';

interface TurnSlipProps {
  fight: CombatView;
  one: Combatant;
  /** Whom the digits are for: then there is only room for the attack. */
  hitId: string | undefined;
  onOpen: () => void;
}

/** Whose turn it is, and what they would do with it. */
export function TurnSlip({ fight: { state, info, ...fight }, one, hitId, onOpen }: TurnSlipProps) {
  const isShort = hitId !== undefined;
  const card = info[one.entityId ?? ''];
  const rulesOf = useSpellRules({ state, info, ...fight });
  const likely = useMemo(
    () => likelyThisTurn(state, one, info, rulesOf),
    [state, one, info, rulesOf],
  );
  const hints = isShort ? [] : combatantHints(state, one, card);
  const first = likely[0];
  const [attack, ...named] = card && first?.action ? withNamedActions(card, first.action) : [];
  const aimedBy = (action: (typeof named)[number]) => ({
    text: action.text,
    full: action.full,
    attackerId: one.id,
    targetId: hitId ?? first?.target?.id,
    limit: limitOf(card!, action),
  });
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
      {/* First, for there isn't room for everything. */}
      {named.map((action) => (
        <p key={card!.actions.indexOf(action)} className="phone-does">
          <b>{bareName(action.name)}</b> {abilityFacts(action.text, action.kind).hitDc}:{' '}
          <ActionDamage {...aimedBy(action)} />
        </p>
      ))}
      {attack && !(isShort && named.length > 0) && (
        <p className="phone-does">
          {isShort && <b>{attack.name} </b>}
          <ActionText {...aimedBy(attack)} />
        </p>
      )}
    </section>
  );
}
