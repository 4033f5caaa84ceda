import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskButton } from '@renderer/ai/AskButton';
import { useAsking } from '@renderer/ai/useAsking';
import { checkKey, combatAiRequests } from '@shared/combat/aiRequests';
import type { StoryCheck } from '@shared/combat/encounterStory';

interface CheckAiProps {
  encounterId: string;
  check: StoryCheck;
  onKeep: (tiers: StoryCheck['tiers']) => Promise<unknown>;
}

/** Has an AI service write what each DC of a check finds. */
export function CheckAi({ encounterId, check: { id: checkId, skill }, onKeep }: CheckAiProps) {
  const asking = useAsking(combatAiRequests, 'ai:writeCheck', {
    key: checkKey(encounterId, checkId),
    input: () => ({ encounterId, checkId }),
  });
  return (
    <>
      <AskButton
        asking={asking}
        label="Build with AI"
        busy="Writing…"
        title={`The AI writes what each DC of the ${skill} check finds`}
      />
      <AiSuggestion
        asking={asking}
        uses={[{ label: 'Keep (replaces the results)', use: ({ tiers }) => onKeep(tiers) }]}
      >
        {({ tiers }) => (
          <p className="ai-text">{tiers.map(({ dc, text }) => `${dc}: ${text}`).join('\n')}</p>
        )}
      </AiSuggestion>
    </>
  );
}
