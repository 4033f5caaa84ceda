import { askName, GroupedPicker } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { placeKey } from '@shared/places/whereabouts';
import type { WhereView } from '@shared/sessions/live';
import { useState } from 'react';

/** Without a token on a map, the place is chosen from the cards; where there is none yet, it is named. */
export function SaidPlace({ where: { place, places, hasMap } }: { where: WhereView }) {
  const say = (locationId: string | null) => act('live:setPlace', { locationId });
  return (
    <div className="heading">
      <label htmlFor="live-place">
        {place || !hasMap ? 'They are at' : 'Or say where they are'}
      </label>
      <PlacePicker
        id="live-place"
        value={place?.locationId ?? null}
        places={places}
        onPick={say}
        onNew={(name) => (name ? void goToNew(places, name, say) : askNewPlace(places, say))}
      />
    </div>
  );
}

const askNewPlace = (
  places: WhereView['places'],
  say: (locationId: string) => Promise<unknown>,
): void =>
  askName({
    title: 'They are at a new place',
    label: 'Name',
    value: '',
    ok: 'They are here',
    onDone: (name) => goToNew(places, name, say),
  });

async function goToNew(
  places: WhereView['places'],
  name: string,
  say: (locationId: string) => Promise<unknown>,
): Promise<unknown> {
  const known = places.find((place) => placeKey(place.name) === placeKey(name));
  if (known) return say(known.id);
  const { info } = useWindow.getState();
  const card = { boardId: info!.globalBoardId, type: 'LOCATION', name } as const;
  const made = await act('entity:create', card);
  return made && say(made.id);
}

interface PlacePickerProps {
  id: string;
  value: string | null;
  places: WhereView['places'];
  onPick: (locationId: string | null) => Promise<unknown>;
  /** Offers a place that has no card yet, by the name that was searched for in vain, if any. */
  onNew?: (name: string) => void;
}

const NEW_PLACE = 'new';

export function PlacePicker({ id, value, places, onPick, onNew }: PlacePickerProps) {
  const none = { value: '', label: 'Not set' };
  const [searched, setSearched] = useState('');
  const name = searched.trim();
  const listed = places.map(({ id, name }) => ({ value: id, label: name }));
  const further = { value: NEW_PLACE, label: name ? `A new place: ${name}` : 'A new place…' };
  const groups = [
    { items: [none, ...(onNew && !name ? [further] : []), ...listed] },
    { items: onNew && name ? [further] : [] },
  ];
  return (
    <GroupedPicker
      id={id}
      label="Search places"
      groups={groups}
      value={value ?? ''}
      onSearch={setSearched}
      onPick={(picked) => (picked === NEW_PLACE ? onNew!(name) : void onPick(picked || null))}
    />
  );
}
