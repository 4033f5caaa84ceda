import { useShortcutKeys } from '../frame/shortcutKeys';
import { Hosts } from './Hosts';
import { MainWindow } from './MainWindow';
import { PopOutWindow } from './PopOutWindow';
import { routeOf } from './route';
import { WordLinksProvider } from './WordLinksProvider';

const route = routeOf(location.hash);

/** What this window shows, and over it what every window can show. */
export function ScreenRouter() {
  useShortcutKeys();
  return (
    <>
      <WordLinksProvider>
        {route.window === 'screen' ? <PopOutWindow screen={route.screen} /> : <MainWindow />}
      </WordLinksProvider>
      <Hosts />
    </>
  );
}
