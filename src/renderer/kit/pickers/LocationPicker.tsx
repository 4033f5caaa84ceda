import { onCampaignReset } from '@renderer/store/campaignReset';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import type { RequestAnswer } from '@shared/requests';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { Button } from '../buttons/Button';
import { Field } from '../fields/Field';
import { useOnce } from '../useOnce';
import { GroupedPicker } from './GroupedPicker';
import type { PickGroup } from './pickRows';

/** The two choices above the places. */
const NONE = 'none';
const NEW = 'new';

interface LocationPickerProps {
  id: string;
  label?: ReactNode;
  /** A place's name; empty for none. */
  value: string;
  onChange: (name: string) => void;
  /** The id of a card that is no choice, such as the one that is being placed. */
  exclude?: string;
}

/** One of the campaign's places, by its name. */
export function LocationPicker({
  id,
  label = 'Location',
  value,
  onChange,
  exclude,
}: LocationPickerProps) {
  const places = useAnswer('places:list') ?? [];
  const [isNaming, setNaming] = useState(false);
  const groups: PickGroup[] = [
    {
      items: [
        { value: NONE, label: 'None' },
        { value: NEW, label: '+ New location…' },
      ],
    },
    group('Locations', places, (place) => place.type === 'LOCATION' && place.id !== exclude),
    group('Buildings', places, (place) => place.type === 'BUILDING' && place.id !== exclude),
  ];
  const pick = (picked: string) => {
    if (picked === NEW) setNaming(true);
    else onChange(places.find((place) => place.id === picked)?.name ?? '');
  };
  return (
    <Field id={id} label={label}>
      {isNaming ? (
        <NewPlace
          id={id}
          onClose={() => setNaming(false)}
          onMade={(name) => {
            setNaming(false);
            onChange(name);
          }}
        />
      ) : (
        <GroupedPicker
          id={id}
          button={value || 'None'}
          label="Search places"
          groups={groups}
          value={value ? places.find((place) => place.name === value)?.id : NONE}
          onPick={pick}
        />
      )}
    </Field>
  );
}

type Places = RequestAnswer<'places:list'>;

const group = (
  title: string,
  places: Places,
  belongs: (place: Places[number]) => boolean,
): PickGroup => ({
  title,
  items: places.filter(belongs).map(({ id, name, fromMap }) => ({
    value: id,
    label: name,
    hint: fromMap ? '(from map)' : undefined,
  })),
});

interface NewPlaceProps {
  id: string;
  onMade: (name: string) => void;
  onClose: () => void;
}

/** The name that was typed and not added: it stands there again. */
let unfinished = '';
onCampaignReset(() => {
  unfinished = '';
});

/** Not a form: the picker often stands inside one. */
function NewPlace({ id, onMade, onClose }: NewPlaceProps) {
  const [name, setName] = useState(unfinished);
  const type = (typed: string) => {
    unfinished = typed;
    setName(typed);
  };
  const [add, isBusy] = useOnce(async () => {
    const { info } = useWindow.getState();
    if (!info || !name.trim()) return;
    const place = await act('entity:create', {
      boardId: info.globalBoardId,
      type: 'LOCATION',
      name: name.trim(),
    });
    if (!place) return;
    type('');
    onMade(place.name);
  });
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter') void add();
    else if (event.key === 'Escape') onClose();
    else return;
    event.preventDefault();
  };
  return (
    <div className="btn-row">
      <input
        id={id}
        className="input grow"
        autoFocus
        maxLength={200}
        placeholder="Name of the new location"
        value={name}
        onFocus={(event) => event.currentTarget.select()}
        onChange={(event) => type(event.target.value)}
        onKeyDown={onKeyDown}
      />
      <Button disabled={!name.trim() || isBusy} onClick={() => void add()}>
        Add
      </Button>
      <Button
        onClick={() => {
          type('');
          onClose();
        }}
      >
        Cancel
      </Button>
    </div>
  );
}
