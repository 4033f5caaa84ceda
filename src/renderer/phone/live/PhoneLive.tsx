import { TownUnder } from '@renderer/calendar/sky/TownUnder';
import { useSkyOver } from '@renderer/calendar/sky/useSkyOver';
import { skyState } from '@renderer/calendar/skyState';
import { OnTheFly } from '@renderer/combat/onTheFly/OnTheFly';
import {
  Button,
  CardPicture,
  pictureOf,
  ScreenFrame,
  ScreenHeader,
  TypeEmblem,
} from '@renderer/kit';
import { Around, WhoIsHere } from '@renderer/sessions/live/Around';
import { LoggedLines } from '@renderer/sessions/live/LoggedLines';
import { SaidPlace } from '@renderer/sessions/live/PlacePicker';
import { endSessionLog } from '@renderer/sessions/record/EndSessionDialog';
import { usePlayedMin } from '@renderer/sessions/record/SessionMeter';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { upperFirst } from '@shared/basics/upperFirst';
import { isDaytime, skyAt } from '@shared/calendar/sky';
import type { LiveView, PersonHere, WhereView } from '@shared/sessions/live';
import { hm } from '@shared/sessions/prepTimes';
import { Dock } from './Dock';
import { NoteDown } from './NoteDown';
import { NowSlip } from './NowSlip';

/** The evening on a phone: read above; below, pick the clock or a character and press the steps. */
export function PhoneLive() {
  const live = useAnswer('live:view');
  const where = useAnswer('live:where');
  return (
    <ScreenFrame>
      <Header live={live} />
      <main className="phone-body phone-live on-paper" aria-label="The live table">
        {where && <Place where={where} />}
        {live && <NowSlip live={live} />}
        {where && <Faces people={where.people} />}
        {live && where && (
          <div className="live phone-around">
            <WhoIsHere where={where} isLive={live.session !== null} />
            <Around live={live} where={where} />
            <section className="part">
              <h3>On the fly</h3>
              <OnTheFly />
            </section>
            {live.session && (
              <section className="part">
                <h3>Logged this session</h3>
                <LoggedLines lines={live.log} />
              </section>
            )}
          </div>
        )}
      </main>
      {live && (
        <div className="phone-hand on-paper">
          <Dock party={live.party} />
          <NoteDown live={live} />
        </div>
      )}
    </ScreenFrame>
  );
}

function Header({ live }: { live: LiveView | undefined }) {
  const prep = useAnswer('prep:view', {});
  const session = live?.session;
  const played = usePlayedMin();
  return (
    <ScreenHeader
      title={session ? `Session ${session.number}` : 'Live table'}
      beside={
        played !== null && `${hm(played)}${prep ? ` of ${hm(prep.pacingMinutes)}` : ''} played`
      }
    >
      <Button look="bar" onClick={() => void useWindow.getState().goTo('players')}>
        Players’ view
      </Button>
      {session && (
        <Button look="bar" onClick={() => void endSessionLog()}>
          End session
        </Button>
      )}
    </ScreenHeader>
  );
}

function Place({ where }: { where: WhereView }) {
  const { place, isOnRoad, isOnMap } = where;
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const calendar = useWindow((s) => s.calendar);
  const sky = useSkyOver(clockMin);
  const state = calendar && skyState(calendar, clockMin);
  const isFullMoon =
    !isDaytime(clockMin) && state?.moons.some(({ state: { name } }) => name === 'Full moon');
  return (
    <>
      <figure className="phone-sky">{sky && <TownUnder sky={sky} isOnRoad={isOnRoad} />}</figure>
      <header className="phone-at">
        <h2>
          {place ? (
            <button
              type="button"
              onClick={() => usePhoneSheet.getState().open(place.locationId, 'other', 'half')}
            >
              {isOnRoad ? 'On the road' : place.name}
            </button>
          ) : (
            isOnMap && 'Between places'
          )}
        </h2>
        <p>
          {[
            upperFirst(skyAt(clockMin).light),
            state?.weatherWord.toLowerCase(),
            isFullMoon && 'full moon',
          ]
            .filter(Boolean)
            .join(', ')}
        </p>
      </header>
      {!isOnMap && <SaidPlace where={where} />}
    </>
  );
}

/** Who is around, a touch away. */
function Faces({ people }: { people: PersonHere[] }) {
  if (people.length === 0) return null;
  return (
    <div className="phone-faces">
      {people.map(({ key, cardId, name, type, portrait }) => (
        <button
          key={key}
          type="button"
          onClick={() => usePhoneSheet.getState().open(cardId, 'other', 'half')}
        >
          {pictureOf(portrait) ? (
            <CardPicture card={portrait} width={96} />
          ) : (
            <TypeEmblem type={type} size={38} />
          )}
          {name}
        </button>
      ))}
    </div>
  );
}
