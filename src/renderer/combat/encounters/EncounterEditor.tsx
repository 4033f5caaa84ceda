import { Button, PickField, Select, TitleField } from '@renderer/kit';
import { InYourNotes } from '@renderer/notes/InYourNotes';
import { editEncounter, encounterNameId } from '@renderer/store/editEncounter';
import { runEncounter } from '@renderer/store/runEncounter';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';
import { useId, useRef } from 'react';
import { BattlePlanner } from '../planner/BattlePlanner';
import { AddMonsters } from './AddMonsters';
import { Budget } from './Budget';
import { CreatureTable } from './CreatureTable';
import { EncounterActions } from './EncounterActions';
import { EncounterPictures } from './EncounterPictures';
import { LargeSketch, useLargeSketch } from './EncounterSketch';
import { EncounterTexts } from './EncounterTexts';
import { askSaveAs, canRun, isUnmanned, runLabel } from './encounterActions';
import { RatingAi } from './RatingAi';
import { StoryFolds } from './story/StoryFolds';
import { WriteUpAi } from './story/WriteUpAi';

export interface EncounterProps {
  encounter: EncounterView;
  view: EncountersView;
}

/** One encounter: everything in it is changed where it stands, and stored at once. */
export function EncounterEditor({ encounter, view }: EncounterProps) {
  const { id, name } = encounter;
  if (useLargeSketch()) {
    return (
      <section className="enc on-paper is-sketched" aria-label={`Encounter ${name}`}>
        <Head encounter={encounter} />
        <LargeSketch encounter={encounter} />
      </section>
    );
  }
  return (
    <section className="enc on-paper" aria-label={`Encounter ${name}`}>
      <Head encounter={encounter} />
      <Whereabouts encounter={encounter} view={view} />
      <Budget encounter={encounter} />
      <RatingAi encounter={encounter} />
      <div className="enc-cols">
        <div>
          <CreatureTable encounter={encounter} />
          <AddMonsters encounter={encounter} view={view} />
          <StoryFolds encounter={encounter} view={view} />
          <WriteUpAi encounter={encounter} />
          <EncounterPictures encounterId={id} />
          <EncounterActions encounter={encounter} sessionRunning={view.sessionRunning} />
        </div>
        <div className="texts">
          <EncounterTexts encounter={encounter} />
          <BattlePlanner encounterId={id} />
          <InYourNotes entityId={id} />
        </div>
      </div>
    </section>
  );
}

function Head({ encounter }: Pick<EncounterProps, 'encounter'>) {
  const { id, name } = encounter;
  const { openEncounter } = useWindow.getState();
  const latest = useRef(name);
  latest.current = name;
  const save = async () => {
    if (await saveTypedTexts()) say(`Saved ${latest.current}`);
  };
  return (
    <header className="enc-head">
      <TitleField
        id={encounterNameId(id)}
        value={name}
        label="Name"
        onCommit={(name) => editEncounter(id, { name })}
      />
      <Button
        title="Saves now, including the field you are typing in (everything also saves as you go)"
        onClick={() => void save()}
      >
        Save
      </Button>
      <Button
        title="Keep this one and create a copy you can change"
        onClick={() => askSaveAs(encounter, (id) => void openEncounter(id))}
      >
        Save as new…
      </Button>
      {canRun() && (
        <Button
          look="main"
          title="Opens the combat tracker: rounds, turns, hit points, conditions, morale"
          disabled={isUnmanned(encounter)}
          onClick={() => void runEncounter(encounter)}
        >
          {runLabel(encounter)}
        </Button>
      )}
    </header>
  );
}

function Whereabouts({ encounter, view }: EncounterProps) {
  const { id, locationId, locationName } = encounter;
  const { folders, places, buildings } = view;
  const fieldId = useId();
  // What was stashed meanwhile is no choice any more, and still its place.
  const isListed =
    !locationId || [...places, ...buildings].some((place) => place.id === locationId);
  return (
    <div className="where-line">
      <PickField
        id={`${fieldId}-place`}
        label="at"
        search="Search places"
        value={locationId ?? ''}
        options={[
          { value: '', label: 'No place yet' },
          ...(isListed ? [] : [{ value: locationId, label: locationName ?? '' }]),
          ...places.map((place) => ({ value: place.id, label: place.name })),
          ...buildings.map((place) => ({ value: place.id, label: `${place.name} (building)` })),
        ]}
        onChange={(place) => void editEncounter(id, { locationId: place || null })}
      />
      <Select
        id={`${fieldId}-folder`}
        label="in the folder"
        value={folders.of[id] ?? ''}
        options={[
          { value: '', label: 'No folder' },
          ...folders.folders.map((folder) => ({ value: folder, label: folder })),
        ]}
        onChange={(folder) => void act('folders:move', { kind: 'encounter', ids: [id], folder })}
      />
    </div>
  );
}
