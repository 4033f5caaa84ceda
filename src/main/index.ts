import { mkdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { AnyBrowser } from './shell/anyBrowser';
import { receiveUploads, serveAssets, servePicturesToChoose } from './shell/assets';
import { bridgeSocket } from './shell/bridgeSocket';
import { AppWindows } from './shell/browser/appWindows';
import { findBrowser } from './shell/browser/findBrowser';
import type { Core } from './shell/core';
import { call } from './shell/dispatcher';
import { logError, openErrorLog } from './shell/errorLog';
import { Instance } from './shell/instance';
import { KeyStore } from './shell/keyStore';
import { Pages } from './shell/pages';
import { closeCampaign, openFolder } from './shell/platform/campaigns';
import { WindowQuestions } from './shell/platform/questions';
import { ProfileStore } from './shell/profile';
import { PageRenderer } from './shell/rendering';
import { serveScreens } from './shell/screens';
import { LocalServer } from './shell/server';
import type { Shell } from './shell/shell';
import { hasDisplay, perUserFolder } from './shell/system';
import { updateSite, version } from './shell/thisProgram';
import { Thumbnails } from './shell/thumbnails';
import { Updater } from './shell/updater';
import { Windows } from './shell/windows';
import { backupsFinished } from './store/copies';

export interface StartOptions {
  /** What was typed behind `npm start --`. "--no-window" prints an address in place of a window. */
  args: string[];
  /** The folder with the built screens. */
  screens: string;
  /** The built bridge, first script of every page. */
  bridge: string;
  /** The folder of a campaign that is opened at once. */
  campaign?: string;
}

/** Starts Corvane, or brings forward the one that runs already. */
export async function start({ args, screens, bridge, campaign }: StartOptions): Promise<void> {
  const userData = process.env.CV_USER_DATA || perUserFolder();
  mkdirSync(userData, { recursive: true, mode: 0o700 });
  openErrorLog(path.join(userData, 'logs'));
  process.on('uncaughtException', (error) => logError('the core', error));
  process.on('unhandledRejection', (error) => logError('the core', error));

  const claimed = await Instance.claim(userData, async () => {
    await windows.show('');
    return shell.greeting();
  });
  if (typeof claimed === 'string') return console.log(claimed);
  const instance = claimed;

  const profile = new ProfileStore(userData);
  const server = await LocalServer.listen(profile.port);
  profile.port = server.access.port;
  const pages = new Pages();
  const shell = await openShell();
  const windows = new Windows(pages, shell, profile);
  const core: Core = {
    campaign: null,
    userData,
    profile,
    // A second data folder keeps its keys apart from those of the first.
    keys: new KeyStore(process.env.CV_USER_DATA ? `Corvane in ${userData}` : 'Corvane'),
    windows,
    questions: new WindowQuestions(pages),
    renderer: new PageRenderer(path.join(userData, 'hidden-browser')),
    restart: () => {
      updater.startAgain();
      void end();
    },
    send: (event, value, to) => pages.send(event, value, to),
  };
  let isEnding = false;
  const updater = new Updater({
    version,
    program: path.resolve(screens, '..', '..'),
    folder: path.join(userData, 'updates'),
    onReady: (newVersion) => core.send('update-ready', newVersion),
  });

  const thumbnails = new Thumbnails(path.join(userData, 'thumbs'));
  const bridgeScript = await readFile(bridge);
  server.serve(
    {
      'bridge.js': (_request, response) => {
        response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8' });
        response.end(bridgeScript);
      },
      'cv-asset': serveAssets(core, thumbnails),
      'file-picture': servePicturesToChoose(core.questions, thumbnails),
      upload: receiveUploads(path.join(userData, 'uploads')),
      '': serveScreens(screens),
    },
    bridgeSocket(pages, (channel, input, page) => call(core, channel, input, page.id)),
  );
  process.once('SIGINT', end).once('SIGTERM', end);
  if (campaign) await openFolder(core, campaign);
  await windows.show('');
  console.log(shell.greeting());
  if (updateSite && !process.env.CV_USER_DATA) {
    updater.check(updateSite).catch((failure) => logError('looking for updates', failure));
  }

  async function openShell(): Promise<Shell> {
    const program = args.includes('--no-window') || !hasDisplay() ? null : findBrowser();
    const { access } = server;
    if (program) {
      try {
        return await AppWindows.start({ program, access, profile, userData, onMainClosed: end });
      } catch (error) {
        logError(`starting ${program}`, error);
      }
    }
    return new AnyBrowser(access, pages, hasDisplay() && !args.includes('--no-window'));
  }

  async function end(): Promise<void> {
    if (isEnding) return;
    isEnding = true;
    await windows.closeAll();
    await closeCampaign(core);
    await backupsFinished();
    await profile.written();
    await core.renderer.end();
    await shell.end();
    server.close();
    instance.close();
    await updater.install().catch((failure) => logError('installing the update', failure));
    // A page that is still open in somebody's browser would keep this process alive.
    process.exit();
  }
}
