import { Button, CheckBox, Dialog, SettingsForm } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import { findTable } from '@shared/combat/rollTables/findTable';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import type { TablePlace } from '@shared/places/places';
import { useState } from 'react';

interface TravelPlacesProps {
  table: RollTable;
  own: readonly RollTable[];
}

/** Where the checks on a journey roll on this table. */
export function TravelPlaces({ table, own }: TravelPlacesProps) {
  const places = useAnswer('tables:places');
  const [isLinking, setLinking] = useState(false);
  if (!places) return null;
  const names = places.filter((place) => place.table === table.id).map(({ name }) => name);
  return (
    <p className="muted">
      {names.length > 0
        ? `Rolled for travel through ${names.join(', ')}. `
        : 'Not used for any place yet. '}
      <Button look="link" onClick={() => setLinking(true)}>
        Link a region…
      </Button>
      {isLinking && (
        <LinkRegionDialog
          table={table}
          own={own}
          places={places}
          onClose={() => setLinking(false)}
        />
      )}
    </p>
  );
}

interface LinkRegionDialogProps extends TravelPlacesProps {
  places: readonly TablePlace[];
  onClose: () => void;
}

function LinkRegionDialog({ table, own, places, onClose }: LinkRegionDialogProps) {
  const [chosen, setChosen] = useState(
    () => new Set(places.filter((place) => place.table === table.id).map((one) => one.locationId)),
  );
  const choose = (id: string, isOn: boolean) =>
    setChosen((now) => {
      const next = new Set(now);
      if (isOn) next.add(id);
      else next.delete(id);
      return next;
    });
  const save = () =>
    act('tables:linkRegions', {
      tableId: table.id,
      tableName: table.name,
      locationIds: [...chosen],
    });
  return (
    <Dialog open title="Link a region" onClose={onClose}>
      <SettingsForm
        canSave={places.length > 0}
        saveLabel="Done"
        needsButton
        onSave={save}
        onClose={onClose}
      >
        <p className="hint">Travel checks in these regions roll on {table.name}.</p>
        {places.length === 0 && <p>No regions on the map yet.</p>}
        <div className="region-choices">
          {places.map(({ locationId, name, table: now }) => (
            <CheckBox
              key={locationId}
              checked={chosen.has(locationId)}
              onChange={(isOn) => choose(locationId, isOn)}
            >
              {name}
              {now !== table.id && (
                <i> · now {findTable(now, own)?.name ?? 'a table in History'}</i>
              )}
            </CheckBox>
          ))}
        </div>
      </SettingsForm>
    </Dialog>
  );
}
