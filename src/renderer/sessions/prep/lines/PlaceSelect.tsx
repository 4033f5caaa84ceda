import { GroupedPicker, groupCards } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { useId } from 'react';

interface PlaceSelectProps {
  value: string | null;
  onChange: (id: string | null) => unknown;
}

const NONE = { items: [{ value: '', label: 'No location card' }] };

/** The card of the place or building where a scene plays. */
export function PlaceSelect({ value, onChange }: PlaceSelectProps) {
  const id = useId();
  const cards = useWindow((s) => s.wordLinks?.cards) ?? [];
  const places = cards.filter(({ type }) => type === 'LOCATION' || type === 'BUILDING');
  return (
    <GroupedPicker
      id={id}
      title="Location card"
      label="Search places"
      groups={[NONE, ...groupCards(places, ({ id }) => id)]}
      value={value ?? ''}
      onPick={(picked) => void onChange(picked || null)}
    />
  );
}
