import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { logError, openErrorLog } from './basics/errorLog';
import { keepHeapSmall } from './basics/heap';
import type { Program } from './program';
import { Instance } from './shell/instance';
import { lastAddress } from './shell/lastAddress';
import { openShell } from './shell/openShell';
import { Pages } from './shell/pages';
import { builtFiles, firstPage } from './shell/screens';
import { LocalServer, type Route } from './shell/server';
import { perUserFolder } from './shell/system';

export interface StartOptions {
  /** What was typed behind `npm start --`. "--no-window" prints an address in place of a window. */
  args: string[];
  /** The folder with the built screens, or what else serves them, below addresses that begin so. */
  screens: string | ((base: string) => Promise<Route>);
  /** The built bridge, first script of every page. */
  bridge: string;
  /** The folder of a campaign that is opened at once. */
  campaign?: string;
  /** Whether the sources have changed since all this was built. Asked while the browser starts. */
  isOutdated?: () => boolean;
}

/**
 * Starts Corvane, or brings forward the one that runs already. Answers whether it did: what is outdated ends
 * before anything of it shows, and has to be built first.
 */
export async function start(options: StartOptions): Promise<boolean> {
  keepHeapSmall();
  const userData = process.env.CV_USER_DATA || perUserFolder();
  mkdirSync(userData, { recursive: true, mode: 0o700 });
  openErrorLog(path.join(userData, 'logs'));
  process.on('uncaughtException', (error) => logError('the core', error));
  process.on('unhandledRejection', (error) => logError('the core', error));

  const instance = await Instance.claim(userData, async () => (await program).comeForward());
  if (typeof instance === 'string') {
    console.log(instance);
    return true;
  }

  const end = async () => (await program).end();
  const program = prepare(options, userData, instance, end);
  process.once('SIGINT', end).once('SIGTERM', end);
  try {
    await (await program).open(options);
    return true;
  } catch (failure) {
    if (failure !== OUTDATED) throw failure;
    process.off('SIGINT', end).off('SIGTERM', end);
    instance.close();
    return false;
  }
}

const OUTDATED = new Error('Corvane has to be built first.');

async function prepare(
  options: StartOptions,
  userData: string,
  instance: Instance,
  end: () => void,
): Promise<Program> {
  const { port, appHost } = lastAddress(userData);
  const server = await LocalServer.listen(port, appHost);
  const { access } = server;
  const pages = new Pages();
  process.on('uncaughtException', (error) => pages.send('went-wrong', error.message));

  // The browser takes the longest. So nothing is loaded before it starts that it can do without, and
  // the rest of the program is read meanwhile.
  const openProfile = import('./shell/profile').then((rest) => new rest.ProfileStore(userData));
  const openPrefs = import('./shell/preferences').then((rest) => rest.openPreferences(userData));
  server.serveFirst(firstPage(options, openPrefs, access));
  const { args, isOutdated, screens } = options;
  if (typeof screens === 'string') access.openFiles = builtFiles(screens);
  const outdated = new AbortController();
  const { signal } = outdated;
  const opening = openShell({ args, access, pages, profile: openProfile, userData, end, signal });
  if (isOutdated?.()) {
    outdated.abort();
    server.close();
    await opening;
    throw OUTDATED;
  }
  const [shell, profile, preferences, { Program }] = await Promise.all([
    opening,
    openProfile,
    openPrefs,
    import('./program'),
  ]);
  profile.setAddress(access);
  return new Program({ userData, instance, profile, preferences, server, pages, shell }, options);
}
