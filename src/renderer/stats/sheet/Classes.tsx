import { Button, Icon, PlainTextField, ShortField } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { say } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import { textOf } from '@shared/cards/cards';
import {
  characterLevel,
  classesLine,
  levelInfo,
  levelUp,
  TOP_LEVEL,
  withClasses,
  XP_THRESHOLDS,
} from '@shared/stats/levels';
import { blockToEdit } from '@shared/stats/sheetEdits';
import { type CharacterClass, classesOf, levelOf } from '@shared/store/characters';
import { ChevronDown, ChevronRight } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { typedNumber } from '../signed';
import { useCreature } from './useCreature';

/** Species, classes and experience. The list of classes opens by itself while it has work to do. */
export function Classes() {
  const { card, block } = useCreature();
  const { attributes } = card;
  const classes = classesOf(attributes);
  const level = textOf(attributes, 'level');
  const who = [block.creatureType, classesLine(classes)].filter(Boolean).join(' · ');
  const isDue = classes.length === 0 || progressOf(attributes).levelUp;
  const [isOpen, setOpen] = useState(isDue);
  const [wasDue, setWasDue] = useState(isDue);
  if (isDue !== wasDue) {
    setWasDue(isDue);
    if (isDue) setOpen(true); // it folds only by hand: whoever adds a class goes on typing there
  }
  return (
    <section className="classes" aria-label="Species, classes and level">
      <b>
        {who || 'Species and class not set'}
        {level && ` · Level ${level}`}
      </b>
      <button
        type="button"
        className="fold-btn"
        aria-expanded={isOpen}
        title="Species, classes, levels"
        onClick={() => setOpen(!isOpen)}
      >
        <Icon icon={isOpen ? ChevronDown : ChevronRight} size={12} />
        Classes
      </button>
      <XpBar />
      {isOpen && <ClassList classes={classes} />}
    </section>
  );
}

const xpOf = ({ xp }: Record<string, unknown>): number => (typeof xp === 'number' ? xp : 0);

const progressOf = (attributes: Record<string, unknown>) =>
  levelInfo(xpOf(attributes), characterLevel(attributes));

/** "1,200" is 1200. */
const digitsIn = (text: string) => Number(text.replaceAll(/\D/g, ''));

function XpBar() {
  const { card, set } = useCreature();
  const xp = xpOf(card.attributes);
  const { xpLevel, next, toNext, close, levelUp } = progressOf(card.attributes);
  const level = characterLevel(card.attributes) || xpLevel;
  const told = levelUp
    ? `Enough XP for level ${xpLevel}: level up!`
    : toNext === null
      ? 'Top level'
      : `${withCommas(toNext)} XP to level ${level + 1}${close ? ': almost there' : ''}`;
  const from = XP_THRESHOLDS[level - 1] ?? 0;
  const share = next === null ? 1 : Math.min(1, Math.max(0, (xp - from) / (next - from)));
  return (
    <p
      className={levelUp || close ? 'xp-line is-due' : 'xp-line'}
      style={{ '--v': `${share * 100}%` } as CSSProperties}
    >
      XP
      <ShortField
        label="XP"
        maxLength={12}
        value={withCommas(xp)}
        accept={(text) =>
          /^\d[\d,.\s]*$/.test(text) ? withCommas(Math.min(10_000_000, digitsIn(text))) : null
        }
        onCommit={(text) => set('experience', { xp: digitsIn(text) })}
      />
      <i />
      <span>{told}</span>
    </p>
  );
}

function ClassList({ classes }: { classes: CharacterClass[] }) {
  const { block, fieldId, change, setBlock } = useCreature();
  const save = (what: string, make: (newest: CharacterClass[]) => CharacterClass[]) =>
    change(({ name, attributes }) => ({
      attributes: withClasses(attributes, make(classesOf(attributes))),
      label: `Edited ${name}: ${what}`,
    }));
  const add = () =>
    typeIntoNew(async () => {
      let place = 0;
      const stored = await change(({ name, attributes }) => {
        const classes = classesOf(attributes);
        place = classes.length + 1;
        const level = classes.length > 0 ? 1 : levelOf(attributes) || 1;
        const next = [...classes, { name: '', subclass: '', level }];
        return {
          attributes: withClasses(attributes, next),
          label: `Added a class to ${name}`,
        };
      });
      return stored === undefined ? undefined : fieldId(`class-${place}`);
    });
  return (
    <div className="class-list">
      <PlainTextField
        id={fieldId('species')}
        label="Species"
        placeholder="Half-Elf"
        maxLength={80}
        value={block.creatureType}
        onCommit={(creatureType) => setBlock('species', { creatureType })}
      />
      {classes.length > 0 && (
        <ul aria-label="Classes">
          {classes.map((shown, at) => (
            <ClassRow
              // biome-ignore lint/suspicious/noArrayIndexKey: a class has nothing else that stays
              key={at}
              at={at}
              shown={shown}
              onChange={(part) =>
                save('classes', (newest) =>
                  newest[at] ? newest.with(at, { ...newest[at], ...part }) : newest,
                )
              }
              onRemove={() => save('classes', (newest) => newest.toSpliced(at, 1))}
            />
          ))}
        </ul>
      )}
      <div>
        <Button onClick={({ detail }) => detail < 2 && void add()}>
          {classes.length === 0 ? '+ Add class' : '+ Add a class (multiclass)'}
        </Button>
      </div>
    </div>
  );
}

interface ClassRowProps {
  at: number;
  shown: CharacterClass;
  onChange: (part: Partial<CharacterClass>) => Promise<unknown>;
  onRemove: () => Promise<unknown>;
}

function ClassRow({ at, shown, onChange, onRemove }: ClassRowProps) {
  const { fieldId } = useCreature();
  const { name, subclass, level } = shown;
  const n = at + 1;
  return (
    <li>
      <PlainTextField
        id={fieldId(`class-${n}`)}
        label={`Class ${n}`}
        placeholder="Bard"
        maxLength={60}
        value={name}
        onCommit={(name) => onChange({ name })}
      />
      <PlainTextField
        id={fieldId(`subclass-${n}`)}
        label={`Subclass ${n}`}
        placeholder="College of Lore"
        maxLength={80}
        value={subclass}
        onCommit={(subclass) => onChange({ subclass })}
      />
      <PlainTextField
        id={fieldId(`class-level-${n}`)}
        label={`Level ${n}`}
        placeholder="1"
        maxLength={3}
        value={level > 0 ? String(level) : ''}
        onCommit={(text) =>
          onChange({ level: Math.min(TOP_LEVEL, Math.max(0, typedNumber(text) ?? 0)) })
        }
      />
      <LevelUp at={at} shown={shown} />
      <Button look="danger" aria-label={`Remove class ${name}`} onClick={() => void onRemove()}>
        Remove
      </Button>
    </li>
  );
}

function LevelUp({ at, shown }: { at: number; shown: CharacterClass }) {
  const { change } = useCreature();
  if (!shown.name.trim() || shown.level >= TOP_LEVEL) return null;
  const raise = async () => {
    let told = '';
    const stored = await change((card) => {
      const raised = classesOf(card.attributes)[at];
      if (raised?.name !== shown.name || raised.level >= TOP_LEVEL) return null;
      const { hp, con } = blockToEdit(card);
      const { patch, gain, maxHp } = levelUp(card.attributes, hp, con, at);
      const reached = `${raised.name.trim()} ${raised.level + 1}`;
      told = `${card.name}: ${reached}, hit points +${gain} (now ${maxHp})`;
      return { attributes: patch, label: `${card.name} reached ${reached}` };
    });
    if (stored !== undefined && told) say(told);
  };
  return (
    <Button
      aria-label={`Level up ${shown.name}`}
      title="Class level +1; hit points + the class die’s fixed value + Con modifier; spell slots from the class table"
      // A double click is one level.
      onClick={({ detail }) => detail < 2 && void raise()}
    >
      Level up
    </Button>
  );
}
