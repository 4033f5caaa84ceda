import type { Size } from '@shared/shell/windowKinds';
import type { WindowPlace } from '@shared/shell/windowPlace';
import type { DevTools } from './devTools';

interface Box extends Size {
  left: number;
  top: number;
}

const SCREEN = `({
  left: screen.availLeft, top: screen.availTop,
  width: screen.availWidth, height: screen.availHeight,
})`;

/** Puts a new window where the last one of its kind stood, or in the middle of the screen. */
export async function placeWindow(
  browser: DevTools,
  { targetId, sessionId }: { targetId: string; sessionId: string },
  size: Size,
  last: WindowPlace | undefined,
): Promise<void> {
  const { windowId } = await browser.send<{ windowId: number }>('Browser.getWindowForTarget', {
    targetId,
  });
  const setBounds = (bounds: object) =>
    browser.send('Browser.setWindowBounds', { windowId, bounds });

  const isSeen = last && (await isOnScreen(last, browser, sessionId));
  const { left, top, width, height } = isSeen
    ? last
    : inTheMiddle(last ?? size, await browser.evaluate<Box>(sessionId, SCREEN));
  await setBounds({ left, top, width, height });
  if (last?.maximized) await setBounds({ windowState: 'maximized' });
}

/** Whether a screen shows the middle of the box. The one it stood on, a projector say, may be gone. */
async function isOnScreen(box: Box, browser: DevTools, sessionId: string): Promise<boolean> {
  const found = await browser
    .send<{ screenInfos: Box[] }>('Emulation.getScreenInfos', {}, sessionId)
    .catch(() => null); // older browsers don't know
  const isWithin = (at: number, from: number, size: number) => at >= from && at < from + size;
  return (
    !found ||
    found.screenInfos.some(
      (screen) =>
        isWithin(box.left + box.width / 2, screen.left, screen.width) &&
        isWithin(box.top + box.height / 2, screen.top, screen.height),
    )
  );
}

function inTheMiddle(size: Size, screen: Box): Box {
  const width = Math.min(size.width, screen.width);
  const height = Math.min(size.height, screen.height);
  return {
    left: Math.round(screen.left + (screen.width - width) / 2),
    top: Math.round(screen.top + (screen.height - height) / 2),
    width,
    height,
  };
}
