import { useTypeColour } from '@renderer/kit';
import { keepIfEqual } from '@renderer/shell/keepIfEqual';
import { useBoard } from '@renderer/shell/useBoard';
import { useDeferredValue, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useBoardPrefs } from '../../preferences/useBoardPrefs';
import type { BoardNode } from '../nodes/boardNodes';
import { useCanvas, useCanvasStore } from '../useCanvas';
import { boardNodes } from './boardNodes';
import { boardStrings } from './boardStrings';
import { nestingOf } from './nesting';
import { useAfterPaint } from './useAfterPaint';
import { useMapViews } from './useMapViews';
import { forgetWidths } from './wordWidth';

/** Rebuilds what the canvas shows when the board, its preferences or what is looked for change. */
export function useContent(): void {
  const canvas = useCanvasStore();
  const view = useBoard((s) => s.view!);
  // The board greys out after the panel that asks for it is there.
  const panel = useAfterPaint(useBoard((s) => s.panel));
  const search = useDeferredValue(useBoard((s) => s.search.trim().toLowerCase()));
  const linkFocus = useAfterPaint(useBoard((s) => s.linkFocus));
  const story = useAfterPaint(useBoard((s) => s.storyFocus));
  const held = useCanvas((s) => s.held);
  const prefs = useBoardPrefs();
  const colourOf = useTypeColour();
  const { maps, mapViews } = useMapViews();
  const tree = useMemo(() => nestingOf(view), [view]);
  const linksOpen = panel === 'connections';
  const focusedLink = linksOpen ? linkFocus : null;
  const storyFocus = panel === 'storylines' ? story : null;

  // The sizes of cards follow from their words, which need their faces to be measured.
  const [faces, setFaces] = useState(0);
  useEffect(() => {
    const onLoaded = () => {
      forgetWidths();
      setFaces((times) => times + 1);
    };
    document.fonts.addEventListener('loadingdone', onLoaded);
    return () => document.fonts.removeEventListener('loadingdone', onLoaded);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the faces only tell when
  useLayoutEffect(() => {
    const inputs = {
      view,
      prefs,
      colourOf,
      search,
      links: { isOpen: linksOpen, focus: focusedLink },
      storyFocus,
      tree,
      maps,
      mapViews,
      held,
    };
    const { nodes: before, strings } = canvas.getState();
    const nodes = keepIfEqual(before, keepSelection(boardNodes(inputs), before));
    canvas.setState({ nodes, tree, strings: keepIfEqual(strings, boardStrings(inputs, nodes)) });
  }, [
    canvas,
    view,
    prefs,
    colourOf,
    search,
    linksOpen,
    focusedLink,
    storyFocus,
    tree,
    maps,
    mapViews,
    held,
    faces,
  ]);
}

function keepSelection(nodes: BoardNode[], before: readonly BoardNode[]): BoardNode[] {
  const selected = new Set(before.flatMap(({ id, selected }) => (selected ? id : [])));
  return nodes.map((node) => (selected.has(node.id) ? { ...node, selected: true } : node));
}
