import { Select } from '@renderer/kit';
import { type Attributes, textOf } from '@shared/cards/cards';
import { BUILDING_KINDS, buildingAttrs, KIND_LABELS, readBuilding } from '@shared/places/building';
import { ShopTypeSelect } from './ShopTypeSelect';

const KINDS = BUILDING_KINDS.map((kind) => ({ value: kind, label: KIND_LABELS[kind] }));

interface BuildingKindProps {
  /** Begins the ids of its fields. */
  id: string;
  /** The building's. */
  attributes: Attributes;
  onChange: (attributes: Attributes) => unknown;
}

/** What kind of building it is, and of a shop, what it sells. */
export function BuildingKind({ id, attributes, onChange }: BuildingKindProps) {
  const { kind } = readBuilding(attributes);
  return (
    <>
      <Select
        id={`${id}-kind`}
        label="Kind"
        value={kind}
        options={KINDS}
        onChange={(kind) => void onChange(buildingAttrs({ kind }))}
      />
      {kind === 'shop' && (
        <ShopTypeSelect
          id={`${id}-shop-type`}
          value={textOf(attributes, 'shop_type')}
          onChange={(shop_type) => onChange({ shop_type })}
        />
      )}
    </>
  );
}
