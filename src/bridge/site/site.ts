import type { AnswerEnvelope } from '@shared/basics/contract';
import { type Account, type AskedFiles, SIGN_UP, type SiteAnswer } from '@shared/shell/site';
import { routeFor } from '@shared/shell/windowKinds';
import type { Bridge } from '../index';
import { keepPage } from '../outsideLinks';
import { openWindow } from '../popUps';
import { chooseFiles, packed } from './chooseFiles';
import { HeldCalls } from './heldCalls';
import { SiteEvents } from './siteEvents';
import { refusal, tooLittleSpace, uploadWithProgress } from './uploads';

const GUEST_NO_FILES =
  'A guest can’t add files. Create a free account: what you made here comes along.';

/** Requests whose files are rule books. */
const BOOK_IMPORT_CHANNELS = ['homebrew:choose'];

/** Who leaves a page can't wait for what it sends. More than this a browser doesn't send on then. */
const LAST_WORDS_MAX = 60_000;

/** A page whose core is run by a web site. */
export class Site {
  readonly #clientId = crypto.randomUUID();
  readonly #headers = { 'X-CV-Client': this.#clientId };
  readonly #held = new HeldCalls();
  readonly #events = new SiteEvents(
    `/api/events?client=${this.#clientId}&route=${encodeURIComponent(location.hash.slice(1))}`,
    () => void this.#catchUp(),
  );
  #isGuest = false;
  #isLeaving = false;
  /** Files that were asked for when it was too late to let them be chosen. */
  readonly #asked = new Map<string, AskedFiles>();

  constructor() {
    keepPage((address) => open(address, '_blank', 'noopener'));
    addEventListener('pagehide', () => {
      this.#isLeaving = true;
    });
    addEventListener('pageshow', () => {
      this.#isLeaving = false;
    });
    this.#events.on('open-window', (route) => void openWindow(route, location.hostname));
  }

  readonly on = this.#events.on.bind(this.#events);

  /** As a connection to a core on this computer is asked. */
  ask = (channel: string, input: unknown): Promise<AnswerEnvelope> => this.invoke(channel, input);

  members(): Pick<Bridge, 'invoke' | 'pathForFile' | 'web'> {
    return {
      invoke: this.invoke,
      pathForFile: (file) => {
        if (!this.#isGuest) return this.#upload(file);
        dispatchEvent(new Event(SIGN_UP));
        return new Promise(() => {}); // what wanted the file goes no further
      },
      web: { request: this.#request, enter: this.#enter },
    };
  }

  invoke = async (channel: string, input?: unknown, files?: string[]): Promise<AnswerEnvelope> => {
    const route = routeFor(channel, input);
    if (route !== undefined) return openWindow(route, location.hostname);

    const known = this.#asked.get(channel);
    this.#asked.delete(channel);
    const first: SiteAnswer = known
      ? { ok: true, pick: known }
      : await this.#call(channel, { input, files });
    const answer = first.pick ? await this.#withFiles(channel, input, first.pick) : first;
    for (const { url, name } of answer.downloads ?? []) save(url, name);
    return answer.ok ? { ok: true, value: answer.value ?? null } : answer;
  };

  async #withFiles(channel: string, input: unknown, pick: AskedFiles): Promise<SiteAnswer> {
    if (this.#isGuest) return { ok: false, error: GUEST_NO_FILES };
    // A browser opens its file dialog only for a click, and soon forgets one on a slow line.
    if (navigator.userActivation?.isActive === false) {
      this.#asked.set(channel, pick);
      return { ok: false, error: 'The website took a while. Press again to choose the files.' };
    }
    try {
      let files = await chooseFiles(pick);
      if (BOOK_IMPORT_CHANNELS.includes(channel)) files = await Promise.all(files.map(packed));
      await this.#checkSpace(files);
      const paths = await Promise.all(files.map((file) => this.#upload(file)));
      return await this.#call(channel, { input, files: paths });
    } catch (failure) {
      return { ok: false, error: (failure as Error).message };
    }
  }

  async #call(channel: string, body: object): Promise<SiteAnswer> {
    const text = JSON.stringify(body);
    let response: Response;
    try {
      response = await fetch(`/api/call/${channel}`, {
        method: 'POST',
        headers: { ...this.#headers, 'Content-Type': 'application/json' },
        body: text,
        keepalive: (this.#isLeaving || document.hidden) && text.length < LAST_WORDS_MAX,
      });
    } catch {
      // Who leaves a page ends its requests. Nothing there may take that for a failure and act on it.
      if (this.#isLeaving) return new Promise(() => {});
      return { ok: false, error: 'The connection to the website dropped. Try again in a moment.' };
    }
    if (response.status === 401) {
      await this.#held.hold(channel, body);
      return this.#call(channel, body);
    }
    return readAnswer(response);
  }

  async #checkSpace(files: File[]): Promise<void> {
    const space = await fetch('/api/space', { headers: this.#headers })
      .then((response) => response.json())
      .catch(() => null);
    const sentence = space?.value && tooLittleSpace(files, space.value);
    if (sentence) throw new Error(sentence);
  }

  async #upload(file: File): Promise<string> {
    const address = `/api/upload?name=${encodeURIComponent(file.name)}`;
    const { status, text } = await uploadWithProgress(address, file, this.#headers);
    if (status === 401) {
      await this.#held.hold('campaign:info', {});
      return this.#upload(file);
    }
    const { path, error } = parsed(text) as { path?: string; error?: string };
    if (path) return path;
    throw new Error(error || refusal(file.name, status));
  }

  /** A request to the site itself: read without a body, sent with one; a file is uploaded. */
  #request = async (path: string, body?: object): Promise<unknown> => {
    const headers = { 'X-CV-Client': 'web' };
    let answer: { ok?: boolean; value?: unknown; error?: string };
    if (body instanceof File) {
      const { status, text } = await uploadWithProgress(path, body, headers);
      answer = parsed(text);
      if (!answer.ok && !answer.error && status !== 200) answer.error = refusal(body.name, status);
    } else {
      const sent = body && {
        method: 'POST',
        headers: { ...headers, 'Content-Type': 'application/json' },
        body: JSON.stringify(body),
      };
      const response = await fetch(path, sent ?? { headers }).catch(() => {
        throw new Error('The connection to the website dropped. Try again in a moment.');
      });
      answer = await readAnswer(response);
    }
    if (answer.ok) return answer.value ?? null;
    throw new Error(
      answer.error || (body instanceof File ? 'The upload failed' : 'Something went wrong'),
    );
  };

  async #catchUp(): Promise<void> {
    this.#events.tell('changed', null);
    const jobs = await this.invoke('jobs:list');
    if (jobs.ok) this.#events.tell('jobs', jobs.value);
  }

  /** To be called once it is known who is signed in, before anything is shown. */
  #enter = async ({ id, guest }: Account): Promise<void> => {
    this.#isGuest = guest;
    this.#events.openAgain();
    for (const { channel, body } of this.#held.enter(id)) await this.#call(channel, body);
  };
}

async function readAnswer(response: Response): Promise<SiteAnswer> {
  const answer = parsed(await response.text().catch(() => ''));
  if (typeof answer.ok === 'boolean') return answer as unknown as SiteAnswer;
  return {
    ok: false,
    error: `The website did not answer properly (error ${response.status}). Try again in a moment.`,
  };
}

/** What is no JSON has nothing in it. */
function parsed(text: string): Record<string, never> {
  try {
    return Object(JSON.parse(text));
  } catch {
    return {};
  }
}

/** Hands a file to the browser to save. */
function save(url: string, name: string): void {
  const link = document.createElement('a');
  link.href = url;
  link.download = name;
  link.click();
}
