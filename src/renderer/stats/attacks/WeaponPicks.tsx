import { CheckBox } from '@renderer/kit';
import { entryMatcher } from '@shared/reference/entryMatch';
import type { SrdAttacks } from '@shared/rulebooks/srd';
import { type WeaponOptions, weaponAttack } from '@shared/stats/attacks';
import { SearchInput } from '../SearchInput';
import { useCreature } from '../sheet/useCreature';
import { signed } from '../signed';
import { type ListState, Picks } from './Picks';

interface WeaponPicksProps extends ListState {
  list: SrdAttacks;
  proficiency: number;
  options: WeaponOptions;
  onOptions: (options: WeaponOptions) => void;
}

export function WeaponPicks({
  list,
  proficiency,
  options,
  onOptions,
  search,
  onSearch,
  ...picks
}: WeaponPicksProps) {
  const { block } = useCreature();
  const { proficient, magic } = options;
  const isFound = entryMatcher(search);
  return (
    <Picks
      {...picks}
      what="attack"
      shown={list.weapons.filter(({ name }) => isFound(name))}
      attribution={list.attribution}
      finder={
        <>
          <SearchInput label="Search…" value={search} onChange={onSearch} />
          <CheckBox
            checked={proficient}
            onChange={(proficient) => onOptions({ ...options, proficient })}
          >
            Proficient
          </CheckBox>
          <span>Magic</span>
          <select
            className="select"
            aria-label="Magic"
            value={magic}
            onChange={(event) => onOptions({ ...options, magic: Number(event.target.value) })}
          >
            <option value={0}>none</option>
            {[1, 2, 3].map((bonus) => (
              <option key={bonus} value={bonus}>
                +{bonus}
              </option>
            ))}
          </select>
        </>
      }
    >
      {(weapon) => {
        const { toHit, damage } = weaponAttack(weapon, block, proficiency, options);
        const [{ dice, bonus, type }] = damage as [(typeof damage)[number]];
        return (
          <>
            <span>{signed(toHit ?? 0)}</span>
            <strong>
              {dice}
              {signed(bonus)} {type}
            </strong>
            <span>{weapon.properties.join(', ')}</span>
          </>
        );
      }}
    </Picks>
  );
}
