import { Button } from '@renderer/kit';
import { useSpoken } from '@renderer/kit/speak';
import { Pips } from '@renderer/stats/sheet/Pips';
import { placeNow } from '@renderer/stats/sheet/uses';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { usesOf } from '@shared/store/characters';
import { cardSlots, editOnCard } from './cardResources';

interface ResourcesProps {
  cardId: string;
  name: string;
  card: CombatantInfo;
  pc: NonNullable<CombatantInfo['pc']>;
}

const MOST_PIPS = 10;

/** What a character has left. It is kept on the card, also after the fight. */
export function Resources({ cardId, name, card, pc }: ResourcesProps) {
  const { inspiration, exhaustion, hitDice, uses } = pc;
  const diceLeft = hitDice.total - hitDice.used;
  useSpoken(`${diceLeft} of ${hitDice.total} hit dice left`, cardId);
  const spendDie = (by: 1 | -1) =>
    void editOnCard(cardId, ({ attributes }) => ({
      hit_dice_used: Math.max(
        0,
        Math.min(hitDice.total, Number(attributes.hit_dice_used ?? 0) + by),
      ),
    }));
  const setUsed = (at: number, next: (used: number) => number) =>
    editOnCard(cardId, ({ attributes }) => {
      const newest = usesOf(attributes);
      const place = placeNow(uses, at, newest);
      const use = newest[place];
      return use
        ? { uses: newest.with(place, { ...use, used: Math.min(use.max, next(use.used)) }) }
        : null;
    });
  return (
    <section className="resources" aria-label={`What ${name} has left`}>
      <p>
        <Button
          pressed={inspiration}
          title={
            inspiration
              ? 'Heroic Inspiration: click when spent'
              : 'Click to give Heroic Inspiration'
          }
          onClick={() => void editOnCard(cardId, () => ({ inspiration: !inspiration }))}
        >
          {inspiration ? '★' : '☆'} Inspiration
        </Button>
        <label>
          Exhaustion{' '}
          <select
            className="select"
            aria-label={`${name} exhaustion`}
            value={exhaustion}
            onChange={({ target }) =>
              void editOnCard(cardId, () => ({ exhaustion: Number(target.value) }))
            }
          >
            {[0, 1, 2, 3, 4, 5, 6].map((level) => (
              <option key={level} value={level}>
                {level || '–'}
              </option>
            ))}
          </select>
        </label>
        {exhaustion > 0 && (
          <span title="2024 rules">
            −{2 * exhaustion} d20, −{5 * exhaustion} ft.
          </span>
        )}
      </p>
      {hitDice.total > 0 && (
        <p title={hitDice.dice}>
          Hit dice{' '}
          <b>
            {diceLeft}/{hitDice.total}
          </b>
          <Button
            aria-label={`${name}: spend a hit die`}
            disabled={diceLeft <= 0}
            onClick={() => spendDie(1)}
          >
            −
          </Button>
          <Button
            aria-label={`${name}: get a hit die back`}
            disabled={hitDice.used <= 0}
            onClick={() => spendDie(-1)}
          >
            +
          </Button>
        </p>
      )}
      {cardSlots(cardId, card.slots).map(({ label, total, used, hint, spend }) => (
        <p key={label} title={hint || `${label}: ${total - used} of ${total} left`}>
          {label}
          <Pips
            label={`${label} slot`}
            total={total}
            used={used}
            most={total}
            onChange={(next) => spend(next(used))}
          />
        </p>
      ))}
      {uses.map((use, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two uses may have the same name
        <p key={at} title={`Back on a ${use.reset} rest`}>
          {use.name}
          <Pips
            label={use.name}
            total={use.max}
            used={use.used}
            most={MOST_PIPS}
            onChange={(next) => setUsed(at, next)}
          />
        </p>
      ))}
    </section>
  );
}
