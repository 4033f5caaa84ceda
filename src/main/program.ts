import path from 'node:path';
import { Thumbnails } from '@main/pictures/thumbnails';
import { setPathRule } from '@shared/basics/filePath';
import { logError } from './basics/errorLog';
import { updateSite, version } from './basics/thisProgram';
import { accountFolder } from './basics/website';
import type { StartOptions } from './index';
import { Jobs } from './jobs/jobs';
import { openWaitingResults } from './jobs/waitingResults';
import { RuleBookLibrary } from './rulebooks/books/ruleBookLibrary';
import { booksInUse } from './rulebooks/books/shareBooks';
import { BookReads } from './rulebooks/entries/bookReads';
import { BookImport } from './rulebooks/import/bookImport';
import { openBooks } from './rulebooks/srdView';
import { receiveUploads, serveAssets, servePicturesToChoose } from './shell/assets';
import { type Answer, bridgeSocket, lastWords } from './shell/bridgeSocket';
import { browserProfile } from './shell/browser/findBrowser';
import type { Core } from './shell/core';
import { call } from './shell/dispatcher';
import { onlyIn } from './shell/filesIn';
import type { Instance } from './shell/instance';
import { KeyStore } from './shell/keyStore';
import type { Pages } from './shell/pages';
import { servePdfParts } from './shell/pdfParts';
import { closeCampaign, openCampaignIn } from './shell/platform/campaigns';
import { WindowQuestions } from './shell/platform/questions';
import { Spelling } from './shell/platform/spelling/spelling';
import type { Preferences } from './shell/preferences';
import type { ProfileStore } from './shell/profile';
import { PageRenderer } from './shell/rendering';
import { serveScreens } from './shell/screens';
import type { LocalServer, Routes } from './shell/server';
import type { Shell } from './shell/shell';
import { TypedTexts } from './shell/typedTexts';
import { Updater } from './shell/updater';
import { Windows } from './shell/windows';

/** A step of the end that takes longer than windows have for their last words is named in the log. */
const SLOW_MS = 12_000;

/** What is there before the rest of the program is. */
interface Started {
  userData: string;
  instance: Instance;
  profile: ProfileStore;
  preferences: Preferences;
  server: LocalServer;
  pages: Pages;
  shell: Shell;
}

/** The running Corvane: the core, what serves its windows, and how it ends. */
export class Program {
  readonly #started: Started;
  readonly #core: Core;
  readonly #updater: Updater;
  #ending: Promise<void> | undefined;

  constructor(started: Started, { bridge }: StartOptions) {
    const { userData, profile, preferences, pages, shell } = started;
    this.#started = started;
    const account = accountFolder();
    if (account) setPathRule(onlyIn(account));
    const core: Omit<Core, 'jobs'> = {
      campaign: null,
      userData,
      profile,
      preferences,
      typed: new TypedTexts(userData, pages),
      // A second data folder keeps its keys apart from those of the first.
      keys: new KeyStore(process.env.CV_USER_DATA ? `Corvane in ${userData}` : 'Corvane'),
      books: new RuleBookLibrary(userData),
      bookImport: new BookImport(),
      bookReads: new BookReads(userData),
      windows: new Windows(pages, shell, profile),
      questions: new WindowQuestions(pages),
      renderer: new PageRenderer(path.join(userData, 'hidden-browser')),
      spelling: new Spelling(browserProfile(userData)),
      restart: () => {
        this.#updater.startAgain();
        void this.end();
      },
      send: (event, value, to) => pages.send(event, value, to),
    };
    this.#core = Object.assign(core, { jobs: new Jobs(core, openWaitingResults(userData)) });
    core.bookImport.pickUp(this.#core.jobs.waiting());
    openBooks.list = () => booksInUse(core);
    // One that lost its connection for a while has missed how its jobs ended.
    pages.on('opened', () => this.#core.jobs.tell());
    this.#updater = new Updater({
      version,
      program: path.resolve(bridge, '..', '..', '..'),
      folder: path.join(userData, 'updates'),
      onReady: (newVersion) => this.#core.send('update-ready', newVersion),
    });
  }

  async open(options: StartOptions): Promise<void> {
    const { server, pages } = this.#started;
    if (options.campaign) await openCampaignIn(this.#core, options.campaign);
    const answer: Answer = (channel, input, page) => call(this.#core, channel, input, page.id);
    const routes = { ...(await this.#routes(options)), bridge: lastWords(pages, answer) };
    server.serve(routes, bridgeSocket(pages, answer));
    await this.#core.windows.show('');
    console.log(this.#started.shell.greeting());
    if (updateSite && !process.env.CV_USER_DATA) {
      this.#updater.check(updateSite).catch((error) => logError('looking for updates', error));
    }
  }

  /** Shows the main window to a second start; answers what that says in its terminal. */
  async comeForward(): Promise<string> {
    // A second start gets no answer then: it waits until this one is gone, and takes its place.
    await this.#ending;
    await this.#core.windows.show('');
    return this.#started.shell.greetingAgain();
  }

  /** Closes the windows, then the campaign. Nothing that was typed or is being copied is lost. */
  end(): Promise<void> {
    this.#ending ??= this.#end();
    return this.#ending;
  }

  /** One step that fails, on a full disk perhaps, keeps none of the others from being done. */
  async #end(): Promise<void> {
    const { profile, server, shell, instance } = this.#started;
    const { jobs, books, windows, renderer, spelling, typed } = this.#core;
    const steps = [
      () => jobs.endAll(),
      () => windows.closeAll(),
      () => closeCampaign(this.#core),
      () => profile.written(),
      () => books.written(),
      () => jobs.written(),
      () => typed.written(),
      () => renderer.end(),
      () => shell.end(),
      () => spelling.save(),
      () => server.close(),
      () => this.#updater.install(),
      () => instance.close(),
    ];
    for (const step of steps) {
      const slow = setTimeout(() => logError('ending', `This takes long: ${step}`), SLOW_MS);
      try {
        await step();
      } catch (error) {
        logError('ending', error);
      }
      clearTimeout(slow);
    }
    // A page that is still open in somebody's browser would keep this process alive.
    process.exit();
  }

  async #routes({ screens }: StartOptions): Promise<Routes> {
    const { userData, shell } = this.#started;
    const thumbnails = new Thumbnails(path.join(userData, 'thumbs'));
    return {
      'cv-asset': serveAssets(this.#core, thumbnails),
      'file-picture': servePicturesToChoose(this.#core.questions, thumbnails),
      'pdf-parts': servePdfParts(),
      upload: receiveUploads(path.join(userData, 'uploads')),
      '': typeof screens === 'string' ? serveScreens(screens) : await screens(shell.base),
    };
  }
}
