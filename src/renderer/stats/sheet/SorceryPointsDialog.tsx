import { Button, Dialog, DialogFoot } from '@renderer/kit';
import {
  convertSorceryPoints,
  SORCERY_SLOT_COST,
  slotsLeft,
  sorceryPointsOf,
} from '@shared/stats/spellSlots';
import { useState } from 'react';
import { slotsOf, useCreature } from './useCreature';

/** Turns a sorcerer's points into spell slots, and slots into points. */
export function SorceryPointsDialog({ onClose }: { onClose: () => void }) {
  const { card, slots, change } = useCreature();
  const [problem, setProblem] = useState('');
  const points = sorceryPointsOf(card.attributes);
  const max = points?.max ?? 0;
  const left = max - (points?.used ?? 0);

  const convert = (direction: 'make' | 'burn', level: number) =>
    change((card) => {
      const answer = convertSorceryPoints(card.attributes, slotsOf(card), direction, level);
      setProblem('error' in answer ? answer.error : '');
      if ('error' in answer) return null;
      const what =
        direction === 'make'
          ? `made a level ${level} slot from Sorcery Points`
          : `turned a level ${level} slot into Sorcery Points`;
      return { attributes: answer.patch, label: `${card.name} ${what}` };
    });

  const burnable = slotsLeft(slots).flatMap((count, at) =>
    count > 0 ? [{ level: at + 1, count }] : [],
  );
  return (
    <Dialog open title="Convert Sorcery Points" onClose={onClose}>
      <p>
        <b>
          {left} of {max}
        </b>{' '}
        Sorcery Points left.
      </p>
      <section aria-label="Create a spell slot">
        <h3 className="section">Create a spell slot</h3>
        <p className="hint">It is gone after a long rest.</p>
        <div className="slot-prices">
          {SORCERY_SLOT_COST.map((cost, at) => (
            <Button
              key={cost}
              disabled={left < cost}
              onClick={({ detail }) => detail < 2 && void convert('make', at + 1)}
            >
              Level {at + 1}
              <span>{cost} points</span>
            </Button>
          ))}
        </div>
      </section>
      <section aria-label="Turn a slot into Sorcery Points">
        <h3 className="section">Turn a slot into points</h3>
        <p className="hint">
          {burnable.length > 0 ? 'It gives as many points as its level.' : 'No slots left.'}
        </p>
        <div className="slot-prices">
          {burnable.map(({ level, count }) => (
            <Button
              key={level}
              disabled={!points || points.used === 0}
              onClick={({ detail }) => detail < 2 && void convert('burn', level)}
            >
              Level {level}
              <span>{count} left</span>
            </Button>
          ))}
        </div>
      </section>
      {problem && (
        <p className="problem" role="alert">
          {problem}
        </p>
      )}
      <DialogFoot>
        <Button look="main" onClick={onClose}>
          Done
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
