import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskForm } from '@renderer/ai/AskForm';
import { AskLine } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { adviceKey, combatAiRequests } from '@shared/combat/aiRequests';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { Combatant } from '@shared/combat/fight/state';

/** An AI service says what somebody would do now. The answer waits on their page. */
export function AdviceAi({ fight, one }: { fight: CombatView; one: Combatant }) {
  const { id, state } = fight;
  const asking = useAsking(combatAiRequests, 'ai:combatAdvice', {
    key: adviceKey(id, one.id),
    input: (words) => ({ id, ask: words, focusId: one.id }),
  });
  const isPlayers = one.side === 'party';
  const usual = isPlayers ? `What would ${one.name} do?` : `What does ${one.name} do now?`;
  return (
    <section className="advice-ai">
      <AskForm
        label={
          isPlayers ? `Ask AI: ${one.name}’s best options` : `Ask AI what ${one.name} does now`
        }
        placeholder={usual}
        usual={usual}
        maxLength={1000}
        asking={asking}
        button="Ask AI"
        busy="Asking…"
      />
      <AskLine size={asking.size} />
      <AiSuggestion asking={asking} uses={[]}>
        {({ text, round }) => (
          <p className="ai-text">
            {round !== state.round && <b>Asked in round {round}. </b>}
            {text}
          </p>
        )}
      </AiSuggestion>
    </section>
  );
}
