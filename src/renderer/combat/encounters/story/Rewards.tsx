import { Chip, GroupedPicker, InlineField } from '@renderer/kit';
import type { EncounterStory } from '@shared/combat/encounterStory';
import type { EncountersView } from '@shared/combat/encounters';
import { useId } from 'react';
import type { StoryEdits } from './useStory';

type Secret = EncountersView['secrets'][number];
type RewardFields = EncounterStory['rewards'];

interface RewardsProps extends StoryEdits {
  secrets: readonly Secret[];
}

const inShort = ({ kind, label }: Secret, most: number) =>
  `${kind === 'clue' ? 'Clue' : 'Secret'} · ${label.slice(0, most)}`;

export function Rewards({ story: { rewards }, change, secrets }: RewardsProps) {
  const id = useId();
  const edit = (make: (rewards: RewardFields) => Partial<RewardFields>) =>
    change((story) => ({ ...story, rewards: { ...story.rewards, ...make(story.rewards) } }));
  const others = secrets.filter((secret) => !rewards.secretIds.includes(secret.id));
  return (
    <div className="story-rewards">
      <InlineField
        id={`${id}-gold`}
        label="Gold"
        maxLength={500}
        placeholder="25 gp + 3 gp on the body"
        value={rewards.gold}
        onCommit={(gold) => edit(() => ({ gold }))}
      />
      <InlineField
        id={`${id}-items`}
        label="Items"
        maxLength={2000}
        placeholder="A share of the goods (5 bottles of fine wine)"
        value={rewards.items}
        onCommit={(items) => edit(() => ({ items }))}
      />
      <div className="field">
        <span className="field-label">Secret or clue from the campaign</span>
        <div className="btn-row">
          {rewards.secretIds.map((secretId) => {
            const secret = secrets.find((secret) => secret.id === secretId);
            return (
              <Chip
                key={secretId}
                name={secret ? inShort(secret, 80) : 'A removed secret'}
                removeLabel="Take it off the rewards"
                onRemove={() =>
                  void edit(({ secretIds }) => ({
                    secretIds: secretIds.filter((other) => other !== secretId),
                  }))
                }
              />
            );
          })}
        </div>
        <GroupedPicker
          id={`${id}-secret`}
          label="Add a secret or clue"
          button={
            secrets.length > 0 ? 'Add a secret or clue…' : 'No secrets or clues in the campaign yet'
          }
          disabled={others.length === 0}
          groups={[
            {
              title: 'Secrets and clues',
              items: others.map((secret) => ({ value: secret.id, label: inShort(secret, 90) })),
            },
          ]}
          onPick={(secretId) =>
            void edit(({ secretIds }) => ({ secretIds: [...secretIds, secretId] }))
          }
        />
      </div>
    </div>
  );
}
