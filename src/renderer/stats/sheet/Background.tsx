import { NumField } from '@renderer/kit';
import { textOf } from '@shared/cards/cards';
import { TOP_LEVEL } from '@shared/stats/levels';
import { passiveScore, type Skill, type StatBlock } from '@shared/store/statBlock';
import { useCreature } from './useCreature';

const PASSIVE: readonly Skill[] = ['Perception', 'Investigation', 'Insight'];

/** What somebody notices without trying. */
export function Senses() {
  const { block, setBlock } = useCreature();
  return (
    <section className="block senses2" aria-label="Senses">
      <ul>
        {PASSIVE.map((skill) => (
          <li key={skill}>
            <b>{passiveScore(block, skill)}</b>
            <span>Passive {skill}</span>
          </li>
        ))}
      </ul>
      <NumField
        className="input"
        label="Senses"
        placeholder="darkvision 60 ft."
        title={block.senses}
        maxLength={200}
        value={block.senses}
        onCommit={(senses) => setBlock('senses', { senses })}
      />
    </section>
  );
}

type BlockText = {
  [Key in keyof StatBlock]: StatBlock[Key] extends string ? Key : never;
}[keyof StatBlock];

/** Languages and training, and what kind of creature it is. */
export function Training() {
  const { card, isPc, set } = useCreature();
  return (
    <section className="block trained" aria-label="Proficiencies and languages">
      <BlockField field="languages" label="Languages" example="Common, Elvish" max={200} />
      <TrainingField
        label="Armor, weapons, tools"
        example="Light armor, rapiers, lute"
        value={textOf(card.attributes, 'proficiencies')}
        onCommit={(proficiencies) => set('armour, weapons, tools', { proficiencies })}
      />
      {isPc ? (
        <TrainingField
          label="Level"
          example="9"
          value={String(card.attributes.level ?? '')}
          accept={(text) => (Number(text) > TOP_LEVEL ? String(TOP_LEVEL) : text)}
          onCommit={(level) => set('level', { level })}
        />
      ) : (
        <BlockField field="cr" label="Challenge" example="1" max={10} />
      )}
      <BlockField field="size" label="Size" example="Medium" max={40} />
      <BlockField field="creatureType" label={isPc ? 'Species' : 'Type'} max={80} />
      <BlockField field="alignment" label="Alignment" max={80} />
    </section>
  );
}

interface BlockFieldProps {
  field: BlockText;
  label: string;
  example?: string;
  max: number;
}

function BlockField({ field, label, example, max }: BlockFieldProps) {
  const { block, setBlock } = useCreature();
  return (
    <TrainingField
      label={label}
      example={example}
      maxLength={max}
      value={block[field]}
      onCommit={(text) => setBlock(label.toLowerCase(), { [field]: text })}
    />
  );
}

interface TrainingFieldProps {
  label: string;
  value: string;
  /** What could stand there. In the field itself it would look like what does. */
  example?: string;
  maxLength?: number;
  accept?: (text: string) => string;
  onCommit: (text: string) => unknown;
}

function TrainingField({ label, example, value, ...field }: TrainingFieldProps) {
  return (
    <div className="field">
      <span className="field-label">{label}</span>
      <NumField
        {...field}
        label={label}
        placeholder="—"
        title={value || (example && `Such as: ${example}`)}
        value={value}
      />
    </div>
  );
}
