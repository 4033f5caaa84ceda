import { cardColour } from '@renderer/kit';
import type { ItemView } from '@shared/board/boards';
import type { EntityView } from '@shared/board/cards';
import { romanNumeral } from '@shared/board/storylineLooks';
import type { ActMark } from '@shared/board/storylines';
import { TYPE_LABELS } from '@shared/board/typeLooks';
import { isEncounterCard } from '@shared/store/cardTypes';
import { touchingSides } from '../handling/neighbours';
import {
  type BoardNode,
  type CardMark,
  type CardNode,
  type FrameNode,
  frameId,
  type NoteNode,
  nodeBox,
  type PictureNode,
  type RegionNode,
} from '../nodes/boardNodes';
import type { BoardInputs } from './boardInputs';
import { cardForm, cardSize } from './cardSize';
import { fitFrames } from './frames';
import { mapOfPicture, type PictureItem } from './mapPictures';
import { type RegionLabel, regionLabels } from './regionLabels';

/** Keys go from card to card; the Tab key itself stops at one of them, see useCardKeys. */
const REACHABLE = {
  ariaRole: 'group',
  domAttributes: { tabIndex: -1, 'aria-roledescription': undefined },
} as const;

/** Pictures and frames lie under everything else. */
const UNDER = -1;

/** What the canvas shows: names of places, then the board's items, then frames around nests. */
export function buildNodes(inputs: BoardInputs): BoardNode[] {
  const labels = regionLabels(inputs);
  const looks = new CardLooks(inputs);
  const onMaps = new Set(labels.map(({ place }) => place.id));

  const items = inputs.view.items.flatMap((stored): BoardNode[] => {
    const item = { ...stored, ...inputs.held.get(stored.id) };
    if (item.kind === 'card') {
      const card = inputs.view.entities[item.entityId];
      const isShown =
        card &&
        isShownCard(card, inputs) &&
        !onMaps.has(card.id) &&
        !inputs.tree.hidden.has(item.id);
      return isShown ? [looks.node(item, card)] : [];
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
  const isFaded = node.type === 'card' || node.type === 'note';
  const className = [node.className, 'is-passive', isFaded && 'is-faded'].filter(Boolean).join(' ');
  return { ...node, className, draggable: false, selectable: false };
}

/** How a screen reader names a card. */
export function cardLabel(card: EntityView): string {
  const type = TYPE_LABELS[isEncounterCard(card) ? 'ENCOUNTER' : card.type];
  return `${type}: ${card.name}${card.hidden ? ' (hidden)' : ''}`;
}

const COLOURLESS_ACT = '#5a4a32';

class CardLooks {
  private readonly actMarks = new Map<string, CardMark>();
  private readonly storylines: Map<string | null, { name: string; colour: string | undefined }>;

  constructor(private readonly inputs: BoardInputs) {
    this.storylines = new Map(
      inputs.view.boards.map(({ storylineId, name, storyline }) => [
        storylineId,
        { name, colour: storyline?.colour ?? undefined },
      ]),
    );
  }

  node(item: ItemView, entity: EntityView): CardNode {
    const { prefs, tree, colourOf } = this.inputs;
    const size = cardSize(item, entity);
    return {
      id: item.id,
      type: 'card',
      position: { x: item.x, y: item.y },
      ...size,
      measured: { ...size },
      ...REACHABLE,
      ariaLabel: cardLabel(entity),
      data: {
        entity,
        form: cardForm(item),
        colour: cardColour(entity, colourOf),
        tints: prefs.tint ? this.tints(entity) : [],
        marks: prefs.actMarks ? this.marks(entity) : [],
        nest: tree.hasChildren(item.id)
          ? { count: tree.descendants(item.id).length, folded: tree.isFolded(item.id) }
          : null,
      },
    };
  }

  private tints({ storylineIds }: EntityView): string[] {
    return storylineIds.flatMap((id) => this.storylines.get(id)?.colour ?? []);
  }

  private marks({ acts }: EntityView): CardMark[] {
    return acts.map((act) => {
      let mark = this.actMarks.get(act.actId);
      if (!mark) {
        mark = this.mark(act);
        this.actMarks.set(act.actId, mark);
      }
      return mark;
    });
  }

  private mark({ actId, storylineId, number, title }: ActMark): CardMark {
    const storyline = this.storylines.get(storylineId);
    const numeral = romanNumeral(number);
    return {
      key: actId,
      numeral,
      colour: storyline?.colour ?? COLOURLESS_ACT,
      title: `${storyline?.name ?? 'Storyline'}: act ${numeral}, ${title}`,
    };
  }
}

const NOTE = { width: 160, height: 64 };

function noteNode(item: Extract<ItemView, { kind: 'note' }>): NoteNode {
  const size = { width: item.w ?? NOTE.width, height: item.h ?? NOTE.height };
  const { text } = item.content;
  return {
    id: item.id,
    type: 'note',
    position: { x: item.x, y: item.y },
    ...size,
    measured: { ...size },
    ...REACHABLE,
    ariaLabel: text ? `Note: ${text}` : 'Empty note',
    data: { text, hidden: item.hidden },
  };
}

const PICTURE = { width: 1200, height: 800 };

function pictureNode(item: PictureItem, { maps, mapViews, prefs }: BoardInputs): PictureNode {
  const size = { width: item.w ?? PICTURE.width, height: item.h ?? PICTURE.height };
  const { image, name, opacity, locked } = item.content;
  const map = prefs.regionLines ? mapOfPicture(item.content, maps) : undefined;
  return {
    id: item.id,
    type: 'image',
    position: { x: item.x, y: item.y },
    zIndex: UNDER,
    ...size,
    measured: { ...size },
    draggable: !locked,
    ...REACHABLE,
    ariaLabel: `Picture: ${name || 'Picture'}`,
    data: {
      image,
      name: name || 'Picture',
      opacity: opacity ?? 0.6,
      locked: Boolean(locked),
      hidden: item.hidden,
      map: (map && mapViews.get(map.id)) ?? null,
    },
  };
}

function regionNode(label: RegionLabel, inputs: BoardInputs): RegionNode {
  const { place: entity, occupants, spot, box } = label;
  const size = { width: box.w, height: box.h };
  return {
    id: label.id,
    type: 'region',
    position: { x: box.x, y: box.y },
    ...size,
    measured: { ...size },
    draggable: false,
    className: 'nopan',
    ...REACHABLE,
    ariaLabel: cardLabel(entity),
    data: {
      entity,
      occupants,
      spot,
      colour: cardColour(entity, inputs.colourOf),
    },
  };
}

/** Cards and notes that stand against each other read as one block. */
function markTouching(nodes: BoardNode[]): BoardNode[] {
  const standing = nodes.filter(({ type }) => type !== 'image');
  const sides = touchingSides(standing.map(nodeBox));
  const sidesOf = new Map(standing.map((node, at) => [node.id, sides[at]!]));
  return nodes.map((node) => {
    const { top, right, bottom, left } = sidesOf.get(node.id) ?? {};
    const names = [top && 'touch-t', right && 'touch-r', bottom && 'touch-b', left && 'touch-l'];
    const className = names.filter(Boolean).join(' ');
    return className ? { ...node, className } : node;
  });
}

/** The outermost first, so that an inner frame lies on it. */
function frameNodes(nodes: readonly BoardNode[], { tree }: BoardInputs): FrameNode[] {
  const shown = new Set(nodes.map(({ id }) => id));
  return nodes
    .filter((node) => node.type === 'card')
    .filter(
      ({ id, data }) => !data.nest?.folded && tree.childrenOf(id).some((child) => shown.has(child)),
    )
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
