import { Button, briefColour, CardPicture, CardTypeIcon, Icon, useTypeColour } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { shortened } from '@shared/basics/shortened';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import {
  ArrowRight,
  BookOpen,
  CalendarDays,
  ChartNoAxesGantt,
  CircleQuestionMark,
  Dices,
  EyeOff,
  ListChecks,
  Map as MapIcon,
  NotebookText,
  Plus,
  ScrollText,
  Search,
} from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import { campaignActions } from './campaignActions';
import type { Where } from './openFound';
import { IN_NOTES, type PaletteGroup } from './paletteGroups';
import type { PaletteItem } from './paletteItem';

const MOST_DETAIL = 60;

interface ResultListProps {
  id: string;
  groups: PaletteGroup[];
  /** More may be found in a moment. */
  isLoading: boolean;
  selected: PaletteItem | undefined;
  onSelect: (item: PaletteItem) => void;
  onChoose: (item: PaletteItem, where?: Where) => void;
}

export const rowId = (listId: string, { kind, id }: PaletteItem): string =>
  `${listId}-${kind}-${id}`;

/** What was found, in groups. The focus stays in the field above; its keys move the selection. */
export function ResultList(props: ResultListProps) {
  const { id, groups, isLoading, selected, onSelect, onChoose } = props;
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (selected === groups[0]?.items[0]) list.current!.scrollTop = 0;
    else list.current!.querySelector('.is-picked')?.scrollIntoView({ block: 'nearest' });
  }, [groups, selected]);

  return (
    <div ref={list} id={id} className="results" role="listbox" aria-label="Results" tabIndex={-1}>
      {groups.map(({ name, items }) => (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset can't stand in a listbox
        <div key={name} role="group" aria-label={name}>
          <h3 className="caps">{name}</h3>
          {items.map((item, at) => (
            <div
              // biome-ignore lint/suspicious/noArrayIndexKey: to change a row is quicker than to make one
              key={at}
              className={item === selected ? 'result is-picked' : 'result'}
              // Not when it enters: while one types, rows slide under a pointer that rests.
              onPointerMove={() => item !== selected && onSelect(item)}
            >
              <button
                type="button"
                id={rowId(id, item)}
                role="option"
                aria-selected={item === selected}
                tabIndex={-1}
                onClick={() => onChoose(item)}
              >
                <Sign item={item} />
                <b>{item.name}</b>
                <span className="muted">{aboutItem(item)}</span>
              </button>
              {item === selected && item.kind === 'rule' && item.entry.isElsewhere && (
                <Button onClick={() => onChoose(addRuleBook())}>Add rule book</Button>
              )}
              {item === selected && item.kind === 'card' && (
                <CardButtons card={item} onChoose={onChoose} />
              )}
            </div>
          ))}
        </div>
      ))}
      {groups.every(({ name }) => name === IN_NOTES) && (
        <p role="status">
          {isLoading
            ? 'Looking…'
            : 'Nothing called that. Try a card name, a screen, or “new NPC”, “+2h”.'}
        </p>
      )}
    </div>
  );
}

const SIGNS = {
  note: NotebookText,
  session: ListChecks,
  log: ScrollText,
  line: ListChecks,
  storyline: ChartNoAxesGantt,
  act: ChartNoAxesGantt,
  event: CalendarDays,
  map: MapIcon,
  table: Dices,
  rolled: Dices,
  secret: EyeOff,
  clue: Search,
  action: Plus,
  screen: ArrowRight,
  help: CircleQuestionMark,
  rule: BookOpen,
};

function Sign({ item }: { item: PaletteItem }) {
  const colourOf = useTypeColour();
  if (item.kind !== 'card') {
    const icon = (item.kind === 'action' && item.icon) || SIGNS[item.kind];
    return (
      <i>
        <Icon icon={icon} size={15} />
      </i>
    );
  }
  return (
    <i style={{ color: briefColour(item, colourOf) }}>
      {item.attributes ? (
        <CardPicture card={{ attributes: item.attributes }} width={56} />
      ) : (
        <CardTypeIcon type={cardType(item)} />
      )}
    </i>
  );
}

const KINDS = {
  note: 'Note',
  session: 'Prep',
  log: 'Played',
  line: 'Prepared',
  storyline: 'Storyline',
  act: 'Act',
  event: 'Event',
  map: 'Map',
  table: 'Roll table',
  rolled: 'Rolled',
  secret: 'Secret',
  clue: 'Clue',
  action: 'Action',
  screen: 'Screen',
  help: 'Help',
};

function aboutItem(item: PaletteItem): string {
  if (item.kind === 'screen' || item.kind === 'help') return KINDS[item.kind];
  if (item.kind === 'rule') return shortened(item.detail, MOST_DETAIL);
  const kind = item.kind === 'card' ? TYPE_LABELS[cardType(item)] : KINDS[item.kind];
  const { detail } = item;
  return detail ? `${kind} · ${shortened(detail, MOST_DETAIL)}` : kind;
}

const addRuleBook = () => campaignActions().find(({ id }) => id === 'rule-book')!;

type CardItem = Extract<PaletteItem, { kind: 'card' }>;

const cardType = ({ type, encounter }: CardItem) => (encounter ? 'ENCOUNTER' : type);

interface CardButtonsProps {
  card: CardItem;
  onChoose: ResultListProps['onChoose'];
}

function CardButtons({ card, onChoose }: CardButtonsProps) {
  const isPlace = card.type === 'LOCATION' || card.type === 'BUILDING';
  return (
    <>
      {!card.encounter && isBuilt('board') && (
        <Button onClick={() => onChoose(card, 'board')}>Board</Button>
      )}
      {isPlace && isBuilt('map') && <Button onClick={() => onChoose(card, 'map')}>Map</Button>}
    </>
  );
}
