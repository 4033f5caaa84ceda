import { Dialog, NameInput, SettingsForm } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { MapInfo } from '@shared/places/maps';
import { useState } from 'react';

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

function MapSettingsForm({ map, onClose }: MapFormProps) {
  const [typed = map.name, setTyped] = useState<string>();
  const mapId = map.id;
  const name = typed.trim();
  return (
    <SettingsForm
      canSave={name !== ''}
      onSave={async () => (name === map.name ? null : act('map:rename', { mapId, name }))}
      onRemove={() => act('map:setStatus', { mapId, status: 'defunct' })}
      onClose={onClose}
    >
      <NameInput id="map-name" label="Map name" value={typed} onChange={setTyped} />
    </SettingsForm>
  );
}
