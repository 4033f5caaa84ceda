import { Button, ScrollBox, Segments, useOnce } from '@renderer/kit';
import { copy } from '@renderer/store/clipboard';
import { act, say } from '@renderer/store/useWindow';
import { builtInTables } from '@shared/combat/rollTables/builtInTables';
import { useState } from 'react';
import { keepMade } from '../onTheFly/keepMade';
import { tablesPlace } from '../tablesPlace';
import { type RecentRoll, useRecentRolls } from './recentRolls';

/** What fell before, so that a good one isn't lost to a quick second press. */
export function RecentRolls() {
  const rolls = useRecentRolls();
  const [order, setOrder] = useState<'newest' | 'oldest'>('newest');
  const sought = findRoll(
    rolls,
    tablesPlace.use((place) => place.roll),
  );
  const inOrder = order === 'newest' ? rolls : rolls.toReversed();
  const shown = sought ? [sought, ...inOrder.filter((roll) => roll !== sought)] : inOrder;
  const first = sought ?? rolls[0];
  return (
    <section className="past" aria-label="Recent rolls">
      <div className="past-head">
        <h2 className="section">Recent rolls</h2>
        <Segments
          className="mini"
          label="Order"
          value={order}
          choices={[
            { value: 'newest', label: 'Newest' },
            { value: 'oldest', label: 'Oldest' },
          ]}
          onChange={setOrder}
        />
      </div>
      {rolls.length === 0 && <p className="hint">Nothing rolled yet.</p>}
      <ScrollBox step={2} resetKey={`${order} ${first?.at}`}>
        {shown.map((roll) => (
          <Slip key={roll.at} roll={roll} isNewest={roll === first} />
        ))}
      </ScrollBox>
    </section>
  );
}

const findRoll = (rolls: readonly RecentRoll[], at: number | null) =>
  rolls.find((roll) => roll.at === at);

function Slip({ roll, isNewest }: { roll: RecentRoll; isNewest: boolean }) {
  const { name, text, at, made } = roll;
  const [toBoard] = useOnce(async () => {
    if (made) return keepMade(made, false);
    const title = (text.split(/[.:;,(]/, 1)[0] ?? '').trim().slice(0, 80) || name;
    const table = [...builtInTables().values()].find((one) => one.name === name);
    const type = table?.card ?? 'SCENE';
    const card = { type, name: title, text: text.slice(0, 5000) };
    if (await act('generator:toBoard', card)) say(`Added ${title} to the board.`);
  });
  const copyText = () =>
    copy({ text }).then(
      () => say('Copied'),
      () => say('Could not copy', true),
    );
  return (
    <article className={isNewest ? 'past-slip is-new on-paper' : 'past-slip'} data-row>
      <p>
        <span>{name}</span>
        <span>{ago(Date.now() - at)}</span>
      </p>
      <p>{text}</p>
      <div className="btn-row">
        <Button look="link" aria-label={`Copy: ${text.slice(0, 60)}`} onClick={copyText}>
          Copy
        </Button>
        <Button look="link" aria-label={`Add to board: ${text.slice(0, 60)}`} onClick={toBoard}>
          Add to board
        </Button>
      </div>
    </article>
  );
}

function ago(ms: number): string {
  const minutes = Math.floor(ms / 60_000);
  if (minutes < 1) return 'just now';
  return minutes < 60 ? `${minutes} min ago` : `${Math.floor(minutes / 60)} h ago`;
}
