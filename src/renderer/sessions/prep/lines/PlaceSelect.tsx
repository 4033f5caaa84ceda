import { GroupedPicker, groupCards } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { findById } from '@shared/basics/findById';
import { useId } from 'react';

interface PlaceSelectProps {
  value: string | null;
  onChange: (id: string | null) => unknown;
}

/** The card of the place or building where a scene plays. */
export function PlaceSelect({ value, onChange }: PlaceSelectProps) {
  const id = useId();
  const cards = useBoard((s) => s.wordLinks?.cards) ?? [];
  const places = cards.filter(({ type }) => type === 'LOCATION' || type === 'BUILDING');
  const none = { value: '', label: 'No location card' };
  return (
    <GroupedPicker
      id={id}
      title="Location card"
      button={findById(places, value ?? '')?.name ?? none.label}
      label="Search places"
      groups={[{ items: [none] }, ...groupCards(places, ({ id }) => id)]}
      value={value ?? ''}
      onPick={(picked) => void onChange(picked || null)}
    />
  );
}
