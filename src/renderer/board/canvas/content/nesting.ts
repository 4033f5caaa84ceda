import { findById } from '@shared/basics/findById';
import { groupBy } from '@shared/basics/groupBy';
import type { Position } from '@shared/basics/schemas';
import type { BoardView, ItemView } from '@shared/board/boards';
import { NEST_TYPES } from '@shared/store/cardTypes';
import { type Box, holdsPoint } from '../boxes';

interface NestItem {
  id: string;
  /** The item it was put into. */
  inside?: string;
  folded: boolean;
  /** Whether cards can lie inside it at all. */
  nests: boolean;
}

export function nestingOf({ items, entities }: BoardView): NestingTree {
  // Most cards lie in nothing, and nothing lies in them.
  const inner = items.filter(isCard).filter(({ content }) => content);
  const outer = inner.flatMap(({ content }) => findById(items, content?.inside ?? '') ?? []);
  return new NestingTree(
    [...new Set([...inner, ...outer.filter(isCard)])].map(({ id, entityId, content }) => ({
      id,
      inside: content?.inside,
      folded: content?.folded === true,
      nests: NEST_TYPES.includes(findById(entities, entityId)?.type ?? 'OTHER'),
    })),
  );
}

const isCard = (item: ItemView): item is Extract<ItemView, { kind: 'card' }> =>
  item.kind === 'card';

/** Which cards of a board lie inside which buildings and places. */
export class NestingTree {
  private readonly parents = new Map<string, string>();
  private readonly children: Map<string, string[]>;
  private readonly folded: Set<string>;
  private readonly withinFolded = new Set<string>();

  constructor(items: readonly NestItem[]) {
    const nests = new Set(items.flatMap(({ id, nests }) => (nests ? id : [])));
    for (const { id, inside } of items) {
      if (inside && inside !== id && nests.has(inside)) this.parents.set(id, inside);
    }
    for (const id of this.parents.keys()) if (this.isInCircle(id)) this.parents.delete(id);

    const inner = items.map(({ id }) => id).filter((id) => this.parents.has(id));
    this.children = groupBy(inner, (id) => this.parents.get(id)!);
    this.folded = new Set(items.flatMap(({ id, folded }) => (folded ? id : [])));
    for (const id of this.folded) {
      for (const within of this.descendants(id)) this.withinFolded.add(within);
    }
  }

  private isInCircle(id: string): boolean {
    const passed = new Set([id]);
    for (const outer of this.ancestors(id)) {
      if (passed.has(outer)) return true;
      passed.add(outer);
    }
    return false;
  }

  parent(id: string): string | null {
    return this.parents.get(id) ?? null;
  }

  /** From the nearest outwards. */
  *ancestors(id: string): Generator<string> {
    for (let at = this.parents.get(id); at; at = this.parents.get(at)) yield at;
  }

  childrenOf(id: string): readonly string[] {
    return this.children.get(id) ?? [];
  }

  /** What lies inside at any depth, each followed by what lies inside it. */
  descendants(id: string): string[] {
    return this.childrenOf(id).flatMap((child) => [child, ...this.descendants(child)]);
  }

  hasChildren(id: string): boolean {
    return this.children.has(id);
  }

  isFolded(id: string): boolean {
    return this.folded.has(id);
  }

  /**
   * Whether it lies inside something folded, at any depth. A place that is `named` on a map has no card
   * with a button to unfold it, so it hides nothing.
   */
  isHidden(id: string, named: ReadonlySet<string>): boolean {
    if (!this.withinFolded.has(id)) return false;
    return [...this.ancestors(id)].some((outer) => this.folded.has(outer) && !named.has(outer));
  }

  depth(id: string): number {
    return [...this.ancestors(id)].length;
  }
}

/** The smallest of the buildings and places that hold a point. */
export function innermostNest<Nest extends { box: Box }>(
  point: Position,
  nests: readonly Nest[],
): Nest | null {
  const around = nests.filter(({ box }) => holdsPoint(box, point));
  return around.reduce<Nest | null>(
    (smallest, nest) => (smallest && area(smallest) <= area(nest) ? smallest : nest),
    null,
  );
}

const area = ({ box }: { box: Box }): number => box.w * box.h;
