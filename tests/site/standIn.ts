/**
 * Stands in for the web site that serves Corvane to browsers: one core behind the site's paths, with an
 * account, a guest, and little space, slow or broken lines when asked. `npm run site` starts it for a
 * look; tests use `startSite` in `browser.ts`.
 */
import type { ChildProcess } from 'node:child_process';
import { execFileSync } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import {
  cpSync,
  createWriteStream,
  existsSync,
  mkdirSync,
  readFileSync,
  renameSync,
} from 'node:fs';
import { readdir, rm, stat } from 'node:fs/promises';
import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { pipeline } from 'node:stream/promises';
import { setTimeout as wait } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { BACKUPS_DIR, DATABASE_FILE } from '@main/store/campaignFiles';
import { MB } from '@shared/basics/bytes';
import type { RecentCampaign } from '@shared/shell/platformRequests';
import type { Asked } from '@shared/shell/questions';
import type { Account, AskedFiles, SiteAnswer } from '@shared/shell/site';
import { endCore, printed, startCore } from '../program';
import { CoreLine } from './coreLine';

export const MARA = { email: 'mara@example.org', password: 'lanternlight' };

/** So long a page can be without a line before it counts as closed. */
const GONE_MS = 1000;

const LIMIT_MB = 500;
const DELETED_MS = 7 * 24 * 60 * 60 * 1000;

const freePicture = path.join(import.meta.dirname, '..', 'example', 'pictures', 'hound.webp');
const FREE_PICTURE = { id: 'hound', kind: 'picture', title: 'A good dog', file: 'hound.webp' };

/** What can be wrong with the site; tests change it while it runs. */
interface Trouble {
  /** Room left in the account. */
  freeMb?: number;
  /** How long every answer takes longer. */
  slowMs?: number;
  /** Requests whose path begins so are answered with this status and no JSON; 0 drops the line. */
  broken?: { path: string; status: number };
}

interface Client {
  line: CoreLine;
  stream?: ServerResponse;
  /** Calls that the core is still busy with, the latest last. */
  calls: Call[];
}

interface Call {
  files?: string[];
  asked?: AskedFiles;
}

export class StandInSite {
  readonly trouble: Trouble = {};
  /** "POST /api/upload", in the order in which they came. */
  readonly requests: string[] = [];
  readonly #accounts = new Map<string, Account & { password: string }>();
  readonly #sessions = new Map<string, string>();
  readonly #clients = new Map<string, Client>();
  readonly #downloads = new Map<string, string>();
  /** Files that the core will write where it was told to save them. */
  readonly #saving = new Set<string>();
  readonly #opened: string;
  #openedRead = 0;
  /** The folder of a file that was saved, with its own part of the path. */
  readonly #savedIn: RegExp;
  #deleted: { id: string; name: string; deletedAt: string; goneAt: string; folder: string }[] = [];

  private constructor(
    private readonly home: string,
    private readonly core: ChildProcess,
    private readonly coreAddress: URL,
    private readonly server: http.Server,
  ) {
    this.#opened = path.join(home, 'opened.txt');
    this.#savedIn = new RegExp(`${path.join(home, '.site', 'saved')}/[\\w-]+/`, 'g');
    this.#accounts.set(MARA.email, { id: 'mara', guest: false, ...MARA });
    server.on('request', (request, response) => {
      this.#serve(request, response).catch((failure: Error) => {
        if (!response.headersSent) reply(response, 200, { ok: false, error: failure.message });
        else response.destroy();
      });
    });
  }

  /** `home` holds the campaigns of the account, and all that the site keeps. */
  static async start(home: string, port = 0): Promise<StandInSite> {
    const userData = path.join(home, '.site');
    mkdirSync(userData, { recursive: true });
    const core = startCore(userData, ['--no-window'], {
      PATH: `${path.join(import.meta.dirname, 'opened')}:${process.env.PATH}`,
      CV_FILES_IN: home,
      CV_OPENED: path.join(home, 'opened.txt'),
      XDG_DATA_HOME: path.join(userData, 'share'), // has the trash
    });
    const key = await printed(core, /http:\/\/localhost:\S+/);
    const [, base = ''] = /url=(\S+)/.exec((await fetch(key)).headers.get('refresh')!) ?? [];
    const server = http.createServer().listen(port);
    await once(server, 'listening');
    const site = new StandInSite(home, core, new URL(base, key), server);
    await site.#know();
    return site;
  }

  /** Lists the campaigns that lie there already. */
  async #know(): Promise<void> {
    const line = new CoreLine(this.coreAddress, 'site', 'site', () => {});
    for (const name of await readdir(this.home)) {
      const folder = path.join(this.home, name);
      if (!existsSync(path.join(folder, DATABASE_FILE))) continue;
      await line.ask('campaign:openRecent', { folder });
      await line.ask('campaign:close', undefined);
    }
    line.close();
  }

  get address(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}/app`;
  }

  /** As somebody does who signs out everywhere from another device. */
  signOutAll(): void {
    this.#sessions.clear();
  }

  async stop(): Promise<void> {
    for (const { line } of this.#clients.values()) line.close();
    this.server.close();
    this.server.closeAllConnections();
    await endCore(this.core);
  }

  async #serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url!, 'http://localhost');
    this.requests.push(`${request.method} ${url.pathname}`);
    const { slowMs = 0, broken } = this.trouble;
    if (slowMs) await wait(slowMs);
    if (broken && url.pathname.startsWith(broken.path)) {
      if (broken.status === 0) return void request.socket.destroy();
      request.resume();
      response.writeHead(broken.status, { 'Content-Type': 'text/html' }).end('<h1>Sorry</h1>');
      return;
    }
    const session = /cv-session=([\w-]+)/.exec(request.headers.cookie ?? '')?.[1] ?? '';
    const account = this.#accounts.get(this.#sessions.get(session) ?? '');
    if (!url.pathname.startsWith('/api/')) return this.#passOn(request, response, account);
    // No form of another page can send this header.
    if (!request.headers['x-cv-client'] && request.method !== 'GET') {
      return reply(response, 403, { ok: false, error: 'This is no page of Corvane.' });
    }
    const atDoor = DOOR[url.pathname];
    if (atDoor) return atDoor(this, request, response, account, session);
    if (!account) return reply(response, 401, { ok: false, error: 'Signed out' });
    if (url.pathname.startsWith('/api/call/')) {
      return reply(response, 200, await this.#call(request, url.pathname.slice(10)));
    }
    const answer = this.#answers[url.pathname.slice('/api/'.length)];
    if (answer) return answer(request, response, url);
    if (url.pathname.startsWith('/api/download/')) return this.#download(response, url);
    if (url.pathname.startsWith('/api/library/file/')) {
      return void response.end(readFileSync(freePicture));
    }
    reply(response, 404, { ok: false, error: 'There is no such thing here.' });
  }

  /** The page itself, and the files of the campaign for whoever is signed in. */
  async #passOn(request: IncomingMessage, response: ServerResponse, account?: Account) {
    const asked = request.url === '/app' ? '' : request.url!.slice(1);
    if (asked.startsWith('cv-asset/') && !account) return void response.writeHead(401).end();
    const { range } = request.headers;
    const passed = http.get(new URL(this.coreAddress.pathname + asked, this.coreAddress), {
      headers: range ? { range } : {},
    });
    const [answer] = (await once(passed, 'response')) as [IncomingMessage];
    response.writeHead(answer.statusCode!, answer.headers);
    await pipeline(answer, response);
  }

  enter(response: ServerResponse, account: Account & { password?: string }): void {
    const session = randomUUID();
    this.#sessions.set(session, account.email);
    response.setHeader('Set-Cookie', `cv-session=${session}; Path=/; HttpOnly; SameSite=Strict`);
    reply(response, 200, { ok: true, value: shown(account) });
  }

  find = (email: string) => this.#accounts.get(email);
  add(account: Account & { password: string }): void {
    for (const [email, { id }] of this.#accounts)
      if (id === account.id) this.#accounts.delete(email);
    this.#accounts.set(account.email, account);
  }
  leave = (session: string) => this.#sessions.delete(session);

  /** Each page has a line of its own to the core. */
  #clientOf(id: string, route = ''): Client {
    let client = this.#clients.get(id);
    if (!client) {
      const calls: Call[] = [];
      const hear = (name: string, value: unknown) => this.#hear(client!, name, value);
      client = { calls, line: new CoreLine(this.coreAddress, id, route, hear) };
      this.#clients.set(id, client);
    }
    return client;
  }

  async #hear(client: Client, name: string, value: unknown): Promise<void> {
    const asked = value as Asked;
    if (name === 'ask' && asked.about === 'files') {
      const answer = await this.#choose(client, asked.question);
      void client.line.ask('window:answer', { id: asked.id, answer });
    } else {
      client.stream?.write(`event: ${name}\ndata: ${JSON.stringify(value)}\n\n`);
    }
  }

  /** Where a desktop shows its file dialog. */
  async #choose(client: Client, question: Extract<Asked, { about: 'files' }>['question']) {
    const { kind, name, several, filters } = question;
    if (kind === 'folder') return { folder: this.home, paths: [this.home] };
    if (kind === 'save') {
      const folder = path.join(this.home, '.site', 'saved', randomUUID());
      mkdirSync(folder, { recursive: true });
      this.#saving.add(path.join(folder, name));
      return { folder, paths: [path.join(folder, name)] };
    }
    const withFiles = () => client.calls.findLast(({ files }) => files);
    // What else the page has just asked is answered soon: only the request behind the dialog waits for it.
    while (!withFiles() && client.calls.length > 1) await wait(5);
    const call = withFiles() ?? client.calls[0]!;
    if (call.files?.length) return { folder: path.dirname(call.files[0]!), paths: call.files };
    if (!call.files) call.asked = { multi: several, filters };
    return null;
  }

  async #call(request: IncomingMessage, channel: string): Promise<SiteAnswer> {
    const { input, files } = JSON.parse(await textOf(request)) as { input?: unknown } & Call;
    // Each device goes its own way.
    if (channel === 'window:popped') return { ok: true, value: [] };
    if (channel === 'campaign:trash') this.#keepDeleted((input as RecentCampaign).folder);
    const client = this.#clientOf(request.headers['x-cv-client'] as string);
    const call: Call = { files };
    client.calls.push(call);
    try {
      const answer: SiteAnswer = await client.line.ask(channel, input);
      const told = { ...answer, pick: call.asked, downloads: this.#newDownloads() };
      // Where a file lies on the site is nothing to anybody: it has its name.
      return JSON.parse(JSON.stringify(told).replaceAll(this.#savedIn, ''));
    } finally {
      client.calls.splice(client.calls.indexOf(call), 1);
    }
  }

  #newDownloads(): SiteAnswer['downloads'] {
    const saved = [...this.#saving].filter((file) => existsSync(file));
    for (const file of saved) this.#saving.delete(file);
    const opened = existsSync(this.#opened) ? readFileSync(this.#opened, 'utf8').split('\n') : [];
    const fresh = opened.slice(this.#openedRead, -1);
    this.#openedRead += fresh.length;
    const files = fresh.map((file) => (file.startsWith('file:') ? fileURLToPath(file) : file));
    return [...saved, ...files].map((file) => {
      const id = randomUUID();
      this.#downloads.set(id, file);
      const isFolder = path.extname(file) === '';
      return { url: `/api/download/${id}`, name: path.basename(file) + (isFolder ? '.zip' : '') };
    });
  }

  async #download(response: ServerResponse, url: URL): Promise<void> {
    const file = this.#downloads.get(path.basename(url.pathname))!;
    if (!(await stat(file)).isDirectory()) return void response.end(readFileSync(file));
    const zip = `${path.join(this.home, '.site', randomUUID())}.zip`;
    execFileSync('python3', [
      '-c',
      'import shutil,sys; shutil.make_archive(sys.argv[1][:-4], "zip", sys.argv[2])',
      zip,
      file,
    ]);
    response.end(readFileSync(zip));
  }

  #keepDeleted(folder: string): void {
    const id = randomUUID();
    const kept = path.join(this.home, '.site', 'deleted', id);
    cpSync(folder, kept, { recursive: true });
    const now = Date.now();
    this.#deleted.push({
      id,
      name: path.basename(folder),
      deletedAt: new Date(now).toISOString(),
      goneAt: new Date(now + DELETED_MS).toISOString(),
      folder,
    });
  }

  readonly #answers: Record<
    string,
    (request: IncomingMessage, response: ServerResponse, url: URL) => Promise<void> | void
  > = {
    events: (request, response, url) => {
      response.writeHead(200, { 'Content-Type': 'text/event-stream' }).write(':\n\n');
      const id = url.searchParams.get('client')!;
      const client = this.#clientOf(id, url.searchParams.get('route') ?? '');
      client.stream = response;
      request.on('close', () => {
        // The page was closed, unless only its line has dropped.
        setTimeout(() => {
          if (client.stream !== response) return;
          client.line.close();
          this.#clients.delete(id);
        }, GONE_MS);
      });
    },
    upload: async (request, response, url) => {
      reply(response, 200, { path: await this.#receive(request, url) });
    },
    space: async (_, response) => {
      const { limitMb, used } = await this.#storage();
      const free = (this.trouble.freeMb ?? limitMb) * MB - (this.trouble.freeMb ? 0 : used);
      reply(response, 200, { value: { free, limitMb } });
    },
    storage: async (_, response) => {
      reply(response, 200, { ok: true, value: await this.#storage() });
    },
    deleted: (_, response) => reply(response, 200, { ok: true, value: this.#deleted }),
    'deleted/restore': async (request, response) => {
      const { id } = JSON.parse(await textOf(request));
      const { folder } = this.#deleted.find((one) => one.id === id)!;
      this.#deleted = this.#deleted.filter((one) => one.id !== id);
      renameSync(path.join(this.home, '.site', 'deleted', id), folder);
      reply(response, 200, { ok: true, value: folder });
    },
    library: (_, response) => reply(response, 200, { ok: true, value: [FREE_PICTURE] }),
    'library/take': (_, response) => {
      const taken = path.join(this.home, '.site', path.basename(freePicture));
      cpSync(freePicture, taken);
      reply(response, 200, { ok: true, value: taken });
    },
    'free-campaign': (_, response) => reply(response, 200, { ok: true, value: null }),
    'campaign-upload': async (request, response, url) => {
      const file = await this.#receive(request, url);
      const { name } = path.parse(file);
      const isTaken = existsSync(path.join(this.home, name));
      const folder = path.join(this.home, isTaken ? `${name} again` : name);
      execFileSync('unzip', ['-q', '-o', file, '-d', folder]);
      const [only] = await readdir(folder);
      const isInside = !existsSync(path.join(folder, DATABASE_FILE));
      reply(response, 200, { ok: true, value: isInside ? path.join(folder, only!) : folder });
    },
  };

  async #receive(request: IncomingMessage, url: URL): Promise<string> {
    const folder = path.join(this.home, '.site', 'received', randomUUID());
    mkdirSync(folder, { recursive: true });
    const file = path.join(folder, path.basename(url.searchParams.get('name')!));
    await pipeline(request, createWriteStream(file));
    return file;
  }

  async #storage() {
    // The line of a page that was left may be closed before it has answered.
    const newest = [...this.#clients.values()].at(-1);
    const answer = await newest?.line.ask('profile:recent', undefined);
    const recent = answer?.ok ? (answer.value as RecentCampaign[]) : [];
    const campaigns = await Promise.all(
      recent.map(async ({ folder, name }) => {
        const backups = await sizeOf(path.join(folder, BACKUPS_DIR));
        return { folder, name, size: (await sizeOf(folder)) - backups, backups };
      }),
    );
    const used = campaigns.reduce((sum, { size }) => sum + size, 0);
    return { limitMb: LIMIT_MB, used, campaigns, uploads: 0 };
  }
}

type AtDoor = (
  site: StandInSite,
  request: IncomingMessage,
  response: ServerResponse,
  account: Account | undefined,
  session: string,
) => Promise<void> | void;

/** What is answered to whoever comes. */
const DOOR: Record<string, AtDoor> = {
  '/api/account': (_site, _request, response, account) =>
    reply(response, 200, { ok: true, value: account ? shown(account) : null }),
  '/api/sign-in': async (site, request, response) => {
    const { email, password } = JSON.parse(await textOf(request));
    const account = site.find(email);
    if (account?.password === password && password) return site.enter(response, account!);
    reply(response, 200, { ok: false, error: 'No account has this e-mail and password.' });
  },
  '/api/sign-up': async (site, request, response, guest) => {
    const { email, password } = JSON.parse(await textOf(request));
    if (site.find(email)) {
      return reply(response, 200, { ok: false, error: 'This e-mail has an account already.' });
    }
    const account = { id: guest?.id ?? randomUUID(), email, password, guest: false };
    site.add(account);
    site.enter(response, account);
  },
  '/api/guest': (site, _request, response) => {
    const id = randomUUID();
    const account = { id, email: id, password: '', guest: true };
    site.add(account);
    site.enter(response, account);
  },
  '/api/sign-out': (site, _request, response, _account, session) => {
    site.leave(session);
    reply(response, 200, { ok: true });
  },
};

const shown = ({ id, email, guest }: Account): Account => ({ id, email, guest });

function reply(response: ServerResponse, status: number, body: object): void {
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body));
}

async function textOf(request: IncomingMessage): Promise<string> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part as Buffer);
  return Buffer.concat(parts).toString();
}

async function sizeOf(folder: string): Promise<number> {
  const files = await readdir(folder, { recursive: true }).catch(() => []);
  const sizes = await Promise.all(
    files.map(async (file) => (await stat(path.join(folder, file)).catch(() => null))?.size ?? 0),
  );
  return sizes.reduce((sum, size) => sum + size, 0);
}

export const removeHome = (home: string) =>
  rm(home, { recursive: true, force: true, maxRetries: 20 });
