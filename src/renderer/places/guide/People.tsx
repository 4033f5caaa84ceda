import { Button } from '@renderer/kit/buttons/Button';
import { Icon } from '@renderer/kit/icons/Icon';
import { useMenu } from '@renderer/kit/menus/useMenu';
import type { GuideEntry } from '@shared/places/locationGuide';
import { EyeOff } from 'lucide-react';
import { addHere } from './addHere';
import { PersonFace, Section, Unfound } from './looks';
import type { GuideListProps } from './Places';

/** Whom the party can meet. */
export function People({
  entity,
  people,
  chosenId,
  onChoose,
}: GuideListProps & { people: GuideEntry[] }) {
  const add = useMenu('Add person', () => [
    { label: 'New NPC here', onClick: () => addHere(entity, 'NPC', 'New NPC') },
  ]);
  return (
    <Section
      title="Who you’ll meet"
      beside={
        <>
          {people.some(({ known }) => !known) && (
            <span className="hint unfound-legend">
              <Icon icon={EyeOff} size={15} />
              Not found yet
            </span>
          )}
          <Button look="link" {...add.button}>
            + Add person ▾
          </Button>
          {add.menu}
        </>
      }
    >
      {people.length === 0 && (
        <p className="hint">
          Nobody yet. NPCs whose Location is {entity.name} or a building in it show here, with
          building keepers and patrons.
        </p>
      )}
      <ul className="meet">
        {people.map((person) => (
          <li key={person.id}>
            <button
              type="button"
              className="go"
              aria-pressed={person.id === chosenId}
              onClick={() => onChoose(person.id)}
            >
              <PersonFace name={person.name} picture={person.picture} />
              <span className="go-text">
                <b>
                  {person.name}
                  <Unfound entry={person} />
                </b>
                <span>{firstSentence(person.who)}</span>
                <span>{person.where}</span>
              </span>
            </button>
          </li>
        ))}
      </ul>
    </Section>
  );
}

/** Whoever has no occupation has the summary there. */
const firstSentence = (text: string): string => text.match(/^.*?(?=[.!?](?:\s|$))/s)?.[0] ?? text;
