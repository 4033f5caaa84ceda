import { Button, useOnce } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import { type UsableReaction, usableReactions } from '@shared/combat/fight/reactions';
import { type SpellRules, spellRulesFor } from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { changeFight } from '../changeFight';

interface CastReactionsProps {
  fight: CombatView;
  caster: Combatant;
  one: Combatant;
  /** What is being cast. */
  spell: string;
  rules: SpellRules;
  srdSpells: readonly SrdSpell[];
  isTarget: boolean;
}

/** What somebody could answer a spell with: its targets, and every enemy who can counter it. */
export function CastReactions({
  fight,
  caster,
  one,
  spell,
  rules,
  srdSpells,
  isTarget,
}: CastReactionsProps) {
  const { state, info, spellRules } = fight;
  const isEnemy = (one.side === 'foe') !== (caster.side === 'foe');
  const reactions = usableReactions(
    state,
    one,
    info[one.entityId ?? ''],
    rules,
    (name, text) => spellRulesFor(name, text, spellRules, srdSpells).rules,
    { spell, isTarget, isEnemy },
  );
  // Of enemies who aren't meant, only those who can do something are worth a line.
  return reactions
    .filter(({ ready }) => isTarget || ready)
    .map((reaction) => (
      <Reaction key={reaction.name} one={one} reaction={reaction} isNamed={!isTarget} />
    ));
}

interface ReactionProps {
  one: Combatant;
  reaction: UsableReaction;
  isNamed: boolean;
}

function Reaction({ one, reaction, isNamed }: ReactionProps) {
  const { name, text, ready, why, level } = reaction;
  const [spend, isBusy] = useOnce(() =>
    changeFight({ kind: 'reaction', id: one.id, name: name.slice(0, 200), level }),
  );
  return (
    <div className="cast-reaction" data-row>
      <p>
        {isNamed && <b>{one.name}: </b>}
        Reaction: <b>{name}</b>
        {level && ` (level ${level} spell)`} <span className="muted">{text}</span>{' '}
        {why && <span className={ready ? undefined : 'is-red'}>{why}</span>}
      </p>
      <Button disabled={!ready || isBusy} onClick={() => void spend()}>
        Use reaction
      </Button>
    </div>
  );
}
