import { PlainTextField, Select } from '@renderer/kit';
import { SHOP_TYPES } from '@shared/places/building';
import { useState } from 'react';

interface ShopTypeSelectProps {
  id: string;
  /** Empty: not said yet. */
  value: string;
  onChange: (type: string) => unknown;
}

const CUSTOM = 'custom';
const OPTIONS = [
  { value: '', label: 'What kind of shop…' },
  ...SHOP_TYPES.map((type) => ({ value: type, label: type })),
  { value: CUSTOM, label: 'Custom…' },
];

/** One of the usual kinds of shop, or one in the game master's own words. */
export function ShopTypeSelect({ id, value, onChange }: ShopTypeSelectProps) {
  const [isAsked, setAsked] = useState(false);
  const isCustom = isAsked || (value !== '' && !SHOP_TYPES.includes(value));
  const pick = (type: string) => {
    setAsked(type === CUSTOM);
    if (type !== CUSTOM) onChange(type);
  };
  return (
    <>
      <Select
        id={id}
        label="What kind of shop"
        value={isCustom ? CUSTOM : value}
        options={OPTIONS}
        onChange={pick}
      />
      {isCustom && (
        <PlainTextField
          id={`${id}-own`}
          label={<span className="sr">Your own kind of shop</span>}
          placeholder="Type your own (e.g. Mapmaker)"
          value={value}
          maxLength={200}
          onCommit={onChange}
        />
      )}
    </>
  );
}
