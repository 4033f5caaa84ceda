import { Select } from '@renderer/kit';
import { ShopTypeSelect } from '@renderer/places/ShopTypeSelect';
import { textOf } from '@shared/board/cards';
import { BUILDING_KINDS, buildingAttrs, KIND_LABELS, readBuilding } from '@shared/places/building';
import { useSheet } from '../useSheet';
import { PlaceField } from './AtAGlance';

const KINDS = BUILDING_KINDS.map((kind) => ({ value: kind, label: KIND_LABELS[kind] }));

/** What kind of building it is, and where. */
export function BuildingBasics() {
  const { card, fieldId, setAttributes } = useSheet();
  const { kind } = readBuilding(card.attributes);
  return (
    <div className="traits">
      <Select
        id={fieldId('kind')}
        label="Kind"
        value={kind}
        options={KINDS}
        onChange={(kind) => void setAttributes(buildingAttrs({ kind }))}
      />
      {kind === 'shop' && (
        <ShopTypeSelect
          id={fieldId('shop-type')}
          value={textOf(card.attributes, 'shop_type')}
          onChange={(shop_type) => setAttributes({ shop_type })}
        />
      )}
      <PlaceField label="Inside" />
    </div>
  );
}
