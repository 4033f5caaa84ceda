import { type Box, overlap } from '../boxes';
import { type BoardNode, nodeBox } from '../nodes/boardNodes';

/** The side of a cell, in board units: a few cards lie in each. */
const CELL = 1000;

/** Finds what lies in a part of the board, however much lies on the rest of it. */
export class BoardIndex {
  nodes: readonly BoardNode[] = [];
  private byId = new Map<string, BoardNode>();
  private cells = new Map<string, Set<BoardNode>>();

  get(id: string): BoardNode | undefined {
    return this.byId.get(id);
  }

  /** While cards are dragged there are new nodes for every frame, and most are what they were. */
  follow(nodes: readonly BoardNode[]): void {
    const before = this.nodes;
    if (nodes === before) return;
    this.nodes = nodes;
    if (nodes.length !== before.length || nodes.some(({ id }, at) => id !== before[at]!.id)) {
      this.byId = new Map(nodes.map((node) => [node.id, node]));
      this.cells = new Map();
      for (const node of nodes) this.put(node);
      return;
    }
    for (const [at, node] of nodes.entries()) {
      const last = before[at]!;
      if (node === last) continue;
      for (const cell of cellsOf(nodeBox(last))) this.cells.get(cell)!.delete(last);
      this.byId.set(node.id, node);
      this.put(node);
    }
  }

  within(area: Box): BoardNode[] {
    const found = new Set<BoardNode>();
    for (const cell of cellsOf(area)) {
      for (const node of this.cells.get(cell) ?? []) {
        if (overlap(nodeBox(node), area)) found.add(node);
      }
    }
    return [...found];
  }

  private put(node: BoardNode): void {
    for (const name of cellsOf(nodeBox(node))) {
      const cell = this.cells.get(name);
      if (cell) cell.add(node);
      else this.cells.set(name, new Set([node]));
    }
  }
}

function* cellsOf({ x, y, w, h }: Box): Generator<string> {
  for (let column = Math.floor(x / CELL); column * CELL <= x + w; column++) {
    for (let row = Math.floor(y / CELL); row * CELL <= y + h; row++) yield `${column} ${row}`;
  }
}
