import { mkdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { bridgeSocket } from './shell/bridgeSocket';
import type { Core } from './shell/core';
import { call } from './shell/dispatcher';
import { logError, openErrorLog } from './shell/errorLog';
import { KeyStore } from './shell/keyStore';
import { Pages } from './shell/pages';
import { WindowQuestions } from './shell/platform/questions';
import { ProfileStore } from './shell/profile';
import { serveScreens } from './shell/screens';
import { listen } from './shell/server';
import { perUserFolder } from './shell/system';
import { Windows } from './shell/windows';

export interface StartOptions {
  /** What was typed behind `npm start --`. */
  args: string[];
  /** The folder with the built screens. */
  screens: string;
  /** The built bridge, first script of every page. */
  bridge: string;
}

/** Starts Corvane. */
export async function start({ screens, bridge }: StartOptions): Promise<void> {
  const userData = process.env.CV_USER_DATA || perUserFolder();
  mkdirSync(userData, { recursive: true, mode: 0o700 });

  openErrorLog(path.join(userData, 'logs'));

  const pages = new Pages();
  const core: Core = {
    campaign: null,
    userData,
    profile: new ProfileStore(userData),
    keys: new KeyStore(),
    windows: new Windows(),
    questions: new WindowQuestions(pages),
    send: (event, value, to) => pages.send(event, value, to),
  };
  const script = await readFile(bridge);

  const { access } = await listen(
    {
      'bridge.js': (_request, response) => {
        response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8' }).end(script);
      },
      '': serveScreens(screens),
    },
    bridgeSocket(pages, (channel, input, page) => call(core, channel, input, page.id)),
    (error) => logError('server', error),
  );
  console.log(`Corvane is running. Open this address in a browser of this computer; it works once:
${access.oneTimeAddress()}`);
}
