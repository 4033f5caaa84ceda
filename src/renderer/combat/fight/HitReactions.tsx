import { Button } from '@renderer/kit';
import { leadingNumber } from '@shared/basics/numbers';
import { hitIn } from '@shared/combat/fight/amounts';
import { damageOf, type Hit } from '@shared/combat/fight/damage';
import type { CombatView } from '@shared/combat/fight/fightView';
import { guarded, type HitAnswer, hitReactions } from '@shared/combat/fight/hitReactions';
import type { Combatant } from '@shared/combat/fight/state';
import { useSpellRules } from './advice/useSpellRules';
import { answerHit, typesFor, usePicks } from './picks';

interface HitReactionsProps {
  fight: CombatView;
  one: Combatant;
}

/** While damage is typed for somebody: how the hit can still be parried, or made to hurt less. */
export function HitReactions({ fight, one }: HitReactionsProps) {
  const { state, info } = fight;
  const text = usePicks((s) => s.amounts[one.id]);
  const types = usePicks(typesFor(one.id));
  const offered = usePicks((s) => (s.offered?.amountOf === one.id ? s.offered : null));
  const rulesOf = useSpellRules(fight);
  const hit = text?.startsWith('+') ? null : hitIn(text, types);
  // Nobody parries a breath.
  if (!hit || damageOf(hit) === 0 || offered?.by === 'save') return null;
  const from = offered?.by ?? null;
  const kinds = hit.map(({ type }) => type);
  return hitReactions(state, one, info, rulesOf, { from, types: kinds }).map((answer) => (
    <Button
      key={`${answer.by.id} ${answer.name}`}
      title={answer.text}
      onClick={({ detail }) => detail < 2 && void answerHit(one.id, answer, leftOf(hit, answer))}
    >
      {answerWords(one, hit, answer)}
    </Button>
  ));
}

/** Nothing, when more armour class makes it a miss. */
const leftOf = (hit: Hit, { guard }: HitAnswer): Hit => (guard.ac > 0 ? [] : guarded(hit, guard));

/** "Parry: AC 17, it misses", "Uncanny Dodge: takes 6" */
function answerWords(one: Combatant, hit: Hit, answer: HitAnswer): string {
  const { by, name, level, guard } = answer;
  const who = by === one ? '' : `${by.name}’s `;
  const cost = level ? ` (level ${level} slot)` : '';
  const armour = leadingNumber(one.ac);
  const ac = armour === null ? `+${guard.ac} AC` : `AC ${armour + guard.ac}`;
  const effect = guard.ac > 0 ? `${ac}, it misses` : `takes ${damageOf(leftOf(hit, answer))}`;
  return `${who}${name}${cost}: ${effect}`;
}
