import type { SrdAttacks, SrdSpell } from '@shared/rulebooks/srd';
import { castingTime, levelWords } from '@shared/stats/attacks';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { ABILITY_KEYS, type AbilityKey } from '@shared/store/statBlock';
import { useState } from 'react';
import { SearchInput } from '../SearchInput';
import { signed } from '../signed';
import { Picks } from './Picks';
import { useNameSearch } from './useNameSearch';

interface SpellPicksProps {
  list: SrdAttacks;
  /** The bonus of spell attacks; the save DC is 8 more. */
  attack: number;
  casts: AbilityKey;
  onCasts: (ability: AbilityKey) => void;
  onAdd: (spells: SrdSpell[]) => Promise<unknown>;
  onClose: () => void;
}

const ALL = 'all';

export function SpellPicks({ list, attack, casts, onCasts, onAdd, onClose }: SpellPicksProps) {
  const { spells } = list;
  const [search, setSearch] = useState('');
  const [level, setLevel] = useState(ALL);
  const [ofClass, setOfClass] = useState(ALL);
  const isFound = useNameSearch(spells, search);
  const shown = spells.filter(
    (spell) =>
      (level === ALL || level === String(spell.level)) &&
      (ofClass === ALL || spell.classes.includes(ofClass)) &&
      isFound(spell),
  );
  const classes = [...new Set(spells.flatMap((spell) => spell.classes))].sort();
  return (
    <Picks
      what="spells"
      all={spells}
      shown={shown}
      attribution={list.attribution}
      onClose={onClose}
      onAdd={onAdd}
      finder={
        <>
          <SearchInput label="Search…" value={search} onChange={setSearch} />
          <select
            className="select"
            aria-label="Level"
            value={level}
            onChange={(event) => setLevel(event.target.value)}
          >
            <option value={ALL}>Every level</option>
            {[0, 1, 2, 3, 4, 5, 6, 7, 8, 9].map((level) => (
              <option key={level} value={level}>
                {level === 0 ? 'Cantrips' : levelWords(level)}
              </option>
            ))}
          </select>
          <select
            className="select"
            aria-label="Class"
            value={ofClass}
            onChange={(event) => setOfClass(event.target.value)}
          >
            <option value={ALL}>Every class</option>
            {classes.map((name) => (
              <option key={name}>{name}</option>
            ))}
          </select>
          <span>Casts with</span>
          <select
            className="select"
            aria-label="Casts with"
            value={casts}
            onChange={(event) => onCasts(event.target.value as AbilityKey)}
          >
            {ABILITY_KEYS.map((key) => (
              <option key={key} value={key}>
                {ABILITY_NAMES[key]}
              </option>
            ))}
          </select>
        </>
      }
    >
      {(spell) => (
        <>
          <span>
            {levelWords(spell.level)} {spell.school}
          </span>
          <span>{castingTime(spell.time)}</span>
          <span>
            {spell.attack && `attack ${signed(attack)}`}
            {spell.attack && spell.save && ', '}
            {spell.save && `${spell.save} save DC ${8 + attack}`}
          </span>
          <strong>{[spell.dice, spell.types.join('/')].filter(Boolean).join(' ')}</strong>
          <span>{spell.concentration && 'concentration'}</span>
        </>
      )}
    </Picks>
  );
}
