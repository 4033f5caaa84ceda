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
  // What another window links meanwhile stays linked.
  const [changed, setChanged] = useState<Record<string, boolean>>({});
  const isChosen = (place: TablePlace) => changed[place.locationId] ?? place.table === table.id;
  const save = () =>
    act('tables:linkRegions', {
      tableId: table.id,
      tableName: table.name,
      locationIds: places.filter(isChosen).map(({ locationId }) => locationId),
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
          {places.map((place) => (
            <CheckBox
              key={place.locationId}
              checked={isChosen(place)}
              onChange={(isOn) => setChanged({ ...changed, [place.locationId]: isOn })}
            >
              {place.name}
              {place.table !== table.id && (
                <i> · now {findTable(place.table, own)?.name ?? 'a table in History'}</i>
              )}
            </CheckBox>
          ))}
        </div>
      </SettingsForm>
    </Dialog>
  );
}
