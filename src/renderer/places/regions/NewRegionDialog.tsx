import { Dialog, NameInput, PickField, SettingsForm } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import { centroid, type Polygon } from '@shared/places/polygon';
import { regionAt } from '@shared/places/regionAt';
import { useState } from 'react';
import { placesToLieIn } from './placesToLieIn';
import { useSameNamed } from './SameNamed';

interface NewRegionProps {
  view: MapScreenView;
  polygon: Polygon;
  onCreated: (regionId: string) => void;
  onClose: () => void;
}

/** Ties a drawn outline to a place: one that has a card, or a new one. */
export function NewRegionDialog(props: NewRegionProps) {
  return (
    <Dialog open title="New region" onClose={props.onClose}>
      <NewRegionForm {...props} />
    </Dialog>
  );
}

function NewRegionForm({ view, polygon, onCreated, onClose }: NewRegionProps) {
  const { map, regions, unplacedLocations } = view;
  const [chosenId, setChosen] = useState('');
  const [name, setName] = useState('');
  const [parentId, setParent] = useState(
    () => regionAt(centroid(polygon), regions, null)?.locationId ?? '',
  );
  const newName = name.trim();
  const { linked, offer } = useSameNamed(view, newName);
  const locationId = chosenId || linked?.id;

  const save = async () => {
    const id = await act('region:create', {
      mapId: map.id,
      polygon,
      parentLocationId: parentId || null,
      ...(locationId ? { locationId } : { newName }),
    });
    if (id) onCreated(id);
    return id;
  };

  return (
    <SettingsForm
      canSave={chosenId !== '' || newName !== ''}
      saveLabel="Add region"
      onSave={save}
      onClose={onClose}
    >
      {unplacedLocations.length > 0 && (
        <PickField
          id="region-card"
          label="Use a Location card you already have"
          search="Search Location cards"
          value={chosenId}
          options={[
            { value: '', label: 'No: make a new Location card' },
            ...unplacedLocations.map(({ id, name }) => ({ value: id, label: name })),
          ]}
          onChange={setChosen}
        />
      )}
      {!chosenId && (
        <NameInput
          id="region-name"
          label="Name of the new location"
          placeholder="District C, the Old Market…"
          value={name}
          onChange={setName}
        />
      )}
      {!chosenId && offer}
      <PickField
        id="region-parent"
        label="Region around it"
        search="Search regions"
        hint="A region inside another (a market in a district) is a sub-region."
        value={parentId}
        options={placesToLieIn(regions)}
        onChange={setParent}
      />
    </SettingsForm>
  );
}
