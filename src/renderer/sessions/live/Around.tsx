import { askHowItEnded } from '@renderer/board/story/askHowItEnded';
import {
  askName,
  Button,
  CardPicture,
  LinkedText,
  pictureOf,
  TypeEmblem,
  useOnce,
} from '@renderer/kit';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { RATING_LABELS } from '@shared/combat/budgets';
import type { AdvisorNote, LiveView, PersonHere, WhereView } from '@shared/sessions/live';
import { useRef } from 'react';
import { personNamed, SOMEONE_NEW } from '../knownPerson';
import { logMeeting } from './QuickLog';
import { StartFight } from './StartFight';

interface WhoIsHereProps {
  where: WhereView;
  /** A log is open, so that a meeting can be logged. */
  isLive: boolean;
}

export function WhoIsHere({ where: { place, people }, isLive }: WhoIsHereProps) {
  const inOrder = useKeptOrder(people, place?.locationId);
  return (
    <section className="here" data-part="here">
      <h3>
        Who is here
        <Button
          look="link"
          title={isLive ? 'Creates a new NPC card and logs the meeting' : 'Start a session first'}
          disabled={!isLive}
          onClick={() => askWhoIsNew(place?.name)}
        >
          They met someone new
        </Button>
      </h3>
      {place && people.length === 0 && (
        <p className="muted">No NPCs here, according to your cards.</p>
      )}
      <ul>
        {inOrder.map((person) => (
          <Person key={person.key} person={person} isLive={isLive} />
        ))}
      </ul>
    </section>
  );
}

/** As they stood when the party came: who is met doesn't move away from under the pointer. */
function useKeptOrder(people: readonly PersonHere[], placeId?: string): PersonHere[] {
  const shown = useRef<{ placeId?: string; ids: string[] }>({ ids: [] });
  if (shown.current.placeId !== placeId) shown.current = { placeId, ids: [] };
  const { ids } = shown.current;
  ids.push(...people.map(({ key }) => key).filter((key) => !ids.includes(key)));
  return people.toSorted((a, b) => ids.indexOf(a.key) - ids.indexOf(b.key));
}

/** Enter alone is enough at the table: a name can come later. */
function askWhoIsNew(location: string | undefined): void {
  askName({
    title: 'They met someone new',
    label: 'Name',
    value: SOMEONE_NEW,
    ok: 'Log the meeting',
    onDone: (name) => meetSomeoneNew(name, location),
  });
}

async function meetSomeoneNew(name: string, location: string | undefined) {
  const { info } = useWindow.getState();
  if (!info) return undefined;
  const known = personNamed(name);
  if (known) {
    const logged = await logMeeting(known.id);
    if (logged) say(`${known.name} has a card already: the meeting is logged with them.`);
    return logged;
  }
  const attributes = location ? { location } : undefined;
  const card = { boardId: info.globalBoardId, type: 'NPC', name, attributes } as const;
  const made = await act('entity:create', card);
  if (made) await logMeeting(made.id);
  return made;
}

function Person({ person, isLive }: { person: PersonHere; isLive: boolean }) {
  const { id, cardId, written, name, type, met, keyNpc, notes, stat, portrait } = person;
  const [meet, isBusy] = useOnce(async () => {
    const metId = written ? await act('building:patronCard', { ...written, type: 'NPC' }) : id;
    if (metId) await logMeeting(metId);
  });
  return (
    <li>
      {pictureOf(portrait) ? (
        <CardPicture card={portrait} width={96} className="here-face" />
      ) : (
        <TypeEmblem type={type} size={44} />
      )}
      <p>
        <button
          type="button"
          className="pc-n"
          onClick={() => void useWindow.getState().openSheet(cardId)}
        >
          {name}
        </button>
        {keyNpc && <mark title="On tonight’s prep sheet">Key</mark>}
      </p>
      <span>
        {met ? 'Met' : 'Not met'}
        {isLive && !met && (
          <>
            {' · '}
            <Button look="link" disabled={isBusy} onClick={() => void meet()}>
              They meet
            </Button>
          </>
        )}
      </span>
      {(notes || stat) && (
        <details>
          <summary>Notes and stats</summary>
          {stat && <p>{stat}</p>}
          {notes && (
            <p>
              <LinkedText text={notes} />
            </p>
          )}
        </details>
      )}
    </li>
  );
}

export function SayHowItEnded({ actId }: { actId: string }) {
  return (
    <Button look="link" onClick={() => void askHowItEnded(actId)}>
      Say how it ended…
    </Button>
  );
}

function StartStoryline({ storylineId }: { storylineId: string }) {
  const start = () =>
    act('storyline:update', {
      storylineId,
      patch: { status: 'player_active' },
    });
  return (
    <Button look="link" title="The players are in it" onClick={() => void start()}>
      Start it
    </Button>
  );
}

/** What the game master could make use of, here and now. */
export function Around({ live, where }: { live: LiveView; where: WhereView }) {
  const { place, secrets, encounters } = where;
  const tips: Omit<AdvisorNote, 'level'>[] = [
    ...live.advisor,
    ...where.tips.map((text) => ({ text })),
  ];
  return (
    <div className="two" data-part="tips">
      <section>
        <h3>Tips</h3>
        <ul className="tips">
          {tips.length === 0 && <li className="muted">Nothing to point out.</li>}
          {tips.map(({ text, actId, storylineId }) => (
            <li key={text}>
              <span>
                <LinkedText text={text} /> {actId && <SayHowItEnded actId={actId} />}
                {storylineId && <StartStoryline storylineId={storylineId} />}
              </span>
            </li>
          ))}
        </ul>
      </section>
      {place && (
        <section>
          <h3>
            Secrets here <mark>DM only</mark>
          </h3>
          <ul className="tips">
            {secrets.length === 0 && (
              <li className="muted">No secrets linked to this location or the NPCs here.</li>
            )}
            {secrets.map(({ id, source, text }) => (
              <li key={id} title={source === 'card' ? 'clue card' : 'secret link'}>
                <span>
                  <LinkedText text={text} />
                </span>
              </li>
            ))}
          </ul>
          {encounters.length > 0 && <h3>Encounters here</h3>}
          {encounters.map(({ id, name, rating, runs, round }) => (
            <p key={id} className="planned">
              <Button look="link" onClick={() => void useWindow.getState().openEncounter(id)}>
                {name}
              </Button>
              <span className="muted">
                {RATING_LABELS[rating]}
                {runs > 0 && ` · run ${runs}×`}
              </span>
              {live.session && <StartFight encounterId={id} round={round} />}
            </p>
          ))}
          {place.notes && (
            <>
              <h3>Notes on {place.name}</h3>
              <p className="place-notes">
                <LinkedText text={place.notes} />
              </p>
            </>
          )}
        </section>
      )}
    </div>
  );
}
