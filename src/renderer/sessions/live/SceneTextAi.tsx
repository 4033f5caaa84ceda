import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskForm } from '@renderer/ai/AskForm';
import { AskLine } from '@renderer/ai/AskReceipt';
import { openAiServices } from '@renderer/ai/openAiServices';
import { useAsking } from '@renderer/ai/useAsking';
import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { sessionsAiRequests } from '@shared/sessions/aiRequests';

interface SceneTextAiProps {
  /** What is written so far. */
  current: string;
  onUse: (text: string) => Promise<unknown>;
}

/** Has an AI service write the text to read aloud, or rework it. */
export function SceneTextAi({ current, onUse }: SceneTextAiProps) {
  const asked = useAnswer('ai:asked', { kind: 'text' });
  const scene = useAsking(sessionsAiRequests, 'ai:sceneText', {
    input: (words) => ({ ask: words }),
  });
  const isWritten = current.trim() !== '';
  if (asked === undefined) return null;
  return (
    <div className="scene-ai">
      {asked ? (
        <>
          <AskForm
            label="What should the AI describe?"
            placeholder={
              isWritten
                ? 'Optional: how to change it (darker, shorter, rain…)'
                : 'Optional: what to describe (the docks at night…)'
            }
            asking={scene}
            button={isWritten ? 'Rework with AI' : 'Draft with AI'}
            busy="Writing…"
          />
          <p className="hint">
            <AskLine size={scene.size} />. It is told the time, the weather and the moon, the place
            with your notes, who is there, and the last lines of the log.
          </p>
        </>
      ) : (
        <p className="hint">
          AI can draft this text from the time, the place and who is there.{' '}
          <Button look="link" onClick={() => openAiServices()}>
            Choose an AI service…
          </Button>
        </p>
      )}
      <AiSuggestion
        asking={scene}
        uses={[
          { label: 'Use this', use: ({ text }) => onUse(text) },
          ...(isWritten
            ? [
                {
                  label: 'Add below mine',
                  use: ({ text }: { text: string }) => onUse(`${current.trim()}\n\n${text}`),
                },
              ]
            : []),
        ]}
      />
    </div>
  );
}
