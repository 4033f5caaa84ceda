import { Button, Field, PickField, Segments, Select } from '@renderer/kit';
import type { EncountersView } from '@shared/combat/encounters';
import { CREATURE_TYPES } from '@shared/combat/fight/words';
import { useId } from 'react';
import { TARGETS } from '../beam';
import { AiDraftCard, DraftAi } from './DraftAi';
import { EncounterDraftCard } from './EncounterDraftCard';
import { IncludedCards } from './IncludedCards';
import { PartyLevel } from './PartyLevel';
import { type Build, PARTY_PLACE, TYPED_PLACE } from './useBuild';

interface BuilderProps {
  build: Build;
  view: EncountersView;
}

/** Suggests a whole encounter for a place, as hard as it is meant to be. */
export function EncounterBuilder({ build, view }: BuilderProps) {
  const { wishes, wish, ask, draft, dismiss, problem, roll, isRolling } = build;
  const id = useId();
  return (
    <section className="builder" aria-label="Suggest an encounter">
      <div className="builder-wishes">
        <div>
          <PartyLevel party={view.party} />
          <p className="hint">{view.adaptation.explain}</p>
        </div>
        <Where build={build} view={view} />
        <Segments
          label="Difficulty"
          value={wishes.difficulty}
          choices={TARGETS}
          onChange={(difficulty) => wish({ difficulty })}
        />
        <Select
          id={`${id}-type`}
          label="Creature type"
          value={wishes.creatureType}
          options={TYPES}
          onChange={(creatureType) => wish({ creatureType })}
        />
        <IncludedCards
          include={wishes.include}
          fighters={view.fighters}
          onChange={(include) => wish({ include })}
        />
        <Button look="main" disabled={isRolling} onClick={() => void roll()}>
          {isRolling ? 'Rolling…' : 'Suggest'}
        </Button>
        {problem && (
          <p className="problem" role="alert">
            {problem}
          </p>
        )}
        <DraftAi wishes={ask} />
      </div>
      <AiDraftCard wishes={ask} />
      {draft && (
        <EncounterDraftCard
          draft={draft}
          again={
            <Button disabled={isRolling} onClick={() => void roll()}>
              Roll again
            </Button>
          }
          onDone={dismiss}
        />
      )}
    </section>
  );
}

const TYPES = [
  { value: '', label: 'Any creature' },
  ...CREATURE_TYPES.map((type) => ({ value: type, label: type })),
];

function Where({ build: { wishes, wish }, view }: BuilderProps) {
  const id = useId();
  const { places, partyPlace, isPartyOnMap } = view;
  const others = places.filter((place) => place.id !== partyPlace?.id);
  const nowhere = isPartyOnMap ? 'The party is between places.' : 'The party is not on a map yet.';
  const partyHint = partyPlace ? 'Where the party is now.' : nowhere;
  return (
    <>
      <PickField
        id={`${id}-place`}
        label="Where"
        search="Search places"
        value={wishes.where}
        options={[
          { value: PARTY_PLACE, label: partyPlace?.name ?? 'Where the party is' },
          ...others.map((place) => ({ value: place.id, label: place.name })),
          { value: TYPED_PLACE, label: 'Custom location…' },
        ]}
        hint={wishes.where === PARTY_PLACE && partyHint}
        onChange={(where) => wish({ where })}
      />
      {wishes.where === TYPED_PLACE && (
        <Field id={`${id}-typed`} label="Custom location">
          <input
            id={`${id}-typed`}
            className="input"
            autoFocus
            autoComplete="off"
            maxLength={200}
            placeholder="Open field, mountain region, abandoned village…"
            value={wishes.typedPlace}
            onChange={({ target }) => wish({ typedPlace: target.value })}
          />
        </Field>
      )}
    </>
  );
}
