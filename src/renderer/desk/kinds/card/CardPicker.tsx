import { optionsOf, PickList, Select } from '@renderer/kit';
import { readPref, writePref } from '@renderer/store/preferences/storage';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { useId, useState } from 'react';
import { foldOf, PARTY_PLACE, type Pickable, pickerGroups, SORTS, type Sort } from './pickerGroups';

const SORT_KEY = 'cv.pickSort';

function readPickSort(): Sort {
  const stored = readPref(SORT_KEY) ?? '';
  return Object.hasOwn(SORTS, stored) ? (stored as Sort) : 'az';
}

export interface CardPickerProps {
  /** The cards that are open already. */
  openIds: readonly string[];
  /** Whether the party's place is open already; left out, it isn't offered. */
  hasParty?: boolean;
  onPick: (cardId: string) => void;
  onPickParty?: () => void;
}

/** Finds a card, or a region of the desk's map, by its name. */
export function CardPicker(props: CardPickerProps) {
  const desk = useAnswer('desk:view');
  if (!desk) return null;
  return desk.map ? (
    <WithRegions {...props} mapId={desk.map.id} />
  ) : (
    <Picker {...props} regions={[]} />
  );
}

function WithRegions({ mapId, ...props }: CardPickerProps & { mapId: string }) {
  const map = useAnswer('mapscreen:view', { mapId });
  const regions = map?.regions.map(({ locationId, name }) => ({ id: locationId, name })) ?? [];
  return <Picker {...props} regions={regions} />;
}

type PickerProps = CardPickerProps & { regions: Pickable[] };

function Picker({ openIds, hasParty, onPick, onPickParty, regions }: PickerProps) {
  const id = useId();
  const cards = useWindow((s) => s.wordLinks?.cards) ?? [];
  const [sort, setSort] = useState(readPickSort);
  const [searched, setSearched] = useState('');
  const [unfolded, setUnfolded] = useState<ReadonlySet<string>>(new Set());
  return (
    <div className="card-picker">
      <PickList
        label="Find a card or region"
        placeholder="Find a card or region"
        groups={pickerGroups(cards, regions, { sort, searched, unfolded, openIds, hasParty })}
        takesFirst
        onSearch={setSearched}
        onPick={(value) => {
          const group = foldOf(value);
          if (value === PARTY_PLACE) onPickParty?.();
          else if (group === undefined) onPick(value);
          else setUnfolded((now) => toggled(now, group));
        }}
      />
      <Select
        id={id}
        label="Sort"
        value={sort}
        options={optionsOf(SORTS)}
        onChange={(sort) => {
          writePref(SORT_KEY, sort);
          setSort(sort);
        }}
      />
    </div>
  );
}

const toggled = (names: ReadonlySet<string>, name: string): Set<string> =>
  new Set(names.has(name) ? [...names].filter((other) => other !== name) : [...names, name]);
