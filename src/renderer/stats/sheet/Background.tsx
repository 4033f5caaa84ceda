import { ShortField } from '@renderer/kit';
import { textOf } from '@shared/cards/cards';
import { TOP_LEVEL, totalLevel, withLevel } from '@shared/stats/levels';
import { classesOf, levelOf, passiveOf } from '@shared/store/characters';
import type { Skill, StatBlock } from '@shared/store/statBlock';
import { useCreature } from './useCreature';

const PASSIVE: readonly Skill[] = ['Perception', 'Investigation', 'Insight'];

/** What somebody notices without trying. */
export function Senses() {
  const { card, block, setBlock } = useCreature();
  return (
    <section className="block senses2" aria-label="Senses">
      <ul>
        {PASSIVE.map((skill) => (
          <li key={skill}>
            <b>{passiveOf(card.attributes, block, skill)}</b>
            <span>Passive {skill}</span>
          </li>
        ))}
      </ul>
      <ShortField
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
      {isPc ? <LevelField /> : <BlockField field="cr" label="Challenge" example="1" max={10} />}
      <BlockField field="size" label="Size" example="Medium" max={40} />
      <BlockField field="creatureType" label={isPc ? 'Species' : 'Type'} max={80} />
      <BlockField field="alignment" label="Alignment" max={80} />
    </section>
  );
}

/** The levels of the classes together, where there are some. */
function LevelField() {
  const { card, change } = useCreature();
  const classes = classesOf(card.attributes);
  const isTold = totalLevel(classes) > 0;
  const accept = (text: string) => {
    if (isTold && (classes.length > 1 || levelOf({ level: text }) === 0)) return null;
    return Number(text) > TOP_LEVEL ? String(TOP_LEVEL) : text;
  };
  return (
    <TrainingField
      label="Level"
      example="9"
      title={isTold && classes.length > 1 ? 'Of all classes: each has its own above' : undefined}
      value={String(card.attributes.level ?? '')}
      accept={accept}
      onCommit={(level) =>
        change(({ name, attributes }) => ({
          attributes: withLevel(attributes, level),
          label: `Edited ${name}: level`,
        }))
      }
    />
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
  title?: string;
  accept?: (text: string) => string | null;
  onCommit: (text: string) => unknown;
}

function TrainingField({
  label,
  example,
  value,
  title = value || (example && `Such as: ${example}`),
  ...field
}: TrainingFieldProps) {
  return (
    <div className="field">
      <span className="field-label">{label}</span>
      <ShortField {...field} label={label} placeholder="—" title={title} value={value} />
    </div>
  );
}
