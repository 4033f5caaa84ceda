import { Stoppable } from '@renderer/kit/frame/Stoppable';
import { late } from '@renderer/kit/late';
import { SCREEN_KEYS, type ScreenKey, screens } from '@renderer/store/screens';
import { useDates } from '@renderer/store/useDates';
import type { ComponentType } from 'react';
import { ScreenStopped } from './ScreenStopped';

const components = new Map<ScreenKey, ComponentType>();

/**
 * Loads a screen's code before it is shown. Code that can't be loaded now is asked for again when it is
 * needed.
 */
export async function loadScreen(screen: ScreenKey): Promise<void> {
  const component = await screens[screen].load?.().catch(() => undefined);
  if (component && !components.has(screen)) components.set(screen, component);
}

/**
 * Loads what comes next: the desk and the faces of the signs on buttons, for while such a face is on its
 * way, the letters beside the sign stay away, too. The other screens follow once the window is used.
 */
export function loadAllScreens(): void {
  whenIdle(() => {
    void loadScreen('desk');
    for (const weight of [400, 500, 700]) {
      void document.fonts.load(`${weight} 12px "Alegreya Sans"`, '▶▾').catch(() => {});
    }
  });
  whenUsed(() => {
    for (const screen of SCREEN_KEYS) void loadScreen(screen);
  });
}

const isUsed = new Promise<void>((use) => {
  for (const type of ['pointermove', 'pointerdown', 'keydown']) {
    addEventListener(type, () => use(), { once: true, capture: true });
  }
});

/** For what nobody misses in a window that was only opened: it waits for a hand on mouse or keys. */
export function whenUsed(work: () => void): void {
  void isUsed.then(() => whenIdle(work));
}

/** What is shown now is drawn first. */
export function whenIdle(work: () => void): void {
  requestAnimationFrame(() => {
    // Not every browser knows when that is.
    setTimeout(() => (window.requestIdleCallback ?? setTimeout)(work));
  });
}

/** The screen of that key; its code is loaded now if it wasn't before. */
export function ShownScreen({ screen }: { screen: ScreenKey }) {
  const Component = componentOf(screen);
  useDates();
  return (
    <Stoppable key={screen} Stopped={ScreenStopped}>
      <Component />
    </Stoppable>
  );
}

function componentOf(screen: ScreenKey): ComponentType {
  const { load, title } = screens[screen];
  if (!load) throw new Error(`${title} isn’t there yet`);
  let component = components.get(screen);
  if (!component) {
    component = late(load);
    components.set(screen, component);
  }
  return component;
}
