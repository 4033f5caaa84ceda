import { cardColour } from '@renderer/kit';
import { findById } from '@shared/basics/findById';
import { Kept } from '@shared/basics/kept';
import { type ItemView, PICTURE_SIZE } from '@shared/board/boards';
import type { EntityView } from '@shared/cards/cards';
import { type Box, isSameBox } from '../boxes';
import { touchingSides } from '../handling/neighbours';
import {
  type BoardNode,
  type CardNode,
  type FrameNode,
  frameId,
  type NoteNode,
  nodeBox,
  type PictureNode,
  type RegionNode,
} from '../nodes/boardNodes';
import type { BoardInputs } from './boardInputs';
import { CardNodes, cardLabel } from './cardNodes';
import { fitFrames } from './frames';
import { mapOfPicture, type PictureItem } from './mapPictures';
import { placed } from './placed';
import { type RegionLabel, regionLabels } from './regionLabels';

/** Pictures and frames lie under everything else. */
const UNDER = -1;

/** What the canvas shows: names of places, then the board's items, then frames around nests. */
export function buildNodes(inputs: BoardInputs): BoardNode[] {
  const labels = regionLabels(inputs);
  const cards = new CardNodes(inputs);
  const onMaps = new Set(labels.map(({ place }) => place.id));
  const named = new Set(
    inputs.view.items.flatMap(({ id, entityId }) => (entityId && onMaps.has(entityId) ? id : [])),
  );

  const items = inputs.view.items.flatMap((stored): BoardNode[] => {
    const held = inputs.held.get(stored.id);
    const item = held ? { ...stored, ...held } : stored;
    if (item.kind === 'card') {
      const card = findById(inputs.view.entities, item.entityId);
      const isShown =
        card &&
        isShownCard(card, inputs) &&
        !onMaps.has(card.id) &&
        !inputs.tree.isHidden(item.id, named);
      return isShown ? [cards.of(item, card)] : [];
    }
    if (item.hidden && !inputs.prefs.showHidden) return [];
    if (item.kind === 'note') return [noteNode(item)];
    return inputs.prefs.pictures && item.content.image ? [pictureNode(item, inputs)] : [];
  });
  const nodes = [...labels.map((label) => regionNode(label, inputs)), ...markTouching(items)];
  return fitFrames([...nodes, ...frameNodes(nodes, inputs)], inputs.tree).map((node) =>
    inLayer(node, inputs.prefs.layer),
  );
}

function isShownCard({ hidden, type }: EntityView, { prefs }: BoardInputs): boolean {
  return (prefs.showHidden || !hidden) && !prefs.hiddenTypes.includes(type);
}

/** Only what lies in the layer being edited takes the pointer. */
function inLayer(node: BoardNode, layer: 'cards' | 'background'): BoardNode {
  const isPicture = node.type === 'image';
  if (isPicture === (layer === 'background')) return node;
  return passive.of(node, [], () => {
    const isFaded = node.type === 'card' || node.type === 'note';
    const names = [node.className, 'is-passive', isFaded && 'is-faded'];
    const className = names.filter(Boolean).join(' ');
    return { ...node, className, draggable: false, selectable: false };
  });
}
const passive = new Kept<BoardNode, BoardNode>();

const NOTE = { w: 160, h: 64 };

function noteNode(item: Extract<ItemView, { kind: 'note' }>): NoteNode {
  const { text } = item.content;
  return {
    id: item.id,
    type: 'note',
    ...placed({ ...item, w: item.w ?? NOTE.w, h: item.h ?? NOTE.h }),
    ariaLabel: text ? `Note: ${text}` : 'Empty note',
    data: { text, hidden: item.hidden },
  };
}

function pictureNode(item: PictureItem, { maps, mapViews, prefs }: BoardInputs): PictureNode {
  const { image, name, opacity, locked } = item.content;
  const map = mapOfPicture(item.content, maps);
  return {
    id: item.id,
    type: 'image',
    ...placed({ ...item, w: item.w ?? PICTURE_SIZE.w, h: item.h ?? PICTURE_SIZE.h }),
    zIndex: UNDER,
    draggable: !locked,
    ariaLabel: `Picture: ${name || 'Picture'}`,
    data: {
      image,
      name: name || 'Picture',
      opacity: opacity ?? 0.6,
      locked: Boolean(locked),
      hidden: item.hidden,
      map: (map && mapViews.get(map.id)) ?? null,
      areas: prefs.regionLines,
    },
  };
}

function regionNode(label: RegionLabel, { colourOf }: BoardInputs): RegionNode {
  const { id, place: entity, occupants, spot, box } = label;
  return regions.of(label, [colourOf], () => ({
    id,
    type: 'region',
    ...placed(box),
    draggable: false,
    className: 'nopan',
    ariaLabel: cardLabel(entity),
    data: { entity, occupants, spot, colour: cardColour(entity, colourOf) },
  }));
}
const regions = new Kept<RegionLabel, RegionNode>();

/** Cards and notes that stand against each other read as one block. */
function markTouching(nodes: BoardNode[]): BoardNode[] {
  const standing = nodes.filter(({ type }) => type !== 'image');
  const sides = sidesOf(standing.map(nodeBox));
  const classes = new Map<BoardNode, string>();
  for (const [at, { top, right, bottom, left }] of sides.entries()) {
    if (!(top || right || bottom || left)) continue;
    const names = [top && 'touch-t', right && 'touch-r', bottom && 'touch-b', left && 'touch-l'];
    classes.set(standing[at]!, names.filter(Boolean).join(' '));
  }
  return nodes.map((node) => {
    const className = classes.get(node);
    return className ? touching.of(node, [className], () => ({ ...node, className })) : node;
  });
}
const touching = new Kept<BoardNode, BoardNode>();

let lastSides = { boxes: [] as Box[], sides: touchingSides([]) };

/** Most changes move nothing: then all stand against each other as they did. */
function sidesOf(boxes: Box[]): typeof lastSides.sides {
  const { boxes: before } = lastSides;
  const isSame =
    boxes.length === before.length && boxes.every((box, at) => isSameBox(box, before[at]!));
  if (!isSame) lastSides = { boxes, sides: touchingSides(boxes) };
  return lastSides.sides;
}

/** The outermost first, so that an inner frame lies on it. */
function frameNodes(nodes: readonly BoardNode[], { tree }: BoardInputs): FrameNode[] {
  const nests = nodes.filter((node) => node.type === 'card' && node.data.nest?.folded === false);
  if (nests.length === 0) return [];
  const shown = new Set(nodes.map(({ id }) => id));
  return (nests as CardNode[])
    .filter(({ id }) => tree.childrenOf(id).some((child) => shown.has(child)))
    .sort((a, b) => tree.depth(a.id) - tree.depth(b.id))
    .map(({ id, data }) => ({
      id: frameId(id),
      type: 'frame',
      position: { x: 0, y: 0 },
      zIndex: UNDER,
      selectable: false,
      data: { name: data.entity.name, colour: data.colour },
    }));
}
