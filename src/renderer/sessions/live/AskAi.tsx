import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskLine } from '@renderer/ai/AskReceipt';
import { openAiServices } from '@renderer/ai/openAiServices';
import { useQuestion } from '@renderer/ai/useQuestion';
import { Button, LinkedText } from '@renderer/kit';
import { copy } from '@renderer/store/clipboard';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import { sessionsAiRequests } from '@shared/sessions/aiRequests';
import { ASK_PRESETS, type AskPreset } from '@shared/sessions/askPresets';
import { useState } from 'react';

interface AskAiProps {
  place: string | null;
  isLive: boolean;
}

/** Quick questions about where the party is: somebody to meet, a rumour, whatever is typed. */
export function AskAi({ place, isLive }: AskAiProps) {
  const asked = useAnswer('ai:asked', { kind: 'text' });
  const asking = useQuickQuestion();
  return (
    <section className="part ask-ai">
      <h3>Ask AI about {place ?? 'this moment'}</h3>
      {asked === null ? (
        <p className="hint">
          Pick a writing service to get NPCs, scenes, rumours and more for where the party is.{' '}
          <Button look="link" onClick={() => openAiServices()}>
            Choose an AI service…
          </Button>{' '}
          Offline, use “On the fly” below.
        </p>
      ) : (
        <Questions {...asking} />
      )}
      <Answer isLive={isLive} asking={asking} />
    </section>
  );
}

const { size } = sessionsAiRequests['ai:ask'];

/** Asks what was typed, by itself or with one of the questions that stand there. */
function useQuickQuestion() {
  const question = useQuestion('ai:ask');
  const { words, isBusy } = question;
  const [last, setLast] = useState<AskPreset | null>();
  const ask = (preset: AskPreset | null) => {
    setLast(preset);
    return question.ask({ preset, ask: words });
  };
  const isBlank = !last && !words.trim();
  // Back on this page, nobody knows any more which of them it was.
  const again =
    last === undefined ? undefined : { size, ask: () => ask(last), disabled: isBusy || isBlank };
  return { ...question, ask, again };
}

type QuickQuestion = ReturnType<typeof useQuickQuestion>;

function Questions({ words, type, ask, isBusy }: QuickQuestion) {
  return (
    <>
      <div className="btn-row">
        {(Object.keys(ASK_PRESETS) as AskPreset[]).map((preset) => (
          <Button key={preset} disabled={isBusy} onClick={() => void ask(preset)}>
            {ASK_PRESETS[preset]}
          </Button>
        ))}
      </div>
      <form
        className="btn-row"
        onSubmit={(event) => {
          event.preventDefault();
          if (words.trim() && !isBusy) void ask(null);
        }}
      >
        <input
          className="input grow"
          aria-label="Ask the AI"
          placeholder="Or type anything: “what does the harbourmaster know about the bell?”"
          maxLength={2000}
          value={words}
          onChange={({ target }) => type(target.value)}
        />
        <Button submit look="main" disabled={isBusy || !words.trim()}>
          Ask
        </Button>
      </form>
      <p className="hint">
        <AskLine size={size} />. It is told the time, the place, who is here, where they came from
        and are heading, tonight’s scenes and the secrets here.
      </p>
    </>
  );
}

function Answer({ isLive, asking }: Pick<AskAiProps, 'isLive'> & { asking: QuickQuestion }) {
  /** Its words stand in what was kept: the next question begins with none. */
  const kept = (answer: unknown, sentence: string) => {
    if (answer === undefined) return undefined;
    asking.type('');
    say(sentence);
    return true;
  };
  return (
    <AiSuggestion
      asking={asking}
      uses={[
        ...(isLive
          ? [
              {
                label: 'Add to session log',
                use: async ({ what, text }: { what: string; text: string }) =>
                  kept(
                    await act('log:add', { kind: 'note', text: `${what}: ${text}` }),
                    'Added to the session log',
                  ),
              },
            ]
          : []),
        {
          label: 'Save to DM notes',
          use: async ({ what, text }) =>
            kept(await act('notes:append', { text: `${what}\n${text}` }), 'Added to your DM notes'),
        },
        {
          label: 'Copy',
          use: async ({ text }) => {
            await copy({ text }).then(
              () => say('Copied'),
              () => say('Could not copy: select the text and copy it instead', true),
            );
          },
        },
      ]}
    >
      {({ what, text }) => (
        <div className="ai-text">
          <b>{what}</b>
          <p>
            <LinkedText text={text} />
          </p>
        </div>
      )}
    </AiSuggestion>
  );
}
