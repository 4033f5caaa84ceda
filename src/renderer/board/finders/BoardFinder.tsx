import { Badge, Button, LongList, useTypeColour } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { byName } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { comparable } from '@shared/basics/nameRank';
import type { BoardView } from '@shared/board/boards';
import { cardMatchesSearch } from '@shared/cards/cardMatch';
import type { EntityView } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';
import { type KeyboardEvent, useDeferredValue, useMemo, useState } from 'react';
import { openPanel } from '../screen/openPanel';

/** Finds cards on this board. What is typed here also greys out all other cards. */
export function BoardFinder() {
  const search = useWindow((s) => s.search);
  const [type, setType] = useState<EntityType | ''>('');
  const [isListed, setListed] = useState(true);
  const query = useDeferredValue(comparable(search.trim()));
  const view = useWindow((s) => s.view!);
  const found = useMemo(() => findCards(view, query, type), [view, query, type]);
  const colourOf = useTypeColour();

  const { setSearch } = useWindow.getState();
  const onKeyDown = ({ key }: KeyboardEvent) => {
    if (key !== 'Enter') return;
    // The list may still be a letter behind.
    const [first] = findCards(view, comparable(search.trim()), type);
    if (first) show(first);
  };
  return (
    <search className="board-finder">
      <div className="finder">
        <input
          className="input"
          type="search"
          aria-label="Find on this board"
          placeholder="Find on this board…"
          value={search}
          onChange={(event) => {
            setSearch(event.target.value);
            if (!event.target.value) openPanel(); // the next name may follow
            setListed(true);
          }}
          onKeyDown={onKeyDown}
        />
        <select
          className="select"
          aria-label="Card type"
          value={type}
          onChange={(event) => {
            setType(event.target.value as EntityType | '');
            setListed(true);
          }}
        >
          <option value="">All types</option>
          {ENTITY_TYPES.map((type) => (
            <option key={type} value={type}>
              {TYPE_LABELS[type]}
            </option>
          ))}
        </select>
      </div>
      {(query || type) && (
        <div className="found">
          <p className="found-line">
            <span role="status">{foundWords(found, query)}</span>
            {found.length > 0 && (
              <Button look="link" onClick={() => setListed(!isListed)}>
                {isListed ? 'Hide the list' : 'Show the list'}
              </Button>
            )}
          </p>
          {isListed && found.length > 0 && (
            // Another search begins at the top of the list.
            <div key={`${type} ${query}`} className="found-list">
              <LongList label="Cards found" items={found} rowPx={28}>
                {(card) => (
                  <li key={card.id}>
                    <button
                      type="button"
                      className="found-card"
                      onClick={() => {
                        setListed(false);
                        show(card);
                      }}
                    >
                      <Badge colour={colourOf(card.type)}>{TYPE_LABELS[card.type]}</Badge>
                      {card.name}
                    </button>
                  </li>
                )}
              </LongList>
            </div>
          )}
        </div>
      )}
    </search>
  );
}

/** Each card once, also when it is shown twice. Places that only a map names have no item of their own. */
function findCards({ items, entities }: BoardView, query: string, type: EntityType | '') {
  if (!query && !type) return [];
  const ids = new Set(items.flatMap(({ entityId }) => entityId ?? []));
  /** Who is called so stands before those whose texts only speak of it. */
  const rank = ({ name }: EntityView) => Number(!comparable(name).includes(query));
  return [...ids]
    .flatMap((id) => findById(entities, id) ?? [])
    .filter((card) => card.status !== 'defunct' && (!type || card.type === type))
    .filter((card) => !query || cardMatchesSearch(card, query))
    .sort((a, b) => rank(a) - rank(b) || byName(a, b));
}

function foundWords(found: EntityView[], query: string): string {
  if (found.length === 0) return 'No card on this board matches.';
  return query ? `${found.length} found` : '';
}

function show({ id }: EntityView): void {
  useWindow.setState({ focusEntityId: id, selection: { kind: 'entity', id }, panel: 'inspector' });
}
