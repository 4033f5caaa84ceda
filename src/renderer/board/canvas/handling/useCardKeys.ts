import { CARD_KEYS, cardActions } from '@renderer/cards/cardActions';
import { isHandedOn } from '@renderer/kit/handOnFocus';

import { isBuilt } from '@renderer/store/screens';
import { useEffect } from 'react';
import { flushSync } from 'react-dom';
import { type Box, holdsPoint, middleOf } from '../boxes';
import { type BoardNode, cardOf, nodeBox } from '../nodes/boardNodes';
import { type CanvasStore, useCanvasStore } from '../useCanvas';
import { clearSelection, selectNodes } from './selecting';

export const WAYS: Record<string, { x: number; y: number }> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
};

/**
 * The board by keyboard: Tab goes to one card, the arrow keys from there to its neighbours, Enter
 * opens its sheet and the menu key its menu.
 */
export function useCardKeys(home: HTMLElement | null): void {
  const canvas = useCanvasStore();
  useEffect(() => {
    if (!home) return;
    const elementOf = (id: string) =>
      home.querySelector<HTMLElement>(`.react-flow__node[data-id="${CSS.escape(id)}"]`);
    const focusedNode = () => {
      const element = document.activeElement?.closest<HTMLElement>('.react-flow__node');
      return canvas.getState().nodes.find(({ id }) => id === element?.dataset.id);
    };

    /** Of a very large board, what is out of view may not be on the page yet. */
    const focus = (id: string) => {
      const { arrived } = canvas.getState();
      if (!arrived.has(id)) flushSync(() => canvas.setState({ arrived: new Set(arrived).add(id) }));
      elementOf(id)?.focus({ preventScroll: true });
    };

    let stop: HTMLElement | null = null;
    const setStop = (element: HTMLElement | null) => {
      if (stop === element) return;
      if (stop) stop.tabIndex = -1;
      if (element) element.tabIndex = 0;
      stop = element;
    };
    /** Tab leads to the selected card, else to the first on the page. */
    const keepStop = () => {
      const { nodes, arrived } = canvas.getState();
      const first = () => (stop?.isConnected ? null : nodes.find(({ id }) => arrived.has(id)));
      const node = nodes.find((node) => node.selected) ?? first();
      if (node && node.id !== stop?.dataset.id) setStop(elementOf(node.id));
      // Who has just come to the board goes on at the selected card.
      const focused = document.activeElement;
      const isNew =
        focused !== document.body && focused?.contains(home) && !home.closest('.dw-win');
      if (node?.selected && isNew) stop?.focus({ preventScroll: true });
    };
    /** What had the focus went with a card: the keys go on at the card beside it. */
    const goOnBeside = (gone: BoardNode) => {
      if (document.activeElement !== document.body && !isHandedOn()) return;
      const node = nearest(gone, canvas.getState().nodes);
      if (node) focus(node.id);
    };

    const onKeyDown = (event: KeyboardEvent) => {
      const node = event.defaultPrevented ? undefined : focusedNode();
      const way = WAYS[event.key];
      if (!node || event.target !== elementOf(node.id)) return;
      const card = cardOf(node);
      // With Ctrl what is selected stays so: Space then adds the next card to it.
      const keeps = event.ctrlKey || event.metaKey;
      if (way) goTo(canvas, neighbour(node, way, canvas.getState().nodes), focus, keeps);
      else if (card && CARD_KEYS[event.key] === 'openSheet' && isBuilt('sheet')) {
        cardActions(card).openSheet.onClick();
      } else if (event.key === 'Escape') clearSelection(canvas);
      else return;
      event.preventDefault();
    };
    const onFocus = ({ target }: FocusEvent) => {
      if ((target as Element).matches('.react-flow__node')) setStop(target as HTMLElement);
    };

    home.addEventListener('keydown', onKeyDown);
    home.addEventListener('focusin', onFocus);
    const unsubscribe = canvas.subscribe((now, before) => {
      if (now.nodes !== before.nodes) keepStop();
      if (now.arrived !== before.arrived) requestAnimationFrame(keepStop); // once they are on the page
      if (now.nodes.length >= before.nodes.length) return;
      const left = new Set(now.nodes.map(({ id }) => id));
      const gone = before.nodes.find(({ id }) => !left.has(id));
      if (gone) requestAnimationFrame(() => goOnBeside(gone)); // once the page is without it
    });
    return () => {
      home.removeEventListener('keydown', onKeyDown);
      home.removeEventListener('focusin', onFocus);
      unsubscribe();
    };
  }, [canvas, home]);
}

function goTo(
  canvas: CanvasStore,
  node: BoardNode | undefined,
  focus: (id: string) => void,
  keepsSelection: boolean,
): void {
  if (!node) return;
  if (!keepsSelection) {
    canvas.setState(({ nodes }) => ({
      nodes: selectNodes(nodes, [node.id]),
      selectedStrings: new Set(),
    }));
  }
  focus(node.id);
  const { shown, centreOn } = canvas.getState();
  if (!isWhollyIn(nodeBox(node), shown())) centreOn(middleOf(nodeBox(node)));
}

const isWhollyIn = ({ x, y, w, h }: Box, view: Box): boolean =>
  holdsPoint(view, { x, y }) && holdsPoint(view, { x: x + w, y: y + h });

/** The nearest in that direction; what lies off to the side counts as further away. */
export function neighbour(
  from: BoardNode,
  way: { x: number; y: number },
  nodes: readonly BoardNode[],
): BoardNode | undefined {
  const start = middleOf(nodeBox(from));
  let nearest = Number.POSITIVE_INFINITY;
  let found: BoardNode | undefined;
  for (const node of nodes) {
    if (node === from || node.selectable === false) continue;
    const { x, y } = middleOf(nodeBox(node));
    const ahead = (x - start.x) * way.x + (y - start.y) * way.y;
    const aside = Math.abs((x - start.x) * way.y) + Math.abs((y - start.y) * way.x);
    const distance = ahead + 2 * aside;
    if (ahead <= 0 || aside > 2 * ahead || distance >= nearest) continue;
    nearest = distance;
    found = node;
  }
  return found;
}

function nearest(from: BoardNode, nodes: readonly BoardNode[]): BoardNode | undefined {
  const start = middleOf(nodeBox(from));
  const distance = (node: BoardNode) => {
    const { x, y } = middleOf(nodeBox(node));
    return Math.hypot(x - start.x, y - start.y);
  };
  const others = nodes.filter((node) => node.selectable !== false);
  return others.sort((a, b) => distance(a) - distance(b))[0];
}
