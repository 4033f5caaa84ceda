import {
  Button,
  CardPicture,
  CardTypeIcon,
  cardColour,
  Empty,
  pictureOf,
  TypeEmblem,
  useTypeColour,
} from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import { cardInShort } from '@shared/cards/cardInShort';
import { type EntityView, textOf } from '@shared/cards/cards';
import type { SearchAnswer, SearchResult } from '@shared/cards/librarySearch';
import { TYPE_LABELS, typeLabelOf } from '@shared/cards/typeLooks';
import {
  ENTITY_TYPES,
  type EntityStatus,
  type EntityType,
  shownType,
} from '@shared/store/cardTypes';
import { type CSSProperties, memo, useEffect, useRef, useState } from 'react';
import { cardActions } from '../cardActions';
import type { AddedCopy } from './CardsAndRules';
import { areFiltersSet } from './filters';
import type { Found } from './useLibrarySearch';

interface OwnCardsProps extends Found<SearchAnswer> {
  added: AddedCopy[];
  onType: (type: EntityType) => void;
}

/** The campaign's cards: a pile for each type, or what a search has found. */
export function OwnCards({ answer, filters, added, onType }: OwnCardsProps) {
  const isSearching = filters.query !== '' || areFiltersSet(filters);
  const count = answer.results.length;
  const groups = ENTITY_TYPES.flatMap((type) => {
    const results = answer.results.filter(({ entity }) => entity.type === type);
    return results.length > 0 ? [{ type, results }] : [];
  });
  return (
    <>
      <header className="yours-head">
        <h2 className="section">In this campaign</h2>
        <span className="muted">{counted(count, 'card')}</span>
      </header>
      {count === 0 &&
        (isSearching ? (
          <p className="hint">Nothing in this campaign matches.</p>
        ) : (
          <Empty emblem="emblem-npc" title="No cards yet">
            Make one with New card or add a copy from the rules.
          </Empty>
        ))}
      {isSearching ? (
        groups.map((group) => <Group key={group.type} {...group} added={added} />)
      ) : (
        <ul className="piles">
          {groups.map(({ type, results }) => (
            <li key={type}>
              <Pile type={type} results={results} onOpen={() => onType(type)} />
            </li>
          ))}
        </ul>
      )}
    </>
  );
}

interface GroupProps {
  type: EntityType;
  results: readonly SearchResult[];
}

function Pile({ type, results, onOpen }: GroupProps & { onOpen: () => void }) {
  const colourOf = useTypeColour();
  const names = results.slice(0, 3).map(({ entity }) => entity.name);
  return (
    <button
      type="button"
      className="pile-card"
      style={{ '--tc': colourOf(type) } as CSSProperties}
      title={`Show the ${TYPE_LABELS[type]} cards`}
      data-deep={results.length > 2 || undefined}
      onClick={onOpen}
    >
      <b>{results.length}</b>
      <strong>{typeLabelOf(type, results.length)}</strong>
      <TypeEmblem type={type} size={40} />
      <span>
        {names.join(', ')}
        {results.length > names.length && '…'}
      </span>
    </button>
  );
}

function Group({ type, results, added }: GroupProps & { added: AddedCopy[] }) {
  const colourOf = useTypeColour();
  const [isOpen, setOpen] = useState(true);
  return (
    <section className="pile">
      <button
        type="button"
        className="pile-head"
        style={{ '--tc': colourOf(type) } as CSSProperties}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {TYPE_LABELS[type]} <i>{results.length}</i>
      </button>
      {isOpen &&
        blocksOf(results).map((block, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a block is a place in the list
          <Block key={at} results={block} added={added} isFirst={at === 0} />
        ))}
    </section>
  );
}

const BLOCK_SIZE = 12;

const blocksOf = (results: readonly SearchResult[]): SearchResult[][] =>
  Array.from({ length: Math.ceil(results.length / BLOCK_SIZE) }, (_, at) =>
    results.slice(at * BLOCK_SIZE, (at + 1) * BLOCK_SIZE),
  );

interface BlockProps {
  results: readonly SearchResult[];
  added: AddedCopy[];
  isFirst: boolean;
}

/** One letter can find two thousand cards: those far below are drawn when they come near the view. */
function Block({ results, added, isFirst }: BlockProps) {
  const list = useRef<HTMLUListElement>(null);
  const [isNear, setNear] = useState(isFirst);
  useEffect(() => {
    if (isNear) return;
    const options: IntersectionObserverInit & { scrollMargin: string } = { scrollMargin: '600px' };
    const observer = new IntersectionObserver(
      (entries) => setNear(entries.some(({ isIntersecting }) => isIntersecting)),
      options,
    );
    observer.observe(list.current!);
    return () => observer.disconnect();
  }, [isNear]);
  return (
    <ul ref={list} className="laid" style={{ '--count': results.length } as CSSProperties}>
      {isNear &&
        results.map(({ entity, line }) => (
          <Card
            key={entity.id}
            card={entity}
            line={line}
            isNew={added.some(({ cardId }) => cardId === entity.id)}
          />
        ))}
    </ul>
  );
}

const STATES: Partial<Record<EntityStatus, string>> = {
  resolved: 'Resolved',
  stashed: 'Saved for later',
};

interface CardProps {
  card: EntityView;
  line: string;
  isNew: boolean;
}

const Card = memo(function Card({ card, line, isNew }: CardProps) {
  const colourOf = useTypeColour();
  const { name, status, attributes } = card;
  const { openSheet, showOnBoard, revive } = cardActions(card);
  const toBoard = status === 'stashed' ? { ...revive, label: 'Put on board' } : showOnBoard;
  const state = STATES[status];
  const where = [textOf(attributes, 'location'), state].filter(Boolean).join(' · ');
  const type = shownType(card);
  return (
    <li
      className={isNew ? 'card on-table-card is-new' : 'card on-table-card'}
      style={{ '--tc': cardColour(card, colourOf) } as CSSProperties}
    >
      <span className="card-flag">
        <CardTypeIcon type={type} />
        {TYPE_LABELS[type].toUpperCase()}
      </span>
      <div className="card-body">
        {pictureOf(card) ? (
          <CardPicture card={card} width={256} className="card-pic" />
        ) : (
          <span className="card-pic is-emblem">
            <TypeEmblem type={type} size={52} />
          </span>
        )}
        <button
          type="button"
          className="card-name"
          title={[openSheet.label, line].filter(Boolean).join('\n')}
          onClick={openSheet.onClick}
        >
          {name}
        </button>
        <p className="card-sub">{cardInShort(card)}</p>
        {where && <p className="card-meta">{where}</p>}
      </div>
      <Button look="bar" className="to-board" onClick={toBoard.onClick}>
        {toBoard.label}
      </Button>
      {isNew && <span className="fresh">✓ added just now</span>}
    </li>
  );
});
