import { readPref, writePref } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';
import { useWindow, type WindowState } from '@renderer/store/useWindow';
import { useEffect, useState } from 'react';
import { useAtRest } from '../story/useAtRest';

const KEY = 'cv.sidePanelHidden';

interface Side {
  /** The game master doesn't want to see it. */
  isHidden: boolean;
  /** It was asked for, so it is there also while it has nothing to show. */
  isAsked: boolean;
}

const useSide = windowStore<Side>(() => ({
  isHidden: (readPref(KEY) ?? `${window.innerWidth <= 1050}`) === 'true',
  isAsked: false,
}));

function setSide(side: Side): void {
  writePref(KEY, `${side.isHidden}`);
  useSide.setState(side);
}

/** Shows a panel beside the board, also where the side is folded away. */
export function openPanel(panel: WindowState['panel'] = useWindow.getState().panel): void {
  useWindow.getState().setPanel(panel);
  setSide({ isHidden: false, isAsked: true });
}

/** Leads to what is selected in the Inspector. The board on the desk has no panel beside it. */
export function editInPanel(): void {
  const { screen, goTo } = useWindow.getState();
  if (screen !== 'board') void goTo('board');
  openPanel('inspector');
}

/** Back to the Inspector, which is there as long as something is selected. */
export function closePanel(): void {
  useWindow.getState().setPanel('inspector');
  setSide({ isHidden: false, isAsked: false });
}

/** The panel stays away until it is asked for; without anything to show it would go by itself. */
export function hideSide(): void {
  setSide({ isHidden: hasContent(useWindow.getState()), isAsked: false });
}

const hasContent = ({ panel, selection, search }: WindowState): boolean =>
  panel !== 'inspector' || selection !== null || search !== '';

/** A second click on the same card must not land in the panel that the first one opens. */
const DOUBLE_CLICK_MS = 280;

/** Whether the panel is there. While a card is dragged or clicked twice, nothing moves under the hand. */
export function useIsUnfolded(): boolean {
  const { isHidden, isAsked } = useSide();
  const hasNow = useWindow(hasContent);
  const wanted = useAtRest(hasNow);
  const [isFilled, setFilled] = useState(wanted);
  useEffect(() => {
    const timer = setTimeout(() => setFilled(wanted), wanted ? DOUBLE_CLICK_MS : 0);
    return () => clearTimeout(timer);
  }, [wanted]);

  // What was asked for stays until it has been filled once: then it goes with its content. What
  // another panel showed before doesn't count.
  const isServed = isAsked && isFilled && wanted && hasNow;
  useEffect(() => {
    if (isServed) useSide.setState({ isAsked: false });
  }, [isServed]);
  return !isHidden && (isAsked || isFilled);
}

/** Whether this panel was chosen, and isn't hidden. */
export function useIsOpen(panel: WindowState['panel']): boolean {
  const isHidden = useSide((s) => s.isHidden);
  return useWindow((s) => s.panel === panel) && !isHidden;
}
