import { Select } from '@renderer/kit';
import { ShopTypeSelect } from '@renderer/places/ShopTypeSelect';
import { type EntityView, textOf } from '@shared/board/cards';
import { BUILDING_KINDS, buildingAttrs, KIND_LABELS, readBuilding } from '@shared/places/building';
import { fieldId, setAttributes } from './editCard';

const KINDS = BUILDING_KINDS.map((kind) => ({ value: kind, label: KIND_LABELS[kind] }));

export function BuildingKind({ card: { id, attributes } }: { card: EntityView }) {
  const { kind } = readBuilding(attributes);
  return (
    <>
      <Select
        id={fieldId(id, 'kind')}
        label="Kind"
        value={kind}
        options={KINDS}
        onChange={(kind) => void setAttributes(id, buildingAttrs({ kind }))}
      />
      {kind === 'shop' && (
        <ShopTypeSelect
          id={fieldId(id, 'shop-type')}
          value={textOf(attributes, 'shop_type')}
          onChange={(shop_type) => setAttributes(id, { shop_type })}
        />
      )}
    </>
  );
}
