import { countLine } from '@renderer/desk/reference/countLine';
import { type Entry, levelOf } from '@renderer/desk/reference/entries';
import { choicesOf, Pick } from '@renderer/desk/reference/Pick';
import { ShelfWindow } from '@renderer/desk/reference/ShelfWindow';
import { type LookupProps, useLookup } from '@renderer/desk/reference/useLookup';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import { useState } from 'react';

const LEVELS = [
  { value: '', label: 'Any level' },
  { value: '0', label: 'Cantrips' },
  ...Array.from({ length: 9 }, (_, at) => ({ value: `${at + 1}`, label: `Level ${at + 1}` })),
];

/** Every spell by level, also those that only another book has. */
export function SpellsWindow({ find, shared }: LookupProps) {
  const [level, setLevel] = useState('');
  const [className, setClassName] = useState('');
  const own = useLookup(find, () => {
    setLevel('');
    setClassName('');
  });
  const spells = useRulesList(srdAttacks).list?.spells ?? [];
  const classes = choicesOf(spells.flatMap(({ classes }) => classes).sort());

  const passes = (entry: Entry) =>
    (!level || levelOf(entry) === Number(level)) &&
    (!className || (entry.kind === 'spell' && entry.of.classes.includes(className)));
  return (
    <ShelfWindow
      shelf="spells"
      lookup={shared ?? own}
      isInside={shared !== undefined}
      name="Spells"
      label="Search spells"
      placeholder="Search spells: name, school, words in the text"
      waiting="Opening the spell book…"
      filters={
        <div className="ref-pick">
          <Pick label="Spell level" value={level} options={LEVELS} onChange={setLevel} />
          <Pick
            label="Class"
            value={className}
            options={[{ value: '', label: 'Any class' }, ...classes]}
            onChange={setClassName}
          />
        </div>
      }
      isFiltered={level !== '' || className !== ''}
      passes={passes}
      count={(shown, all) => countLine('spells', ' and your rule books', shown, all)}
      heading={(entry, before) =>
        (!before || levelOf(before) !== levelOf(entry)) && <LevelHeading level={levelOf(entry)} />
      }
    />
  );
}

function LevelHeading({ level }: { level: number }) {
  return (
    <li className="level">
      <i aria-hidden="true">{level || 'C'}</i>
      {level ? `Level ${level}` : 'Cantrips'}
    </li>
  );
}
