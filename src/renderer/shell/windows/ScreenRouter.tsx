import { readRoute } from '@shared/shell/windowKinds';
import { useState } from 'react';
import { FramePartsProvider } from '../frame/FrameParts';
import { useShortcutKeys } from '../frame/shortcutKeys';
import { Hosts } from './Hosts';
import { WindowContent } from './WindowContent';
import { WordLinksProvider } from './WordLinksProvider';

/** What this window shows, and over it what every window can show. */
export function ScreenRouter() {
  // A window shows one thing for its whole life.
  const [window] = useState(() => readRoute(location.hash.slice(1)));
  useShortcutKeys();
  return (
    <>
      <WordLinksProvider>
        <FramePartsProvider>
          <WindowContent window={window} />
        </FramePartsProvider>
      </WordLinksProvider>
      <Hosts />
    </>
  );
}
