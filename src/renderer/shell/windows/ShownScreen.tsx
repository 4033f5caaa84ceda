import { screens } from '@renderer/screens';
import { type ComponentType, lazy, Suspense } from 'react';
import type { ScreenKey } from '../screen';
import { ScreenStopped } from './ScreenStopped';

const components = new Map<ScreenKey, ComponentType>();

/** The screen of that key; its code is loaded the first time. */
export function ShownScreen({ screen }: { screen: ScreenKey }) {
  const Component = componentOf(screen);
  return (
    <ScreenStopped key={screen}>
      <Suspense fallback={null}>
        <Component />
      </Suspense>
    </ScreenStopped>
  );
}

function componentOf(screen: ScreenKey): ComponentType {
  const { load, title } = screens[screen];
  if (!load) throw new Error(`${title} isn't there yet`);
  let component = components.get(screen);
  if (!component) {
    component = lazy(async () => ({ default: await load() }));
    components.set(screen, component);
  }
  return component;
}
