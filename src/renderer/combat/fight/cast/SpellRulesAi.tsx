import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskButton } from '@renderer/ai/AskButton';
import { useAsking } from '@renderer/ai/useAsking';
import { combatAiRequests, spellKey } from '@shared/combat/aiRequests';
import { type SpellRules, spellRulesSummary } from '@shared/combat/fight/spellRules';

const MOST_TEXT = 10_000;

interface SpellRulesAiProps {
  name: string;
  text: string;
  onKeep: (rules: SpellRules) => void;
}

/** Has an AI service read a spell. What it found goes into the fields, and is stored with them. */
export function SpellRulesAi({ name, text, onKeep }: SpellRulesAiProps) {
  const asking = useAsking(combatAiRequests, 'ai:spellRules', {
    key: spellKey(name),
    input: () => ({ name, description: text.slice(0, MOST_TEXT) }),
    isInForm: true,
  });
  return (
    <>
      <AskButton asking={asking} label="Fill rule fields with AI" busy="Asking…" />
      <AiSuggestion
        asking={asking}
        uses={[
          {
            label: 'Keep (into the fields)',
            use: async ({ rules }) => {
              onKeep(rules);
              return true;
            },
          },
        ]}
      >
        {({ rules }) => <p className="ai-text">{spellRulesSummary(rules)}</p>}
      </AiSuggestion>
    </>
  );
}
