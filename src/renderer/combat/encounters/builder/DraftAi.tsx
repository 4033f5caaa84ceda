import { AiWait, TryAgain } from '@renderer/ai/AiSuggestion';
import { AskButton } from '@renderer/ai/AskButton';
import { useAsking } from '@renderer/ai/useAsking';
import { Field } from '@renderer/kit';
import { combatAiRequests } from '@shared/combat/aiRequests';
import type { BuildAsk } from '@shared/combat/suggestRequests';
import { useId } from 'react';
import { EncounterDraftCard } from './EncounterDraftCard';

/** The question for a whole encounter, and its draft. */
const useDraftAi = (wishes: BuildAsk) =>
  useAsking(combatAiRequests, 'ai:draftEncounter', {
    input: (words) => ({ ...wishes, description: words }),
  });

/** Has an AI service put a whole encounter together, as the wishes above it say. */
export function DraftAi({ wishes }: { wishes: BuildAsk }) {
  const id = useId();
  const asking = useDraftAi(wishes);
  return (
    <div className="draft-ai">
      <Field id={id} label="What happens here (for the AI)">
        <textarea
          id={id}
          className="area"
          rows={3}
          maxLength={4000}
          placeholder="Goblins have ambushed the miller’s cart; they took his daughter…"
          value={asking.words}
          onChange={({ target }) => asking.type(target.value)}
        />
      </Field>
      <AskButton asking={asking} label="Build with AI" busy="Building…" />
      <AiWait asking={asking} />
    </div>
  );
}

/** What came of it, to keep or to build again. */
export function AiDraftCard({ wishes }: { wishes: BuildAsk }) {
  const asking = useDraftAi(wishes);
  if (!asking.answer) return null;
  return (
    <EncounterDraftCard
      draft={asking.answer}
      again={<TryAgain {...asking.again} />}
      onDone={asking.discard}
    />
  );
}
