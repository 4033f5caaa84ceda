import { Button, useOnce } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import { type Guard, guardAgainst, guardOf } from '@shared/combat/fight/hitReactions';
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
  /** What the reaction makes of an attack. */
  onGuard?: (guard: Guard) => void;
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
  onGuard,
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
      <Reaction
        key={`${reaction.of} ${reaction.name}`}
        {...{ spell, one, reaction, onGuard }}
        isNamed={!isTarget}
      />
    ));
}

interface ReactionProps extends Pick<CastReactionsProps, 'spell' | 'onGuard'> {
  one: Combatant;
  reaction: UsableReaction;
  isNamed: boolean;
}

function Reaction({ spell, one, reaction, isNamed, onGuard }: ReactionProps) {
  const { name, of, text, ready, why, level } = reaction;
  const [spend, isBusy] = useOnce(async () => {
    const guard = guardOf(reaction);
    const answer = await changeFight({
      kind: 'reaction',
      id: one.id,
      name: name.slice(0, 200),
      of: of.slice(0, 200),
      level,
      ac: guard?.lasts ? guard.ac : undefined,
    });
    const against = guardAgainst(spell, reaction);
    if (against && answer !== undefined) onGuard?.(against);
  });
  return (
    <div className="cast-reaction" data-row>
      <p>
        {isNamed && <b>{one.name}: </b>}
        Reaction: <b>{name}</b>
        {of !== name && ` (${of})`}
        {level && ` (level ${level} spell)`} <span className="muted">{text}</span>{' '}
        {why && <span className={ready ? undefined : 'is-red'}>{why}</span>}
      </p>
      <Button disabled={!ready || isBusy} onClick={() => void spend()}>
        Use reaction
      </Button>
    </div>
  );
}
