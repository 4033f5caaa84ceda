import type { EntityView } from '@shared/board/cards';
import type { Node } from '@xyflow/react';
import type { Box } from './boxes';

/** The roman number of an act on a card that takes part in it. */
export interface CardMark {
  key: string;
  numeral: string;
  colour: string;
  title: string;
}

/** How much a card shows: a low one leaves out its texts, the lowest all but its icon and name. */
export type CardForm = 'full' | 'short' | 'name';

export type CardData = {
  entity: EntityView;
  form: CardForm;
  colour: string;
  /** Stands back, because something else is looked for or shown. */
  dimmed: boolean;
  /** Is what was looked for. */
  match: boolean;
  /** The colours of its storylines. */
  tints: string[];
  marks: CardMark[];
  /** Only when cards lie inside it. */
  nest: { count: number; folded: boolean } | null;
};

export type NoteData = { text: string; dimmed: boolean; hidden: boolean };

export type CardNode = Node<CardData, 'card'>;
export type NoteNode = Node<NoteData, 'note'>;

/** One thing on the canvas. Its id is that of its board item. */
export type BoardNode = CardNode | NoteNode;

/** Every node has its size from the start, so that the canvas never waits to measure one. */
export function nodeBox({ position, width, height }: BoardNode): Box {
  return { ...position, w: width!, h: height! };
}
