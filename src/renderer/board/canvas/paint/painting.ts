import type { Box } from '../boxes';
import { isMoved } from '../content/placed';
import { type BoardNode, nodeBox } from '../nodes/boardNodes';
import type { CanvasStore } from '../useCanvas';
import { arrive, isReadable, type View } from './nearCards';
import type { Scene } from './painter';
import { type Palette, readPalette } from './palette';
import { Picture } from './picture';

/**
 * What is painted behind the cards: one picture of what stands, and one of what is being moved, so that
 * a drag has only its own cards and their strings drawn again.
 */
export class Painting {
  private readonly standing: Picture;
  private readonly moved: Picture;
  private parts = partsOf([]);
  /** Where the labels of the strings that stand are. */
  private labels: ReadonlyMap<string, Box> = new Map();
  private palette: Palette | null = null;
  private isStale = true;
  private hasNewNodes = true;
  private last: View | null = null;

  constructor(
    private readonly under: HTMLCanvasElement,
    private readonly over: HTMLCanvasElement,
    private readonly canvas: CanvasStore,
    private readonly isLinksMode: boolean,
  ) {
    this.standing = new Picture(under);
    this.moved = new Picture(over);
  }

  /** Everything is drawn again with the next frame. */
  refresh(): void {
    this.isStale = true;
  }

  changeLook(): void {
    this.palette = null;
    this.refresh();
  }

  /** What stands is drawn again only if something of it changed. */
  takeNodes(): void {
    this.hasNewNodes = true;
  }

  /** Draws what the view needs. Answers whether the next frame has more to do. */
  follow(view: View): boolean {
    const { near, nodes, arrived } = this.canvas.getState();
    const isUnfinished = near.follow(view, nodes);
    const { last } = this;
    const isResting = !this.isStale && !this.hasNewNodes && isSame(view, last);
    this.paint(view, isResting);
    this.last = view;

    // This has the browser look at every card, so it waits for the end of a zoom.
    const isZooming = view.zoom !== last?.zoom;
    if (!isZooming) this.under.toggleAttribute('data-readable', isReadable(view.zoom));
    const next = arrive(view, nodes, arrived, isResting);
    if (next && next !== arrived) this.canvas.setState({ arrived: next });
    return isUnfinished || isZooming || next !== null;
  }

  private paint(view: View, isResting: boolean): void {
    const { nodes, hanging } = this.canvas.getState();
    if (this.hasNewNodes) {
      const before = this.parts;
      this.parts = partsOf(nodes);
      this.isStale ||= !areSame(this.parts.standing, before.standing);
    }
    const { standing, moved } = this.parts;
    if (this.isStale || !this.standing.fills(view, isResting)) {
      const scene = this.sceneOf(standing, standing.map(nodeBox));
      this.labels = this.standing.paint(scene, view, this.isStale ? null : this.last);
      hanging.labels = this.labels;
    }
    this.over.hidden = moved.length === 0;
    const isNew = this.isStale || this.hasNewNodes;
    if (moved.length > 0 && (isNew || !this.moved.fills(view, isResting))) {
      const taken = [...nodes.filter(standsOver).map(nodeBox), ...this.labels.values()];
      const labels = this.moved.paint(this.sceneOf(moved, taken), view, isNew ? null : this.last);
      hanging.labels = new Map([...this.labels, ...labels]);
    }
    this.standing.follow(view);
    this.moved.follow(view);
    this.isStale = false;
    this.hasNewNodes = false;
  }

  private sceneOf(part: readonly BoardNode[], inTheWay: readonly Box[]): Scene {
    this.palette ??= readPalette(this.under);
    const shown = this.canvas.getState();
    const { nodes, strings, near, hanging, dimmed, matches } = shown;
    const isOfMoved = part === this.parts.moved;
    return {
      nodes: part,
      inTheWay,
      strings: hanging
        .tie(strings, nodes)
        .filter(({ from, to }) => (isMoved(from) || isMoved(to)) === isOfMoved),
      hanging,
      dimmed,
      matches,
      selected: shown.selectedStrings,
      hovered: shown.hoveredString,
      isLinksMode: this.isLinksMode,
      isOnPage: (id: string) => near.has(id),
      palette: this.palette,
    };
  }
}

/** Pictures and frames lie under the strings, see Underlay. */
const standsOver = ({ type }: BoardNode): boolean => type !== 'image' && type !== 'frame';

function partsOf(nodes: readonly BoardNode[]): { standing: BoardNode[]; moved: BoardNode[] } {
  const painted = nodes.filter(standsOver);
  const moved = painted.filter(isMoved);
  return { standing: painted.filter((node) => !isMoved(node)), moved };
}

const areSame = (a: readonly BoardNode[], b: readonly BoardNode[]): boolean =>
  a.length === b.length && a.every((node, at) => node === b[at]);

const isSame = (a: View, b: View | null): boolean =>
  a.x === b?.x && a.y === b.y && a.zoom === b.zoom;
