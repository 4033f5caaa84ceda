import { Button, speak } from '@renderer/kit';
import { isRecording } from '@renderer/store/isRecording';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { findTable } from '@shared/combat/rollTables/findTable';
import { adaptTable, resultText, rollTable } from '@shared/combat/rollTables/roll';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { encounterTableFor, type RegionView } from '@shared/places/places';
import { useMemo } from 'react';
import { checksShown, type RoadCheck, setCheck, useRoadChecks } from './roadChecks';

interface TravelChecksProps {
  /** Where the trip ends; none in the open country. */
  region: RegionView | undefined;
}

/** What happens on the way, rolled for every four hours of it. */
export function TravelChecks({ region }: TravelChecksProps) {
  const { checks, pointedAt } = useRoadChecks();
  const { own, encounters } = useTables(region);
  const road = findTable('travel-check')!;
  const quiet = road.quiet ?? 0;
  const roll = (index: number) => {
    const rolled = rollTable(adaptTable(road, { region: encounters.id }, own), own);
    const text = resultText(rolled);
    setCheck(index, { text, isQuiet: rolled.idx < quiet, isLogged: false });
    speak(text);
  };
  return (
    <section className="trip-checks">
      <h3 className="section">
        On the road: {counted(checks.length, 'check')}
        <span className="hint"> (one per 4 hours)</span>
      </h3>
      <ol>
        {checks.slice(0, checksShown(checks)).map((check, index) => (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: checks are told apart by their number
            key={index}
            data-pointed={pointedAt === index || undefined}
            onPointerEnter={() => useRoadChecks.setState({ pointedAt: index })}
            onPointerLeave={() => useRoadChecks.setState({ pointedAt: null })}
          >
            <i className={check ? undefined : 'is-open'}>{index + 1}</i>
            {check ? (
              <Rolled check={check} index={index} onAgain={() => roll(index)} />
            ) : (
              <Button icon="rail-roll" onClick={() => roll(index)}>
                Roll check {index + 1}
              </Button>
            )}
          </li>
        ))}
      </ol>
      <p className="hint">
        Roll a d20 for each: 1–{quiet} nothing, 15 weather, 16–17 an event, 18 signs of danger,
        19–20 an encounter from {encounters.name}
        {region && ` (${region.name})`}.{' '}
        <Button look="link" onClick={() => void useWindow.getState().goTo('generators')}>
          Open Roll tables
        </Button>
      </p>
    </section>
  );
}

interface RolledProps {
  check: RoadCheck;
  index: number;
  onAgain: () => void;
}

function Rolled({ check, index, onAgain }: RolledProps) {
  const { isQuiet } = check;
  const isNoted = useWindow(isRecording);
  const log = async () => {
    // At once: a second press would log it twice.
    setCheck(index, { ...check, isLogged: true });
    const text = `On the road: ${check.text}`.slice(0, MOST_TEXT);
    if (await act('log:add', { kind: 'note', text })) say('Logged in the session');
    else setCheck(index, check);
  };
  return (
    <div>
      <p className={isQuiet ? 'muted' : undefined}>{check.text}</p>
      {!isQuiet && isNoted && !check.isLogged && (
        <Button look="link" onClick={() => void log()}>
          Log it
        </Button>
      )}
      <Button look="link" onClick={onAgain}>
        Roll again
      </Button>
    </div>
  );
}

/** What a line of the session log can hold. */
const MOST_TEXT = 5000;
const NO_TABLES: readonly RollTable[] = [];

/** The game master's own tables, and the one for encounters in a region. */
function useTables(region: RegionView | undefined) {
  const { answer: places } = useAnswerOrFailure('tables:places');
  const { answer: all } = useAnswerOrFailure('tables:view');
  const own = useMemo(() => all?.filter(({ status }) => status === 'active') ?? NO_TABLES, [all]);
  const chosen = places?.find(({ locationId }) => locationId === region?.locationId);
  const usual = encounterTableFor(region ?? { kind: null, biome: null });
  const encounters = (chosen && findTable(chosen.table, own)) ?? findTable(usual, own)!;
  return { own, encounters };
}
