import { logError } from '@main/basics/errorLog';
import type { Access } from './access';
import { AnyBrowser } from './anyBrowser';
import { AppWindows } from './browser/appWindows';
import { browserProfile, findBrowser } from './browser/findBrowser';
import type { Pages } from './pages';
import { Spelling } from './platform/spelling/spelling';
import type { ProfileStore } from './profile';
import type { Shell } from './shell';
import { hasDisplay } from './system';

interface ShellOptions {
  args: string[];
  access: Access;
  pages: Pages;
  profile: Promise<ProfileStore>;
  userData: string;
  /** Ends the program, because its main window was closed. */
  end(): void;
  /** Stops a browser that is still starting. */
  signal: AbortSignal;
}

/** Windows of our own where there is a screen and a browser for them; else any browser has to do. */
export async function openShell(options: ShellOptions): Promise<Shell> {
  const { args, access, pages, profile, userData, end, signal } = options;
  const canShow = hasDisplay() && !args.includes('--no-window');
  const program = canShow ? findBrowser() : null;
  if (program) {
    try {
      const spelling = new Spelling(browserProfile(userData));
      // Once it waits, the program is read, and that keeps the browser from being started.
      if (!spelling.isPrepared) await spelling.prepare();
      const onMainClosed = end;
      return await AppWindows.start({ program, access, profile, userData, onMainClosed, signal });
    } catch (error) {
      if (!signal.aborted) logError(`starting ${program}`, error);
    }
  }
  return new AnyBrowser(access, pages, canShow, userData);
}
