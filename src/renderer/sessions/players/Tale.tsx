import { TownScene } from '@renderer/calendar/sky/TownScene';
import { TypeEmblem } from '@renderer/kit';
import { useBoxSize } from '@renderer/kit/useBoxSize';
import type { PlayersView } from '@shared/sessions/players';
import type { ReactNode } from 'react';

/** The story as the party could tell it. */
export function Tale({ view }: { view: PlayersView }) {
  const { sky, place, headingTo, recap, dates, people, discoveries, connections } = view;
  const isOnRoad = headingTo?.isUnderWay === true;
  const { box, w, h } = useBoxSize();
  return (
    <div className="tale-scroll">
      <div ref={box} className="tale-sky">
        {h > 0 && <TownScene {...sky} aspect={w / h} isOnRoad={isOnRoad} />}
      </div>
      <Part title="Where you are">
        {place ? (
          <>
            <b className="here">{place.name}</b>
            {place.inside && <span className="inside">{place.inside}</span>}
            {place.notes && <p>{place.notes}</p>}
          </>
        ) : (
          <p>Somewhere on the road.</p>
        )}
        {(view.cameFrom || headingTo) && (
          <p>
            {view.cameFrom && `You came from ${view.cameFrom}. `}
            {headingTo?.isUnderWay && (
              <>
                You are heading to <b>{headingTo.name}</b>.
              </>
            )}
            {headingTo?.isUnderWay === false && `You want to go to ${headingTo.name}.`}
          </p>
        )}
      </Part>
      {recap && (
        <Part title={`Last time (session ${recap.number})`}>
          <span className="inside">{recap.when}</span>
          <p>{recap.text}</p>
        </Part>
      )}
      {dates.length > 0 && (
        <Part title="Dates you know">
          {dates.map(({ when, title, notes }) => (
            <p key={`${when} ${title}`}>
              <b>{when}:</b> {[title, notes].filter(Boolean).join('. ')}
            </p>
          ))}
        </Part>
      )}
      <Part title="People you have met">
        {people.length === 0 && <p>Nobody yet.</p>}
        <ul className="met">
          {people.map(({ id, type, name, facts }) => (
            <li key={id}>
              <TypeEmblem type={type} size={40} />
              <div>
                <b>{name}</b>
                {facts.map(({ label, value }) => (
                  <p key={label}>
                    <i>{label}:</i> {value}
                  </p>
                ))}
              </div>
            </li>
          ))}
        </ul>
      </Part>
      {discoveries.length > 0 && (
        <Part title="What you have discovered">
          {discoveries.map(({ id, title, text }) => (
            <p key={id}>
              {title && text ? (
                <>
                  <b>{title}</b> {text}
                </>
              ) : (
                title || text
              )}
            </p>
          ))}
        </Part>
      )}
      {connections.length > 0 && (
        <Part title="Links you know">
          {connections.map((text) => (
            <p key={text}>{text}</p>
          ))}
        </Part>
      )}
    </div>
  );
}

function Part({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section>
      <h2>{title}</h2>
      {children}
    </section>
  );
}
