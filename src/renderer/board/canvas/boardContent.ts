import type { ColourOf } from '@renderer/kit';
import { cardColour } from '@renderer/kit';
import type { BoardView, ItemView } from '@shared/board/boards';
import type { EntityView } from '@shared/board/cards';
import { romanNumeral } from '@shared/board/storylineLooks';
import { TYPE_LABELS } from '@shared/board/typeLooks';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { BoardPrefs } from '../preferences/useBoardPrefs';
import type { BoardNode, CardMark, CardNode, NoteNode } from './boardNodes';
import { cardForm, cardSize } from './cardSize';
import type { BoardString } from './strings';

/** Everything that decides what the canvas shows. */
export interface BoardInputs {
  view: BoardView;
  prefs: BoardPrefs;
  colourOf: ColourOf;
}

const NOTE_SIZE = { width: 160, height: 64 };

export function boardNodes(inputs: BoardInputs): BoardNode[] {
  const { view } = inputs;
  return view.items.flatMap((item): BoardNode[] => {
    if (item.hidden && !inputs.prefs.showHidden) return [];
    if (item.kind === 'note') return [noteNode(item)];
    const card = item.entityId && view.entities[item.entityId];
    if (!card || !isShown(card, inputs.prefs)) return [];
    return [cardNode(item, card, inputs)];
  });
}

function isShown({ hidden, type }: EntityView, prefs: BoardPrefs): boolean {
  return (prefs.showHidden || !hidden) && !prefs.hiddenTypes.includes(type);
}

function cardNode(item: ItemView, entity: EntityView, inputs: BoardInputs): CardNode {
  const size = cardSize(item, entity);
  return {
    id: item.id,
    type: 'card',
    position: { x: item.x, y: item.y },
    ...size,
    measured: size,
    ariaLabel: cardLabel(entity),
    data: {
      entity,
      form: cardForm(item),
      colour: cardColour(entity, inputs.colourOf),
      dimmed: false,
      match: false,
      tints: inputs.prefs.tint ? storylineColours(entity, inputs.view) : [],
      marks: inputs.prefs.actMarks ? actMarks(entity, inputs.view) : [],
      nest: null,
    },
  };
}

/** How a screen reader names a card. */
export function cardLabel(card: EntityView): string {
  const type = TYPE_LABELS[isEncounterCard(card) ? 'ENCOUNTER' : card.type];
  return `${type}: ${card.name}${card.hidden ? ' (hidden)' : ''}`;
}

function storylineColours({ storylineIds }: EntityView, { boards }: BoardView): string[] {
  return storylineIds.flatMap(
    (id) => boards.find((board) => board.storylineId === id)?.storyline?.colour ?? [],
  );
}

const COLOURLESS_ACT = '#5a4a32';

function actMarks({ acts }: EntityView, { boards }: BoardView): CardMark[] {
  return acts.map(({ actId, storylineId, number, title }) => {
    const board = boards.find((board) => board.storylineId === storylineId);
    const numeral = romanNumeral(number);
    return {
      key: actId,
      numeral,
      colour: board?.storyline?.colour ?? COLOURLESS_ACT,
      title: `${board?.name ?? 'Storyline'}: act ${numeral}, ${title}`,
    };
  });
}

function noteNode(item: Extract<ItemView, { kind: 'note' }>): NoteNode {
  const size = { width: item.w ?? NOTE_SIZE.width, height: item.h ?? NOTE_SIZE.height };
  return {
    id: item.id,
    type: 'note',
    position: { x: item.x, y: item.y },
    ...size,
    measured: size,
    data: { text: item.content.text, dimmed: false, hidden: item.hidden },
  };
}

export function boardStrings(
  { view, prefs }: BoardInputs,
  nodes: readonly BoardNode[],
): BoardString[] {
  if (!prefs.showLinks) return [];
  const nodeOf = new Map<string, string>();
  for (const node of nodes) if (node.type === 'card') nodeOf.set(node.data.entity.id, node.id);
  const colours = new Map(view.settings.stringTypes.map(({ type, colour }) => [type, colour]));

  return view.relationships.flatMap((link) => {
    const from = nodeOf.get(link.sourceId);
    const to = nodeOf.get(link.targetId);
    if (!from || !to || (link.hidden && !prefs.showHidden)) return [];
    const isClue = link.secretKind === 'clue';
    const kind = link.type.replaceAll('_', ' ');
    const cards = [view.entities[link.sourceId]!, view.entities[link.targetId]!];
    return {
      id: link.id,
      from,
      to,
      label: isClue ? `CLUE · ${kind}` : link.isSecret ? `SECRET · ${kind}` : kind,
      colour: colours.get(link.type) ?? null,
      isSecret: link.isSecret,
      isClue,
      isResolved: cards.some((card) => card.status === 'resolved'),
      isDimmed: false,
      isHidden: link.hidden || cards.some((card) => card.hidden),
    };
  });
}
