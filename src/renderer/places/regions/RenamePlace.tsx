import { Dialog, NameInput, openDialog, SettingsForm } from '@renderer/kit';
import { updateCard } from '@renderer/store/editCard';
import { act, say } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { RegionView } from '@shared/places/places';
import { placeKey } from '@shared/places/whereabouts';
import { useState } from 'react';
import { useSameNamed } from './SameNamed';

interface RenamePlaceProps {
  view: MapScreenView;
  region: RegionView;
  onClose: () => void;
}

export const askPlaceName = (view: MapScreenView, region: RegionView): void =>
  openDialog((onClose) => (
    <Dialog open title="Rename the place" onClose={onClose}>
      <RenamePlace view={view} region={region} onClose={onClose} />
    </Dialog>
  ));

/** Its card gets the name, or the region goes to the card that is called so. */
function RenamePlace({ view, region, onClose }: RenamePlaceProps) {
  const { id, locationId } = region;
  const [typed, setName] = useState(region.name);
  const name = typed.trim();
  const { linked: card, offer } = useSameNamed(view, name);
  const isTwin = view.regions.some(
    (other) => other.locationId !== locationId && placeKey(other.name) === placeKey(name),
  );
  const save = async () => {
    if (!card) return updateCard(locationId, { name });
    const linked = await act('region:update', { id, patch: { locationId: card.id } });
    if (linked !== undefined)
      say(`This region is ${card.name} now. ${region.name} keeps its card.`);
    return linked;
  };
  return (
    <SettingsForm canSave={name !== ''} saveLabel="Rename" onSave={save} onClose={onClose}>
      <NameInput id="place-name" label="Name" value={typed} onChange={setName} />
      {offer}
      {isTwin && <p className="hint">Another place on this map is called {name}, too.</p>}
    </SettingsForm>
  );
}
