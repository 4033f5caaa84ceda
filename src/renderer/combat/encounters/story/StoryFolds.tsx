import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import type { EncounterProps } from '../EncounterEditor';
import { EncounterFold } from '../EncounterFold';
import { Checks } from './Checks';
import { Items } from './Items';
import { Npcs } from './Npcs';
import { Rewards } from './Rewards';
import { useStory } from './useStory';

/** Who is there besides the fighters, what lies about, what can be found out, and what is won. */
export function StoryFolds({ encounter, view }: EncounterProps) {
  const edits = useStory(encounter);
  const { npcs, items, checks, rewards } = edits.story;
  const found = checks.filter(({ tiers }) => tiers.some(({ text }) => text));
  const secrets = rewards.secretIds.length;

  const makeCard = async (kind: 'npc' | 'item', rowId: string, name: string) => {
    const card = await act('encounter:storyCard', { encounterId: encounter.id, kind, rowId });
    if (!card) return;
    say(
      kind === 'npc'
        ? `Made an NPC card for ${name.trim() || 'them'}.`
        : `${name.trim() || 'The item'} is on the board as an Item card.`,
    );
  };
  return (
    <div className="folds">
      <EncounterFold title="NPCs" summary={namesOf(npcs)}>
        <Npcs {...edits} view={view} onMakeCard={makeCard} />
      </EncounterFold>
      <EncounterFold title="Items and Loot" summary={namesOf(items)}>
        <Items {...edits} onMakeCard={makeCard} />
      </EncounterFold>
      <EncounterFold
        title="Ability checks"
        summary={found
          .map(({ skill, tiers }) => `${skill} ${tiers.map(({ dc }) => dc).join(', ')}`)
          .join('; ')}
      >
        <Checks {...edits} encounterId={encounter.id} />
      </EncounterFold>
      <EncounterFold
        title="Rewards"
        summary={[rewards.gold, rewards.items, secrets > 0 && counted(secrets, 'secret')]
          .filter(Boolean)
          .join('; ')}
      >
        <Rewards {...edits} secrets={view.secrets} />
      </EncounterFold>
    </div>
  );
}

const namesOf = (rows: readonly { name: string }[]) =>
  rows
    .map(({ name }) => name.trim())
    .filter(Boolean)
    .join(', ');

export type MakeCard = (kind: 'npc' | 'item', rowId: string, name: string) => Promise<void>;
