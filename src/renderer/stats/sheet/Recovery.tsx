import { Icon, Select } from '@renderer/kit';
import { useSpoken } from '@renderer/kit/speak';
import { wholeWithin } from '@shared/basics/numbers';
import { deathSavesOf, hitDiceOf } from '@shared/stats/hitPoints';
import { blockToEdit } from '@shared/stats/sheetEdits';
import { Heart, Skull } from 'lucide-react';
import { useCreature } from './useCreature';

/** Hit dice, death saves and exhaustion of a player character. */
export function Recovery() {
  return (
    <section className="recovery" aria-label="Hit dice, death saves, exhaustion">
      <HitDice />
      <DeathSaves />
      <Exhaustion />
    </section>
  );
}

function HitDice() {
  const { card, block, change } = useCreature();
  const { total, dice, guessed, left } = hitDiceOf(card.attributes, block);
  useSpoken(`${left} of ${total} hit dice left`, card.id);
  if (total === 0) {
    return (
      <p className="hint">
        Hit dice: add a class or the level above, or set them under Details (e.g. 7d8 + 8d8).
      </p>
    );
  }
  const spend = (by: 1 | -1) =>
    change((card) => {
      const now = hitDiceOf(card.attributes, blockToEdit(card));
      const used = now.total - now.left;
      const next = wholeWithin(used + by, 0, now.total);
      if (next === used) return null;
      return {
        attributes: { hit_dice_used: next },
        label: `${card.name} ${by > 0 ? 'spent a hit die' : 'got a hit die back'}`,
      };
    });
  return (
    <div title={guessed && 'd8 until a class is added above'}>
      <span>
        Hit dice <i>{dice}</i>
      </span>
      <p>
        <button
          type="button"
          className="round"
          aria-label="Spend a hit die"
          disabled={left === 0}
          onClick={() => void spend(1)}
        >
          −
        </button>
        <b>
          {left}
          <i>/{total}</i>
        </b>
        <button
          type="button"
          className="round"
          aria-label="Get a hit die back"
          disabled={left === total}
          onClick={() => void spend(-1)}
        >
          +
        </button>
      </p>
    </div>
  );
}

const SAVES = [
  { key: 's', row: 'Successes', icon: Heart, look: 'save-box' },
  { key: 'f', row: 'Failures', icon: Skull, look: 'save-box is-fail' },
] as const;

/** Grey until somebody falls. */
function DeathSaves() {
  const { card, change } = useCreature();
  const saves = deathSavesOf(card.attributes);
  const isQuiet = card.attributes.current_hp !== 0 && saves.s + saves.f === 0;
  const tick = (key: 's' | 'f', count: number) =>
    change(({ name, attributes }) => {
      const next = { ...deathSavesOf(attributes), [key]: count };
      const label = `${name}’s death saves: ${next.s} of 3 made, ${next.f} failed`;
      return { attributes: { death_saves: next }, label };
    });
  return (
    <div>
      <span>Death saves</span>
      <p className={isQuiet ? 'saves is-quiet' : 'saves'}>
        {SAVES.map(({ key, row, icon, look }) => (
          <span key={key} className={key === 's' ? 'good' : 'bad'}>
            <Icon icon={icon} />
            {[1, 2, 3].map((count) => {
              const isOn = count <= saves[key];
              return (
                <button
                  key={count}
                  type="button"
                  className={look}
                  aria-label={`${row} ${count}`}
                  aria-pressed={isOn}
                  onClick={() => void tick(key, isOn ? count - 1 : count)}
                />
              );
            })}
          </span>
        ))}
      </p>
    </div>
  );
}

const EXHAUSTION = [
  { value: '0', label: 'None' },
  ...[1, 2, 3, 4, 5, 6].map((level) => ({
    value: String(level),
    label: `Level ${level}: −${2 * level} to d20 tests, −${5 * level} ft. speed${level === 6 ? ' (dies)' : ''}`,
  })),
];

function Exhaustion() {
  const { card, fieldId, change } = useCreature();
  const level = wholeWithin(card.attributes.exhaustion, 0, 6);
  return (
    <Select
      id={fieldId('exhaustion')}
      className="grow"
      label="Exhaustion"
      value={String(level)}
      options={EXHAUSTION}
      onChange={(level) =>
        void change(({ name }) => ({
          attributes: { exhaustion: Number(level) },
          label: `${name}: exhaustion ${level}`,
        }))
      }
    />
  );
}
