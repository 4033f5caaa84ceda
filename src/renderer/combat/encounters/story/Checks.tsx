import { Button, IconButton, Select, ShortField } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { CHECK_SKILLS, newRowId, type StoryCheck } from '@shared/combat/encounterStory';
import { X } from 'lucide-react';
import { useId } from 'react';
import { CheckAi } from './CheckAi';
import type { StoryEdits } from './useStory';

type Tier = StoryCheck['tiers'][number];

const firstTiers = (): Tier[] => ['10', '15'].map((dc) => ({ dc, text: '' }));

interface ChecksProps extends StoryEdits {
  encounterId: string;
}

export function Checks({ encounterId, story, change, add, edit, remove }: ChecksProps) {
  const { checks } = story;
  const fieldId = useId();
  // From the newest state: two fields of one check can be left one right after the other.
  const changeTiers = (id: string, make: (tiers: Tier[]) => Tier[]) =>
    change((story) => ({
      ...story,
      checks: story.checks.map((check) =>
        check.id === id ? { ...check, tiers: make(check.tiers) } : check,
      ),
    }));
  const textId = (id: string, at: number) => `${fieldId}-${id}-${at}`;
  const addCheck = () => {
    const id = newRowId();
    const skill = checks.length === 0 ? 'Perception' : 'Investigation';
    add('checks', { id, skill, tiers: firstTiers() });
    void typeIntoNew(async () => textId(id, 0));
  };
  return (
    <>
      {checks.map((check) => {
        const { id, skill, tiers } = check;
        const skills: string[] = [...CHECK_SKILLS];
        if (!skills.includes(skill)) skills.push(skill);
        const editTier = (at: number, patch: Partial<Tier>) =>
          changeTiers(id, (tiers) =>
            tiers.map((tier, other) => (other === at ? { ...tier, ...patch } : tier)),
          );
        return (
          <section key={id} className="story-check" aria-label={`${skill} check`}>
            <header>
              <Select
                id={`${fieldId}-${id}`}
                label="Skill"
                value={skill}
                options={skills.map((value) => ({ value, label: value }))}
                onChange={(skill) => void edit('checks', id, { skill })}
              />
              <IconButton
                icon={X}
                label={`Remove the ${skill} check`}
                onClick={() => remove('checks', new Set([id]))}
              />
            </header>
            <ul className="story-rows">
              {tiers.map(({ dc, text }, at) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: a result is its place in the list
                <li key={at}>
                  <ShortField
                    id={`${textId(id, at)}-dc`}
                    label="DC"
                    className="input n"
                    maxLength={10}
                    placeholder="DC"
                    value={dc}
                    onCommit={(dc) => editTier(at, { dc })}
                  />
                  <ShortField
                    id={textId(id, at)}
                    label="What they notice"
                    className="input wide"
                    maxLength={2000}
                    placeholder="What a roll this high finds"
                    value={text}
                    onCommit={(text) => editTier(at, { text })}
                  />
                  <IconButton
                    icon={X}
                    label="Remove this result"
                    onClick={() =>
                      void changeTiers(id, (tiers) => tiers.filter((_, other) => other !== at))
                    }
                  />
                </li>
              ))}
            </ul>
            <Button
              look="link"
              onClick={() => {
                void changeTiers(id, (tiers) => [...tiers, { dc: '', text: '' }]);
                void typeIntoNew(async () => `${textId(id, tiers.length)}-dc`);
              }}
            >
              + Add a result
            </Button>
            <CheckAi
              encounterId={encounterId}
              check={check}
              onKeep={(tiers) => edit('checks', id, { tiers })}
            />
          </section>
        );
      })}
      <Button look="link" onClick={addCheck}>
        + Add a check (Perception, Investigation, Insight…)
      </Button>
    </>
  );
}
