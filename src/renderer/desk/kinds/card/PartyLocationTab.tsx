import { Button, LinkedText } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { RATING_LABELS } from '@shared/combat/budgets';
import { aroundGoal, type WhereView } from '@shared/sessions/live';
import type { CardBrief } from '@shared/sessions/wordLinks';
import type { ReactNode } from 'react';

interface PartyLocationTabProps {
  /** Opens a card in a tab beside this one. */
  show: (cardId: string) => void;
}

/** Where the party is, who and what is there, and what could come out. */
export function PartyLocationTab({ show }: PartyLocationTabProps) {
  const where = useAnswer('live:where');
  const cards = useWindow((s) => s.wordLinks?.cards) ?? [];
  if (!where) return <p className="where muted">Loading…</p>;
  const { place, people, things, encounters, nearby, secrets } = where;
  const link = ({ id, name }: Pick<CardBrief, 'id' | 'name'>) => (
    <Button look="link" title="Open in a tab here" onClick={() => show(id)}>
      {name}
    </Button>
  );
  if (!place && where.route) {
    return (
      <div className="where">
        <h3>{where.isOnRoad ? 'On the road' : 'Between places'}</h3>
        <Way where={where} cards={cards} link={link} />
      </div>
    );
  }
  if (!place) {
    return (
      <p className="where muted">
        The party is not at a place yet. Put the party token on a place on the Map, or choose the
        place on the live table, and this tab shows who and what is there.
      </p>
    );
  }
  return (
    <div className="where">
      <h3>
        {where.isOnRoad && 'On the road, in '}
        {link({ id: place.locationId, name: place.name })}
      </h3>
      <Way where={where} cards={cards} link={link} />
      {place.notes && (
        <p className="read">
          <LinkedText text={place.notes} />
        </p>
      )}
      <InspectorGroup title="Who is here" empty="No one the cards put here.">
        {people.map((person) => (
          <li key={person.key}>
            {link({ id: person.cardId, name: person.name })} · {TYPE_LABELS[person.type]}
            {!person.met && (
              <>
                {' · '}
                <span className="muted">not met yet</span>
              </>
            )}
            {person.stat && ` · ${keepTogether(person.stat)}`}
          </li>
        ))}
      </InspectorGroup>
      <InspectorGroup title="What is here" empty="No other cards here.">
        {[
          ...things.map((card) => (
            <li key={card.id}>
              {link(card)} · {TYPE_LABELS[card.type]}
            </li>
          )),
          ...encounters.map(({ id, name, rating }) => (
            <li key={id}>
              {name} · encounter · {RATING_LABELS[rating]}
            </li>
          )),
        ]}
      </InspectorGroup>
      {nearby.length > 0 && (
        <InspectorGroup title={`Nearby in ${place.inside}`}>
          {nearby.map((card) => (
            <li key={card.id}>{link(card)}</li>
          ))}
        </InspectorGroup>
      )}
      {secrets.length > 0 && (
        <InspectorGroup title="Could come out here (DM only)">
          {secrets.map(({ id, text }) => (
            <li key={id} className="secret">
              {text}
            </li>
          ))}
        </InspectorGroup>
      )}
    </div>
  );
}

/** A line may break between figures, not between "AC" and its 10. */
const keepTogether = (figures: string): string => figures.replaceAll(/(?<!·) /g, '\u00a0');

interface WayProps {
  where: WhereView;
  cards: readonly CardBrief[];
  link: (card: Pick<CardBrief, 'id' | 'name'>) => ReactNode;
}

/** What the place lies in, where the party came from and where it goes. */
function Way({ where: { place, cameFrom, headingTo }, cards, link }: WayProps) {
  const inside = place?.inside;
  const around = cards.find(({ name }) => name === inside);
  if (!inside && !cameFrom && !headingTo) return null;
  const [before, after] = headingTo ? aroundGoal(headingTo) : [];
  return (
    <p className="muted">
      {inside && <>In {around ? link(around) : inside}. </>}
      {cameFrom && `Came from ${cameFrom.name}. `}
      {before}
      {headingTo?.locationId
        ? link({ id: headingTo.locationId, name: headingTo.name })
        : headingTo?.name}
      {after}
    </p>
  );
}

interface InspectorGroupProps {
  title: string;
  /** Stands there when there is nothing to list. */
  empty?: string;
  children: ReactNode[];
}

function InspectorGroup({ title, empty, children }: InspectorGroupProps) {
  return (
    <section>
      <h4 className="section">{title}</h4>
      {children.length > 0 ? <ul>{children}</ul> : <p className="muted">{empty}</p>}
    </section>
  );
}
