import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskForm } from '@renderer/ai/AskForm';
import { AskLine } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { editEncounter } from '@renderer/store/editEncounter';
import { combatAiRequests, type WriteUp } from '@shared/combat/aiRequests';
import type { EncounterView } from '@shared/combat/encounters';
import type { EncounterPatch } from '@shared/combat/requests';
import { fillIn, replaceAll } from '@shared/combat/writeUp';
import { encounterNow } from '../encounterActions';
import { StoryInShort } from './StoryInShort';

/** Has an AI service write the scene, the people, things, checks and rewards of an encounter. */
export function WriteUpAi({ encounter: { id, name } }: { encounter: EncounterView }) {
  const asking = useAsking(combatAiRequests, 'ai:writeEncounter', {
    key: id,
    input: (words) => ({ encounterId: id, ask: words }),
  });
  const keep =
    (patchOf: (now: EncounterView, written: WriteUp) => EncounterPatch) =>
    async (written: WriteUp) => {
      const now = await encounterNow(id);
      return now && editEncounter(id, patchOf(now, written));
    };
  return (
    <section className="write-up" aria-label="Write it up with AI">
      <AskForm
        label="What the AI should know"
        placeholder="Optional: they took the miller’s daughter; one goblin should flee to warn the camp"
        asking={asking}
        button="Write it up with AI"
        busy="Writing…"
      />
      <p className="hint">
        Fills Name, Scene, NPCs, Items, Checks and Rewards from the creatures, the place and your
        campaign’s secrets. <AskLine size={asking.size} />
      </p>
      <AiSuggestion
        asking={asking}
        uses={[
          { label: 'Keep (fills the empty boxes)', use: keep(fillIn) },
          { label: 'Keep and replace everything', use: keep((_, written) => replaceAll(written)) },
        ]}
      >
        {(written) => (
          <div className="ai-text">
            <b>{written.name || name}</b>
            {written.scene && <p className="aloud">{written.scene}</p>}
            <StoryInShort story={written.story} />
          </div>
        )}
      </AiSuggestion>
    </section>
  );
}
