import { useAfterPaint, useTypeColour } from '@renderer/kit';
import { keepIfEqual } from '@renderer/store/keepIfEqual';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { comparable } from '@shared/basics/nameRank';
import type { Position } from '@shared/basics/schemas';
import type { BoardView } from '@shared/board/boards';
import { useDeferredValue, useLayoutEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import type { BoardNode } from '../nodes/boardNodes';
import { useCanvas, useCanvasStore, usePanelBeside } from '../useCanvas';
import type { BoardInputs } from './boardInputs';
import { buildNodes } from './buildNodes';
import { buildStrings } from './buildStrings';
import { fitNewFaces, timesFitted } from './cardSize';
import { greyNodes, keepSet, litBeside } from './greying';
import { nestingOf } from './nesting';
import { useMapViews } from './useMapViews';

const MANY_LINKS = 5000;

/** Keeps the canvas at what the board holds, and at what is looked for and lit on it. */
export function useContent(): void {
  const canvas = useCanvasStore();
  const inputs = useInputs();
  const built = useRef<BoardInputs>(null);
  useLayoutEffect(() => {
    // A screen that was hidden for a while comes back with what it had.
    if (inputs === built.current) return;
    built.current = inputs;
    const { nodes } = canvas.getState();
    canvas.setState({
      nodes: keepIfEqual(nodes, keepSelection(buildNodes(inputs), nodes)),
      tree: inputs.tree,
    });
  }, [canvas, inputs]);
  // With very many links, what was changed is shown before its strings.
  const isLate = inputs.view.relationships.length > MANY_LINKS;
  const before = useAfterPaint(isLate ? inputs : null);
  useSpotlight((isLate && before) || inputs);
}

function useInputs(): BoardInputs {
  const view = useWindow((s) => s.view!);
  const held = useHeld(view);
  const prefs = useBoardPrefs();
  const colourOf = useTypeColour();
  const { maps, mapViews } = useMapViews();
  const faces = useSyncExternalStore(onFaces, timesFitted);
  const tree = useMemo(() => nestingOf(view), [view]);
  return useMemo(
    () => ({ view, prefs, colourOf, tree, maps, mapViews, held, faces }),
    [view, prefs, colourOf, tree, maps, mapViews, held, faces],
  );
}

const NONE_HELD: BoardInputs['held'] = new Map();

/** The dropped things that the view has elsewhere: once the core has answered, it most often has none. */
function useHeld({ items }: BoardView): BoardInputs['held'] {
  const held = useCanvas((s) => s.held);
  return useMemo(() => {
    const isElsewhere = ([id, { x, y }]: [string, Position]) => {
      const item = findById(items, id);
      return item?.x !== x || item.y !== y;
    };
    const open = [...held].filter(isElsewhere);
    return open.length > 0 ? new Map(open) : NONE_HELD;
  }, [held, items]);
}

/** The sizes of cards follow from their words, which are measured anew when their faces have come. */
function onFaces(onChange: () => void): () => void {
  const onLoaded = () => {
    fitNewFaces();
    onChange();
  };
  document.fonts.addEventListener('loadingdone', onLoaded);
  return () => document.fonts.removeEventListener('loadingdone', onLoaded);
}

/** Greys what stands back. The nodes stay the same: only cards near the view are drawn again. */
function useSpotlight(inputs: BoardInputs): void {
  const canvas = useCanvasStore();
  // The board greys out after the panel that asks for it is there.
  const panel = useAfterPaint(usePanelBeside());
  const standsAlone = useCanvas((s) => s.standsAlone);
  const search = useDeferredValue(
    useWindow((s) => (standsAlone ? '' : comparable(s.search.trim()))),
  );
  const linkFocus = useAfterPaint(useWindow((s) => s.linkFocus));
  const kinds = useWindow((s) => s.info!.boards.stringTypes);
  const story = useAfterPaint(useWindow((s) => s.storyFocus));

  useLayoutEffect(() => {
    const { view, prefs } = inputs;
    const lit = litBeside({ panel, linkFocus, storyFocus: story }, view);
    const spotlight = { view, kinds, prefs, search, ...lit };
    const { nodes, strings, ...before } = canvas.getState();
    const { dimmed, matches } = greyNodes(nodes, spotlight);
    canvas.setState({
      dimmed: keepSet(before.dimmed, dimmed),
      matches: keepSet(before.matches, matches),
      strings: keepIfEqual(strings, buildStrings(spotlight, nodes)),
    });
  }, [canvas, inputs, kinds, search, panel, linkFocus, story]);
}

/** What was selected stays so until its layer is left: from then on its grips would hold nothing. */
function keepSelection(nodes: BoardNode[], before: readonly BoardNode[]): BoardNode[] {
  const selected = new Map(before.flatMap((node) => (node.selected ? [[node.id, node]] : [])));
  if (selected.size === 0) return nodes;
  return nodes.map((node) => {
    const was = selected.get(node.id);
    const isLeft = node.selectable === false && was?.selectable !== false;
    return was && !isLeft ? { ...node, selected: true } : node;
  });
}
