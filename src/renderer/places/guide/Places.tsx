import { Button } from '@renderer/kit/buttons/Button';
import { useMenu } from '@renderer/kit/menus/useMenu';
import type { EntityView } from '@shared/cards/cards';
import type { GuideCategory, GuideEntry } from '@shared/places/locationGuide';
import { useState } from 'react';
import { addHere } from './addHere';
import { PersonFace, Section, Unfound, View } from './looks';

/** The filters, in their order. */
const PLACE_CATEGORIES: readonly (readonly [cat: GuideCategory, label: string])[] = [
  ['shop', 'Shops'],
  ['tavern', 'Taverns & inns'],
  ['building', 'Other buildings'],
  ['sight', 'Sights'],
];

export interface GuideListProps {
  entity: EntityView;
  chosenId: string | null;
  onChoose: (id: string) => void;
}

/** Where the party can go. */
export function Places({
  entity,
  places,
  chosenId,
  onChoose,
}: GuideListProps & { places: GuideEntry[] }) {
  const [filter, setFilter] = useState<GuideCategory | null>(null);
  const add = useMenu('Add place', () => [
    {
      label: 'Tavern',
      onClick: () => addHere(entity, 'BUILDING', 'New tavern', { building_kind: 'tavern' }),
    },
    {
      label: 'Shop',
      onClick: () => addHere(entity, 'BUILDING', 'New shop', { building_kind: 'shop' }),
    },
    {
      label: 'Other building',
      onClick: () => addHere(entity, 'BUILDING', 'New building', { building_kind: 'other' }),
    },
    {
      label: 'Sight (a place inside this one)',
      onClick: () => addHere(entity, 'LOCATION', 'New sight', { place_kind: 'landmark' }),
    },
  ]);
  const shown = places.filter(({ cat }) => !filter || cat === filter);
  const choices = [[null, 'All'] as const, ...PLACE_CATEGORIES];
  return (
    <Section
      title="Where to go"
      beside={
        <>
          <Button look="link" {...add.button}>
            + Add place ▾
          </Button>
          {add.menu}
        </>
      }
    >
      {/* biome-ignore lint/a11y/useSemanticElements: no form; it narrows the list below */}
      <div className="guide-kinds" role="group" aria-label="Show" hidden={places.length === 0}>
        {choices.map(([cat, label]) => (
          <button
            key={label}
            type="button"
            aria-pressed={filter === cat}
            onClick={() => setFilter(cat)}
          >
            {label} <i>{places.filter((place) => !cat || place.cat === cat).length}</i>
          </button>
        ))}
      </div>
      {shown.length === 0 && (
        <p className="hint">
          Nothing here yet. Add a place, or set a building’s Location to {entity.name}.
        </p>
      )}
      <ul>
        {shown.map((place) => (
          <li key={place.id}>
            <button
              type="button"
              className="go"
              title={place.line}
              aria-pressed={place.id === chosenId}
              onClick={() => onChoose(place.id)}
            >
              <View entry={place} width={140} />
              <span className="go-text">
                <span className="top">
                  <b>
                    {place.name}
                    <Unfound entry={place} />
                  </b>
                  <i>{place.tag}</i>
                  {place.who && (
                    <span className="keeper">
                      <PersonFace name={place.who} picture={place.keeperPicture ?? {}} />
                      <span className="keeper-name">{place.who}</span>
                    </span>
                  )}
                </span>
                <span>{place.line}</span>
              </span>
            </button>
          </li>
        ))}
      </ul>
    </Section>
  );
}
