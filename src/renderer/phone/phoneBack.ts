import { useWindow } from '@renderer/store/useWindow';
import { onWayBack, wayBack } from '@renderer/store/wayBack';

/** Marks the entry of the browser's history that stands for "one step back in here". */
const STEP = 'step';

/** The phone's own Back leads to the card or screen before, and leaves the page only from the first. */
export function followPhoneBack(): void {
  // A browser skips entries that no touch has asked for. What a touch opens is there a moment later.
  for (const event of ['pointerup', 'click']) addEventListener(event, keepStepSoon);
  onWayBack(keepStepSoon);
  addEventListener('popstate', goBack);
}

const keepStepSoon = () => setTimeout(keepStep);

/** With an entry of its own, Back stays in the page. */
function keepStep(): void {
  if (history.state !== STEP && canGoBack()) history.pushState(STEP, '');
}

const canGoBack = () => wayBack() !== undefined || useWindow.getState().backStack.length > 0;

function goBack(): void {
  const closeTop = wayBack();
  if (closeTop) closeTop();
  else if (useWindow.getState().backStack.length > 0) void useWindow.getState().goBack();
  keepStepSoon();
}
