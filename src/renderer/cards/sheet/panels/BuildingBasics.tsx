import { BuildingKind } from '@renderer/places/BuildingKind';
import { useSheet } from '../useSheet';
import { PlaceField } from './AtAGlance';

/** What kind of building it is, and where. */
export function BuildingBasics() {
  const { card, fieldId, setAttributes } = useSheet();
  return (
    <div className="traits">
      <BuildingKind
        id={fieldId('building')}
        attributes={card.attributes}
        onChange={setAttributes}
      />
      <PlaceField label="Inside" />
    </div>
  );
}
