import type { EntityView } from '@shared/cards/cards';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Node } from '@xyflow/react';
import type { Box } from '../boxes';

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
  /** The colours of its storylines. */
  tints: string[];
  marks: CardMark[];
  /** Only when cards lie inside it: how many, at any depth. */
  nest: { count: number; folded: boolean } | null;
};

type NoteData = { text: string; hidden: boolean };

/** A map or picture under the cards. */
type PictureData = {
  image: string;
  name: string;
  opacity: number;
  locked: boolean;
  hidden: boolean;
  /** The map it shows, when it is one. */
  map: MapScreenView | null;
  /** The map's regions are shown as areas, not only by their marks and names. */
  areas: boolean;
};

/** The name of a place on a map under the cards: it stands for the place's card. */
type RegionData = {
  entity: EntityView;
  colour: string;
  /** Who is there now. */
  occupants: string[];
  /** A town or ruin, not an area. */
  spot: boolean;
};

/** The box around a building or place and the cards inside it. */
type FrameData = { name: string; colour: string };

export type CardNode = Node<CardData, 'card'>;
export type NoteNode = Node<NoteData, 'note'>;
export type PictureNode = Node<PictureData, 'image'>;
export type RegionNode = Node<RegionData, 'region'>;
export type FrameNode = Node<FrameData, 'frame'>;

/** One thing on the canvas. Cards, notes and pictures have the id of their board item. */
export type BoardNode = CardNode | NoteNode | PictureNode | RegionNode | FrameNode;

/** Every node has its size from the start, so that the canvas never waits to measure one. */
export function nodeBox({ position, width, height }: BoardNode): Box {
  return { x: position.x, y: position.y, w: width!, h: height! };
}

/** The card that a node shows, if it shows one. */
export function cardOf(node: BoardNode): EntityView | null {
  return node.type === 'card' || node.type === 'region' ? node.data.entity : null;
}

export const frameId = (itemId: string): string => `frame:${itemId}`;

/** The item that moves with a node: a frame stands for the card it is around. */
export const itemOf = (nodeId: string): string => nodeId.replace(/^frame:/, '');
