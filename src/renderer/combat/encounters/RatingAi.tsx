import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskButton } from '@renderer/ai/AskButton';
import { useAsking } from '@renderer/ai/useAsking';
import { editEncounter } from '@renderer/store/editEncounter';
import { combatAiRequests } from '@shared/combat/aiRequests';
import type { EncounterView } from '@shared/combat/encounters';
import { encounterNow } from './encounterActions';

/** Has an AI service say how hard the fight is for this party, and why. */
export function RatingAi({ encounter: { id, creatures } }: { encounter: EncounterView }) {
  const asking = useAsking(combatAiRequests, 'ai:rateEncounter', {
    key: id,
    input: () => ({ encounterId: id }),
    disabled: creatures.length === 0,
  });
  const addToNotes = async ({ text }: { text: string }) => {
    const now = await encounterNow(id);
    if (!now) return undefined;
    const notes = [now.notes.trim(), `AI rating: ${text}`].filter(Boolean).join('\n\n');
    return editEncounter(id, { notes });
  };
  return (
    <section className="rating-ai" aria-label="AI rating">
      <AskButton asking={asking} label="Ask AI to rate" busy="Asking…" />
      <AiSuggestion asking={asking} uses={[{ label: 'Add to notes', use: addToNotes }]} />
    </section>
  );
}
