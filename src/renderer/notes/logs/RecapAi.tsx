import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskLine } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { Button } from '@renderer/kit';
import { recapKey, sessionsAiRequests } from '@shared/sessions/aiRequests';
import { Sparkles } from 'lucide-react';
import { recapNow } from './recapNow';

interface RecapAiProps {
  sessionId: string;
  /** For the players: the service is told only what the party knows. */
  isSafe?: boolean;
  /** The recap as it is. */
  value: string;
  onSave: (text: string) => Promise<unknown>;
}

/** Has an AI service retell the evening as a story. */
export function RecapAi({ sessionId, isSafe = false, value, onSave }: RecapAiProps) {
  const recap = useAsking(sessionsAiRequests, 'ai:recap', {
    key: recapKey(sessionId, isSafe),
    input: () => ({ sessionId, playerSafe: isSafe }),
  });
  const isWritten = value.trim() !== '';
  return (
    <>
      <Button
        icon={Sparkles}
        title={
          isSafe
            ? 'The AI only sees the player-safe draft'
            : 'Retells the same facts as a story with AI; you keep or edit it'
        }
        disabled={recap.cannotAsk}
        onClick={() => void recap.ask()}
      >
        {recap.isBusy ? 'Writing…' : 'Write with AI'}
      </Button>
      <AskLine size={recap.size} />
      <div className="recap-ai">
        <AiSuggestion
          asking={recap}
          uses={[
            { label: isWritten ? 'Replace mine' : 'Use this', use: ({ text }) => onSave(text) },
            ...(isWritten
              ? [
                  {
                    label: 'Add below mine',
                    use: async ({ text }: { text: string }) => {
                      const written = await recapNow(sessionId, isSafe);
                      if (written === undefined) return undefined;
                      return onSave([written.trim(), text].filter(Boolean).join('\n\n'));
                    },
                  },
                ]
              : []),
          ]}
        />
      </div>
    </>
  );
}
