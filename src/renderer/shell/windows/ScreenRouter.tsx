import { useState } from 'react';
import { FramePartsProvider } from '../frame/FrameParts';
import { useShortcutKeys } from '../frame/shortcutKeys';
import { Hosts } from './Hosts';
import { MainWindow } from './MainWindow';
import { PopOutWindow } from './PopOutWindow';
import { routeOf } from './route';
import { WordLinksProvider } from './WordLinksProvider';

/** What this window shows, and over it what every window can show. */
export function ScreenRouter() {
  const [route] = useState(() => routeOf(location.hash));
  useShortcutKeys();
  return (
    <>
      <WordLinksProvider>
        <FramePartsProvider>
          {route.window === 'screen' ? <PopOutWindow screen={route.screen} /> : <MainWindow />}
        </FramePartsProvider>
      </WordLinksProvider>
      <Hosts />
    </>
  );
}
