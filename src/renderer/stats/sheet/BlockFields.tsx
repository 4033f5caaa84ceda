import { PlainTextField } from '@renderer/kit';
import type { StatBlock } from '@shared/store/statBlock';
import { useCreature } from './useCreature';

type TextKey = {
  [Key in keyof StatBlock]: StatBlock[Key] extends string ? Key : never;
}[keyof StatBlock];

interface BlockText {
  key: TextKey;
  label: string;
  max: number;
  placeholder?: string;
  wide?: boolean;
}

const DEFENSES: readonly BlockText[] = [
  { key: 'resistances', label: 'Damage resistances', max: 200, wide: true },
  { key: 'immunities', label: 'Damage immunities', max: 200, wide: true },
  { key: 'vulnerabilities', label: 'Damage vulnerabilities', max: 200, wide: true },
  { key: 'conditionImmunities', label: 'Condition immunities', max: 200, wide: true },
];

const DETAILS: readonly BlockText[] = [
  { key: 'size', label: 'Size', max: 40, placeholder: 'Medium' },
  { key: 'creatureType', label: 'Creature type', max: 80, placeholder: 'fiend' },
  { key: 'alignment', label: 'Alignment', max: 80, wide: true },
  { key: 'ac', label: 'Armor Class', max: 20, placeholder: '15' },
  { key: 'acDetail', label: 'Armor', max: 80, placeholder: 'natural armor' },
  { key: 'hp', label: 'Hit points', max: 20, placeholder: '82' },
  { key: 'hitDice', label: 'Hit dice', max: 40, placeholder: '11d8 + 33' },
  { key: 'speed', label: 'Speed', max: 120, placeholder: '30 ft., fly 60 ft.' },
  { key: 'cr', label: 'Challenge', max: 10, placeholder: '1' },
  { key: 'saves', label: 'Saving throws', max: 200, placeholder: 'Str +7, Con +9', wide: true },
  { key: 'skills', label: 'Skills', max: 300, placeholder: 'Athletics +6, Stealth +6', wide: true },
  {
    key: 'senses',
    label: 'Senses',
    max: 200,
    placeholder: 'darkvision 60 ft., passive Perception 12',
    wide: true,
  },
  { key: 'languages', label: 'Languages', max: 200, wide: true },
];

export const DefensesTab = () => <BlockFields fields={DEFENSES} />;
export const DetailsTab = () => <BlockFields fields={DETAILS} />;

/** The texts of a stat block as they are stored. */
function BlockFields({ fields }: { fields: readonly BlockText[] }) {
  const { block, fieldId, setBlock } = useCreature();
  return (
    <div className="block-fields">
      {fields.map(({ key, label, max, placeholder, wide }) => (
        <PlainTextField
          key={key}
          id={fieldId(`block-${key}`)}
          className={wide ? 'wide' : ''}
          label={label}
          placeholder={placeholder}
          maxLength={max}
          value={block[key]}
          onCommit={(text) => setBlock(label.toLowerCase(), { [key]: text })}
        />
      ))}
    </div>
  );
}
