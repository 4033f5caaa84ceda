import type { TaskInput, TaskName, TaskOutput, TaskPiece } from '@main/shell/tasks';
import type { JobView } from '@shared/jobs/job';
import { runTask } from './runTask';

/** Before this, nobody can say how long the rest will take. */
const GUESS_AFTER_MS = 2000;

/** What the work of a job holds in its hands. */
export class Job {
  readonly #stopping = new AbortController();
  readonly #tell: () => void;
  /** Where it began: work that goes on where it was stopped doesn't begin at 0. */
  #from: { atMs: number; part: number } | undefined;
  readonly view: JobView;

  constructor(view: Pick<JobView, 'id' | 'kind' | 'key' | 'title'>, tell: () => void) {
    this.view = { ...view, state: 'running', text: '', part: 0, leftMs: null };
    this.#tell = tell;
  }

  /** Aborts when the game master, the end of the campaign or that of the program stops the job. */
  get signal(): AbortSignal {
    return this.#stopping.signal;
  }

  stop(): void {
    this.#stopping.abort();
  }

  /** Says what is being done now, and how much of all there is to do. Fails once the job is stopped. */
  progress(text: string, done?: number, of?: number): void {
    this.signal.throwIfAborted();
    Object.assign(this.view, { text, part: null, leftMs: null });
    if (done !== undefined && of) {
      this.view.part = Math.min(done / of, 1);
      this.view.leftMs = this.#leftMs(this.view.part);
    }
    this.#tell();
  }

  /**
   * Runs one of `tasks.ts` in a thread of its own, which ends with the job. `give` gets the pieces that
   * the task hands over on its way.
   */
  worker<Name extends TaskName>(
    task: Name,
    input: TaskInput<Name>,
    give: (piece: TaskPiece<Name>) => void = () => {},
  ): Promise<TaskOutput<Name>> {
    const progress = this.progress.bind(this);
    const running = runTask({ task, input }, { progress, give: give as () => void }, this.signal);
    return running as Promise<TaskOutput<Name>>;
  }

  #leftMs(part: number): number | null {
    this.#from ??= { atMs: Date.now(), part };
    const tookMs = Date.now() - this.#from.atMs;
    const made = part - this.#from.part;
    return tookMs < GUESS_AFTER_MS || made <= 0 ? null : (tookMs / made) * (1 - part);
  }
}

/** For work that is over in a moment, or shown in some other way. */
export const unseenJob = (): Job => new Job({ id: '', kind: '', key: null, title: '' }, () => {});
