import { Button, Dialog, DialogFoot, Field } from '@renderer/kit';
import type { MapInfo } from '@shared/places/maps';
import { type FormEvent, useState } from 'react';
import { useBoard } from '../useBoard';

interface MapFormProps {
  map: Pick<MapInfo, 'id' | 'name'>;
  onClose: () => void;
}

export function MapSettingsDialog({ open, ...form }: MapFormProps & { open: boolean }) {
  return (
    <Dialog title="Map" open={open} onClose={form.onClose}>
      <MapSettingsForm {...form} />
    </Dialog>
  );
}

export function MapSettingsForm({ map, onClose }: MapFormProps) {
  const [name, setName] = useState(map.name);
  const newName = name.trim();
  const { act } = useBoard.getState();

  const save = async (event: FormEvent) => {
    event.preventDefault();
    const isSaved =
      newName === map.name || (await act('map:rename', { mapId: map.id, name: newName }));
    if (isSaved !== undefined) onClose();
  };
  const remove = async () => {
    const removed = await act('map:setStatus', { mapId: map.id, status: 'defunct' });
    if (removed !== undefined) onClose();
  };

  return (
    <form onSubmit={save}>
      <Field id="map-name" label="Map name">
        <input
          id="map-name"
          className="input"
          maxLength={200}
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
      </Field>
      <DialogFoot
        left={
          <Button look="danger" onClick={() => void remove()}>
            Move to History
          </Button>
        }
      >
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={!newName}>
          Save
        </Button>
      </DialogFoot>
    </form>
  );
}
