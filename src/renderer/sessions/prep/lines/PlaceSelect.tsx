import { useBoard } from '@renderer/store/useBoard';

interface PlaceSelectProps {
  value: string | null;
  onChange: (id: string | null) => unknown;
}

/** The card of the place where a scene plays. */
export function PlaceSelect({ value, onChange }: PlaceSelectProps) {
  const cards = useBoard((s) => s.wordLinks?.cards) ?? [];
  // It may play in a building, which is no place of the list.
  const places = cards.filter(({ id, type }) => type === 'LOCATION' || id === value);
  return (
    <select
      className="select"
      aria-label="Location card"
      title="Location card"
      value={value ?? ''}
      onChange={({ target }) => void onChange(target.value || null)}
    >
      <option value="">No location card</option>
      {places.map(({ id, name }) => (
        <option key={id} value={id}>
          {name}
        </option>
      ))}
    </select>
  );
}
