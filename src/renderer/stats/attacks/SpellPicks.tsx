import { useSpellTips } from '@renderer/reference/SpellAdvice';
import { useOtherBooks } from '@renderer/reference/useBookRefs';
import { type BookRef, refPlace } from '@shared/reference/bookRef';
import { entryMatcher } from '@shared/reference/entryMatch';
import { levelWords, type SrdAttacks, type SrdSpell } from '@shared/rulebooks/srd';
import { castingTime } from '@shared/stats/attacks';
import { rollWords } from '@shared/stats/spellDice';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { ABILITY_KEYS, type AbilityKey } from '@shared/store/statBlock';
import { useMemo } from 'react';
import { SearchInput } from '../SearchInput';
import { signed } from '../signed';
import { type ListState, Picks } from './Picks';

/** A spell that only another book holds: its rules are the game master's to fill in. */
export interface BookSpell {
  key: string;
  name: string;
  level: number;
  ref: BookRef;
  tips: string[];
}

interface SpellPicksProps extends ListState {
  list: SrdAttacks;
  all: readonly (SrdSpell | BookSpell)[];
  /** The bonus of spell attacks; the save DC is 8 more. */
  attack: number;
  /** By which cantrips grow. */
  characterLevel: number;
  casts: AbilityKey;
  onCasts: (ability: AbilityKey) => void;
  filters: SpellFilters;
  onFilters: (filters: SpellFilters) => void;
}

const ALL = 'all';
export const EVERY_SPELL = { level: ALL, ofClass: ALL };
type SpellFilters = typeof EVERY_SPELL;

export function SpellPicks({
  list,
  all,
  attack,
  characterLevel,
  casts,
  onCasts,
  filters,
  onFilters,
  search,
  onSearch,
  ...picks
}: SpellPicksProps) {
  const { level, ofClass } = filters;
  const isFound = entryMatcher(search);
  const shown = all.filter(
    (spell) =>
      (level === ALL || level === String(spell.level)) &&
      (ofClass === ALL || ('classes' in spell && spell.classes.includes(ofClass))) &&
      isFound(spell.name),
  );
  const classes = [...new Set(list.spells.flatMap((spell) => spell.classes))].sort();
  return (
    <Picks
      {...picks}
      what="spell"
      shown={shown}
      attribution={list.attribution}
      finder={
        <>
          <SearchInput label="Search…" value={search} onChange={onSearch} />
          <select
            className="select"
            aria-label="Level"
            value={level}
            onChange={(event) => onFilters({ ...filters, level: event.target.value })}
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
            onChange={(event) => onFilters({ ...filters, ofClass: event.target.value })}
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
      {(spell) =>
        'ref' in spell ? (
          <BookSpellPlace of={spell} />
        ) : (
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
            <strong>{rollWords(spell, spell.level || characterLevel)}</strong>
            <span>{spell.concentration && 'concentration'}</span>
          </>
        )
      }
    </Picks>
  );
}

const NO_SPELLS: readonly SrdSpell[] = [];

/** The spells of the rules, and after them those that only other books hold. */
export function useWithBookSpells(spells = NO_SPELLS): readonly (SrdSpell | BookSpell)[] {
  const books = useOtherBooks();
  const advice = useSpellTips();
  return useMemo(() => {
    if (!books || !advice) return spells;
    const refs = books.otherBookRefs(
      ['spell'],
      spells.map(({ name }) => name),
    );
    const bookSpells = refs.map((ref) => ({
      key: `ref:${ref.name}`,
      name: ref.name,
      level: ref.level ?? 0,
      ref,
      tips: (advice.get(ref.name) ?? []).map(({ tip }) => tip),
    }));
    return [...spells, ...bookSpells];
  }, [books, advice, spells]);
}

function BookSpellPlace({ of: { level, ref, tips } }: { of: BookSpell }) {
  const told = [refPlace(ref), ref.desc, ...tips.map((tip) => `DM Tip: ${tip}`)];
  return (
    <span className="in-book" title={told.filter(Boolean).join('\n')}>
      {levelWords(level)} · in {ref.book} (not in the free rules; you fill in the details)
    </span>
  );
}
