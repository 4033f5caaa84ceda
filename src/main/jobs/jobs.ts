import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { logError } from '@main/basics/errorLog';
import { sentenceOf } from '@main/basics/faults';
import { version } from '@main/basics/thisProgram';
import type { Campaign } from '@main/campaign';
import type { Core } from '@main/shell/core';
import type { JobView, Started } from '@shared/jobs/job';
import type { JobKind, JobResult } from '@shared/jobs/kinds';
import { Job } from './job';
import { stillGood, type WaitingResults } from './waitingResults';

/** So often the windows hear how far jobs are, and what these have written into the campaign. */
const TELL_MS = 100;
const TELL_CHANGES_MS = 1000;
/** So long whoever waits for a job without a result can hear that it is done. */
const HEARD_MS = 2000;
/** So long a stopped job has to clear away what is half-made. Then nobody waits for it any more. */
const CLEARING_MS = 400;

interface JobStart<Kind extends JobKind> {
  /** The request that starts such jobs. */
  kind: Kind;
  /** What is being done: "Packing the campaign". */
  title: string;
  /** The campaign it belongs to and ends with; null when it belongs to the program. */
  campaign: Campaign | null;
  /** Who starts the same thing again, by a double click perhaps, joins the job that runs. */
  key?: string;
  /** What the list of jobs says of a result that waits: "Saved among the exports: Vessary.zip". */
  done?: (result: JobResult<Kind>) => string;
  /** Hears what waited until now, and has a newer result in its place: a file of it can go. */
  replaced?: (before: JobResult<Kind>) => void;
  /** Stopped, it still ends with a result: with what there is by then. Its work has to see to that. */
  endsEarly?: boolean;
}

interface Entry {
  view: JobView;
  endsEarly?: boolean;
  /** The folder of its campaign: a result still waits when that is opened again. */
  folder: string | null;
  result?: unknown;
  stop(): void;
  /** Settles when the work has ended, whatever came of it. */
  over: Promise<void>;
}

/**
 * Work that may take over a second is a job. It goes on when the page that asked for it is gone, every
 * window shows how far it is and can stop it, and its result waits until somebody takes it.
 *
 * The request that starts a job answers `Started`, with the type of what the job ends with:
 *
 *     'books:read': request(z.object({ file: FilePath })).answers<Started<Draft>>(),
 *
 * Its handler starts the job, and is done with that:
 *
 *     'books:read': ({ file }, { core, campaign }) =>
 *       core.jobs.start(
 *         { kind: 'books:read', key: file, title: `Reading ${basename(file)}`, campaign },
 *         async (job) => {
 *           const pages = await job.worker('books:pages', { file }, (page) => campaign.keep(page));
 *           job.progress('Asking the AI', 1, 2);
 *           return ask(pages, job.signal);
 *         },
 *       ),
 *
 * - What computes is a function in `tasks.ts`, and runs in a thread that ends with the job.
 * - `job.signal` goes to whatever is waited for. What is half-made when it aborts, a `finally` clears
 *   away; what was saved by then counts.
 * - The work uses the `campaign` that its handler was given. It refuses every edit once it's closed.
 * - A question to the game master ends a job: the answer starts the next one.
 * - Results are kept as JSON, also when the program ends.
 *
 * What screens do with jobs stands in `src/renderer/store/jobs.ts`.
 */
export class Jobs {
  readonly #core: Pick<Core, 'campaign' | 'send'>;
  readonly #kept: WaitingResults | undefined;
  readonly #entries = new Map<string, Entry>();
  /** Stopped, and still clearing away. */
  readonly #stopped = new Set<Entry>();
  readonly #ended = new WeakSet<Campaign>();
  #telling: NodeJS.Timeout | undefined;
  #tellingChanges: NodeJS.Timeout | undefined;
  readonly #toldWrites = new WeakMap<Campaign, number>();

  /** `kept` holds the results that waited when the program ended. */
  constructor(core: Pick<Core, 'campaign' | 'send'>, kept?: WaitingResults) {
    this.#core = core;
    this.#kept = kept;
    for (const waiting of kept ? stillGood(kept.value) : []) {
      this.#entries.set(waiting.view.id, { ...waiting, stop() {}, over: Promise.resolve() });
    }
  }

  start<Kind extends JobKind>(
    { kind, title, campaign, key, done, replaced, endsEarly }: JobStart<Kind>,
    work: (job: Job) => Promise<JobResult<Kind>>,
  ): Started<JobResult<Kind>> {
    if (campaign && this.#ended.has(campaign)) throw new Error('The campaign is being closed');
    const folder = campaign?.folder ?? null;
    const same = key === undefined ? [] : this.#like(kind, key, folder);
    const running = same.find(({ view }) => view.state === 'running');
    if (running) return { jobId: running.view.id };
    // What failed is tried again: nobody needs to hear of it any more.
    for (const { view } of same) if (view.state === 'failed') this.#entries.delete(view.id);

    const id = randomUUID();
    const job = new Job({ id, kind, key: key ?? null, title }, () => this.#tellSoon());
    const run = async () => {
      try {
        const result = await work(job);
        if (this.#stopped.has(entry)) return;
        // What waited since the last time has a newer one in its place.
        const before = same.filter(({ view }) => this.#entries.delete(view.id));
        const text = done?.(result) ?? (result === undefined ? '' : 'Done');
        this.#end(entry, 'done', text, result);
        for (const { result } of before) if (result) replaced?.(result as JobResult<Kind>);
      } catch (failure) {
        if (this.#stopped.has(entry)) return;
        logError(kind, failure);
        this.#end(entry, 'failed', sentenceOf(failure, title));
      }
    };
    const entry: Entry = {
      view: job.view,
      endsEarly,
      folder,
      stop: () => job.stop(),
      over: Promise.resolve(),
    };
    this.#entries.set(id, entry);
    this.tell();
    entry.over = run();
    return { jobId: id };
  }

  /** Those of the open campaign and of the program as they are now, in the order in which they were started. */
  list(): JobView[] {
    return [...this.#entries.values()]
      .filter(({ folder }) => !folder || folder === this.#core.campaign?.folder)
      .map(({ view }) => ({ ...view }));
  }

  /** The results that wait, those of other campaigns too. */
  waiting(): { view: JobView; result: unknown }[] {
    return [...this.#entries.values()].flatMap(({ view, result }) =>
      view.state === 'done' ? { view, result } : [],
    );
  }

  /** Whoever waits for the job hears at once that nothing comes of it, unless it ends early. */
  stop(id: string): void {
    const entry = this.#entries.get(id);
    if (entry?.view.state !== 'running') return;
    if (entry.endsEarly) {
      const stopping = { text: 'Stopping…', isStopping: true, part: null, leftMs: null };
      Object.assign(entry.view, stopping);
      entry.stop();
      this.tell();
    } else this.#cut(entry);
  }

  #cut(entry: Entry): void {
    this.#entries.delete(entry.view.id);
    this.#stopped.add(entry);
    void entry.over.then(() => this.#stopped.delete(entry));
    entry.stop();
    this.tell();
  }

  /** The result of a finished job, which goes on waiting. */
  result(id: string): { result: unknown } | null {
    const entry = this.#entries.get(id);
    return entry?.view.state === 'done' ? { result: entry.result } : null;
  }

  /** The same, and now nobody else gets it. A job that failed is only put away. */
  take(id: string): { result: unknown } | null {
    const taken = this.result(id);
    if (this.#entries.get(id)?.view.state === 'running') return null;
    if (this.#entries.delete(id)) {
      this.#keep();
      this.tell();
    }
    return taken;
  }

  /**
   * Stops the jobs of a campaign that is about to be closed. Ends when they have cleared away what was
   * half-made, or soon; answers what was being done.
   */
  async endWith(campaign: Campaign): Promise<string[]> {
    this.#ended.add(campaign);
    const ending = this.#running().filter(({ folder }) => folder === campaign.folder);
    for (const entry of ending) this.#cut(entry);
    await this.cleared(CLEARING_MS);
    return ending.map(({ view }) => view.title);
  }

  /** Stops all jobs, because the program ends. Nobody is there to be told, so the next start says it. */
  endAll(): void {
    for (const entry of this.#running()) {
      this.#cut(entry);
      Object.assign(entry.view, { state: 'failed', text: 'Stopped, because Corvane was closed' });
      this.#entries.set(entry.view.id, entry);
    }
    this.#keep();
  }

  /** Ends when every job that was stopped has cleared away what was half-made, or after that time. */
  async cleared(withinMs: number): Promise<void> {
    const timer = new AbortController();
    await Promise.race([
      Promise.all([...this.#stopped].map(({ over }) => over)),
      wait(withinMs, undefined, { signal: timer.signal }).catch(() => {}),
    ]);
    timer.abort();
  }

  /** The folder of a campaign has another name: what waits there goes along. */
  moved(from: string, to: string): void {
    for (const entry of this.#entries.values()) if (entry.folder === from) entry.folder = to;
    this.#keep();
  }

  /** Tells every window which jobs there are, also when another campaign has been opened. */
  tell(): void {
    clearTimeout(this.#telling);
    this.#telling = undefined;
    this.#core.send('jobs', this.list(), EVERY_WINDOW);
  }

  #running(): Entry[] {
    return [...this.#entries.values()].filter(({ view }) => view.state === 'running');
  }

  #like(kind: string, key: string, folder: string | null): Entry[] {
    return [...this.#entries.values()].filter(
      ({ view, ...entry }) => view.kind === kind && view.key === key && entry.folder === folder,
    );
  }

  #end(entry: Entry, state: 'done' | 'failed', text: string, result?: unknown): void {
    Object.assign(entry.view, { state, text, part: null, leftMs: null });
    entry.result = result;
    this.#keep();
    this.tell();
    this.#tellChanges();
    if (state === 'done' && result === undefined) {
      setTimeout(() => this.take(entry.view.id), HEARD_MS).unref();
    }
  }

  /** A result may have taken an hour, or cost money: it outlasts the program, and so does a failure. */
  #keep(): void {
    const results = [...this.#entries.values()]
      .filter(({ view, result }) => view.state === 'failed' || result !== undefined)
      .map(({ view, folder, result }) => ({ view, folder, result }));
    this.#kept
      ?.change(() => ({ version, results }))
      .catch((failure) => logError('keeping results', failure));
  }

  /** Ends when everything that waits is on the disk. */
  async written(): Promise<void> {
    await this.#kept?.written();
  }

  #tellSoon(): void {
    this.#telling ??= setTimeout(() => this.tell(), TELL_MS);
    this.#tellingChanges ??= setTimeout(() => this.#tellChanges(), TELL_CHANGES_MS);
  }

  /** Requests tell by themselves what they have changed. What a job changes, nobody has asked for. */
  #tellChanges(): void {
    clearTimeout(this.#tellingChanges);
    this.#tellingChanges = undefined;
    const { campaign } = this.#core;
    if (!campaign || this.#toldWrites.get(campaign) === campaign.log.writes) return;
    this.#toldWrites.set(campaign, campaign.log.writes);
    this.#core.send('changed', null, EVERY_WINDOW);
  }
}

const EVERY_WINDOW = { except: '' };
