import { OnTheFly } from '@renderer/combat/onTheFly/OnTheFly';
import { Button, glide, Icon, IconButton, optionsOf, Tabs, useMenu, useOnce } from '@renderer/kit';
import { useSpoken } from '@renderer/kit/speak';
import { momentText } from '@renderer/places/travel/momentText';
import { setOutFor } from '@renderer/places/travel/setOut';
import { isBuilt } from '@renderer/store/screens';
import { takeAway } from '@renderer/store/takeAway';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, formatClock, timeText } from '@shared/calendar/clock';
import type { Goal, LiveView, WhereView } from '@shared/sessions/live';
import { Ellipsis, Eye } from 'lucide-react';
import { useRef, useState } from 'react';
import { askSessionNumber } from '../askSessionNumber';
import { AlsoTaken } from '../review/AlsoTaken';
import { Around, SayHowItEnded, WhoIsHere } from './Around';
import { AskAi } from './AskAi';
import { PlacePicker, SaidPlace } from './PlacePicker';
import { Route } from './Route';
import { SceneText } from './SceneText';
import { Tonight } from './Tonight';

const PARTS = {
  tonight: 'Tonight',
  here: 'Who is here',
  scene: 'Set the scene',
  fly: 'On the fly',
  sessions: 'Sessions',
} as const;
type Part = keyof typeof PARTS;
const CHOICES = optionsOf(PARTS);

/** Where the party is in the world and in the evening. Its tabs lead down the one page. */
export function Story({ live }: { live: LiveView }) {
  const where = useAnswer('live:where');
  const page = useRef<HTMLDivElement>(null);
  const [part, setPart] = useState<Part>('tonight');
  /** While the page glides to a pressed tab, that one is lit. */
  const isGliding = useRef(false);
  const parts = () => [...page.current!.querySelectorAll<HTMLElement>('[data-part]')];
  const show = (part: string) => {
    const { scrollTop, scrollHeight, clientHeight } = page.current!;
    const wanted = parts().find(({ dataset }) => dataset.part === part)?.offsetTop ?? 0;
    const top = part === 'tonight' ? 0 : Math.min(wanted, scrollHeight - clientHeight);
    isGliding.current = Math.abs(top - scrollTop) > 1;
    page.current!.scrollTo({ top, behavior: glide() });
  };
  const press = (part: Part) => {
    setPart(part);
    show(part);
  };
  const followScroll = () => {
    if (isGliding.current) return;
    const { scrollTop, clientHeight, scrollHeight } = page.current!;
    const isAtEnd = scrollTop > 0 && scrollTop + clientHeight >= scrollHeight - 2;
    const reached = parts().filter(({ offsetTop }) => isAtEnd || offsetTop <= scrollTop + 40);
    setPart((reached.at(-1)?.dataset.part as Part | undefined) ?? 'tonight');
  };
  const choices = CHOICES.filter(({ value }) => value !== 'sessions' || live.sessions.length > 0);
  return (
    <section className="live-sheet on-paper live-story scroll-fade" aria-label="The story">
      <Tabs label="Parts of the page" value={part} choices={choices} onChange={press} />
      <div
        ref={page}
        className="story-scroll"
        onScroll={followScroll}
        onScrollEnd={() => {
          isGliding.current = false;
        }}
      >
        {where?.route && (
          <Route route={where.route} headingId={where.headingTo?.locationId ?? null} />
        )}
        {where && <Place where={where} />}
        <Advice live={live} onMore={() => show('tips')} />
        <Tonight live={live} place={where?.place ?? null} />
        {where && <WhoIsHere where={where} isLive={live.session !== null} />}
        {where && <Around live={live} where={where} />}
        <SceneText session={live.session} />
        {where && <AskAi place={where.place?.name ?? null} isLive={live.session !== null} />}
        <section className="part" data-part="fly">
          <h3>
            On the fly
            <Button
              look="link"
              title="Random names, places, treasure and your own tables"
              onClick={() => void useWindow.getState().goTo('generators')}
            >
              Roll tables
            </Button>
          </h3>
          <OnTheFly />
        </section>
        <Sessions {...live} />
      </div>
    </section>
  );
}

function Place({ where }: { where: WhereView }) {
  const { place, isOnRoad, isOnMap, hasMap, cameFrom, headingTo, route } = where;
  const isPlaced = !!(place || cameFrom || route);
  const land = isOnRoad ? place?.name : place?.inside;
  const here = isOnRoad ? '' : (place?.name ?? '');
  useSpoken(here && `The party has arrived: ${here}`);
  return (
    <header className="whereabouts">
      {isPlaced && (
        <h2>{isOnRoad ? 'On the road' : place ? <PlaceName {...place} /> : 'Between places'}</h2>
      )}
      <p>
        {land && `in ${land}`}
        {land && cameFrom && <br />}
        {cameFrom && <CameFrom {...cameFrom} />}
        {!isPlaced && hasMap && (
          <Button look="link" onClick={() => void useWindow.getState().goTo('map')}>
            Place the party on the map
          </Button>
        )}
      </p>
      {!isOnMap && <SaidPlace where={where} />}
      {headingTo?.arriveMin != null ? (
        <UnderWay goal={headingTo} arriveMin={headingTo.arriveMin} />
      ) : (
        <Plan where={where} />
      )}
    </header>
  );
}

const PlaceName = ({ locationId, name }: NonNullable<WhereView['place']>) => (
  <button
    type="button"
    title={`Open ${name}: who and what is here, prices and rumours`}
    onClick={() => void useWindow.getState().openSheet(locationId)}
  >
    {name}
  </button>
);

function UnderWay({ goal: { name, travel }, arriveMin }: { goal: Goal; arriveMin: number }) {
  const [arrive, isArriving] = useOnce(() => act('clock:set', { minutes: arriveMin }));
  return (
    <div className="heading">
      <span>
        Heading to <b>{name}</b>
      </span>
      <span className="travel">{travel}</span>
      <Button
        title="Moves the clock on to arrival"
        disabled={isArriving}
        onClick={() => void arrive()}
      >
        Arrive now
      </Button>
    </div>
  );
}

/** Where they want to go; nobody moves before they set out. */
function Plan({ where: { place, headingTo, places, route } }: { where: WhereView }) {
  const options = places.filter(({ id, type }) => type === 'LOCATION' && id !== place?.locationId);
  const goalId = headingTo?.locationId;
  const head = (locationId: string | null) => act('live:setHeading', { locationId });
  if (options.length === 0) return null;
  return (
    <div className="heading">
      <label htmlFor="live-heading">Heading to</label>
      <PlacePicker id="live-heading" value={goalId ?? null} places={options} onPick={head} />
      {headingTo?.travel && <span className="travel">{headingTo.travel}</span>}
      {goalId && route && (
        <Button
          title="Opens the map with the way there; the clock and the party stay until you confirm it"
          onClick={() => void setOutFor(goalId, route.map.id)}
        >
          Set out…
        </Button>
      )}
    </div>
  );
}

/** "from Fernholt, 17:00", with the date when they left on another day. */
function CameFrom({ name, leftMin }: NonNullable<WhereView['cameFrom']>) {
  const def = useWindow((s) => s.calendar?.def);
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  if (leftMin === null) return `from ${name}`;
  const isToday = dayOfMinutes(leftMin) === dayOfMinutes(clockMin);
  return (
    <>
      from {name}, <time>{isToday ? timeText(leftMin) : momentText(def, leftMin, clockMin)}</time>
    </>
  );
}

/** The most urgent thing to see to; the others stand further down. */
function Advice({ live: { advisor }, onMore }: { live: LiveView; onMore: () => void }) {
  const urgent = advisor.find(({ level }) => level === 'warn');
  if (!urgent) return null;
  return (
    <p className="advice">
      <Icon icon={Eye} size={18} />
      <span>{urgent.text}</span>
      {urgent.actId && <SayHowItEnded actId={urgent.actId} />}
      <Button look="link" onClick={onMore}>
        All tips
      </Button>
    </p>
  );
}

function Sessions({ sessions, takenBack }: Pick<LiveView, 'sessions' | 'takenBack'>) {
  if (sessions.length === 0 && !takenBack) return null;
  return (
    <section className="part live-past" data-part="sessions">
      <h3>Sessions</h3>
      {takenBack && (
        <div className="live-taken-back">
          <p>
            {takenBack.label}.{' '}
            <Button
              look="link"
              onClick={() => void takeAway('history:bringBack', { stepId: takenBack.stepId })}
            >
              Bring it all back
            </Button>
          </p>
          <AlsoTaken changes={takenBack.changes} />
        </div>
      )}
      <ul>
        {sessions.map((session) => (
          <PastSession key={session.id} session={session} />
        ))}
      </ul>
    </section>
  );
}

function PastSession({ session }: { session: LiveView['sessions'][number] }) {
  const { id, number, startMin, endMin, ended } = session;
  const more = useMenu(`Session ${number}`, () => [
    {
      label: 'Change its number…',
      onClick: () =>
        askSessionNumber({
          title: `Change the number of session ${number}`,
          label: 'Session',
          number,
          onDone: (next) => act('session:update', { id, patch: { number: next } }),
        }),
    },
    {
      label: 'Remove log',
      hint: ended ? 'Moves to History' : 'End the session first',
      danger: true,
      disabled: !ended,
      onClick: () => void act('session:setStatus', { id, status: 'defunct' }),
    },
  ]);
  return (
    <li>
      <b>Session {number}</b>
      <span>
        {formatClock(startMin)} to {endMin === null ? 'now' : formatClock(endMin)}
        {!ended && ' · running'}
      </span>
      {isBuilt('review') && (
        <Button look="link" onClick={() => void useWindow.getState().openReview(id)}>
          Review
        </Button>
      )}
      <IconButton
        icon={Ellipsis}
        label={`More on session ${number}`}
        title="Change its number, remove it"
        {...more.button}
      />
      {more.menu}
    </li>
  );
}
