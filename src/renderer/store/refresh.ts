import type { CampaignInfo } from '@shared/store/campaignInfo';
import { callChannel } from './callChannel';
import { resetCampaign, resetRulesLists } from './campaignReset';
import { keepIfEqual } from './keepIfEqual';
import { askAll, comeWithin, type Show } from './questions';
import type { WindowState } from './useWindow';
import { type AnyLoader, type ViewName, type Views, views } from './views';

interface Question {
  name: ViewName;
  input: unknown;
}

interface Reply {
  name: ViewName;
  value: unknown;
  /** Why there is no value. */
  error?: Error;
}

/**
 * So long the window waits for what only some part of it shows, to show all at once. An answer that
 * takes longer, such as the size of a folder, comes by itself.
 */
const TOGETHER_MS = 300;

/**
 * Makes the function that reloads what the window shows. It may be called at any time, also while an
 * earlier call still runs: each call ends when something at least as new as itself is stored, and
 * answers whether that worked.
 */
export function makeRefresh(
  get: () => WindowState,
  set: (change: Partial<WindowState>) => void,
): () => Promise<boolean> {
  let lastStarted = 0;
  let lastStored = 0;
  let newest = Promise.resolve(true);
  let lastCampaign = '';
  let lastHomebrew = '';

  function refresh(): Promise<boolean> {
    newest = load(++lastStarted);
    return newest;
  }

  /** A newer refresh has begun. It will show at least what this one could. */
  const isOvertaken = (number: number) => number < lastStarted;
  /** What a newer refresh loaded is shown already. */
  const isLate = (number: number) => number < lastStored;

  async function load(number: number): Promise<boolean> {
    if (!get().boardId) {
      for (const show of await comeWithin(TOGETHER_MS, askAll())) show();
      return true;
    }
    const loaded: Partial<Views> = {};
    /** What single parts of the window show; they are asked together with the first views. */
    let partsComing: Promise<Show>[] | undefined;
    let partsReady: Show[] | undefined;
    /** The input that each view was last asked with. */
    const asked = new Map<ViewName, string>();
    while (get().boardId) {
      // While this one loads, the game master may go on to another screen or board.
      const questions = questionsOf({ ...get(), ...loaded }).filter(
        ({ name, input }) => asked.get(name) !== JSON.stringify({ input }),
      );
      if (questions.length > 0) {
        if (asked.size > 0 && isOvertaken(number)) return newest;
        for (const { name, input } of questions) asked.set(name, JSON.stringify({ input }));
        const loading = loadViews(number, questions, loaded);
        partsComing ??= askAll();
        const end = await loading;
        if (end !== 'goes on') return end;
      } else if (!partsReady) {
        partsReady = await comeWithin(TOGETHER_MS, partsComing ?? []);
      } else {
        if (!isLate(number)) store(number, loaded, partsReady);
        return true;
      }
    }
    return true;
  }

  /** Adds the answers to what is loaded, unless the whole refresh ends with them: then as that ends. */
  async function loadViews(
    number: number,
    questions: Question[],
    loaded: Partial<Views>,
  ): Promise<boolean | 'goes on'> {
    const replies = await Promise.all(questions.map(ask));
    if (isLate(number)) return true;
    for (const { name, value, error } of replies) {
      if (!error) Object.assign(loaded, { [name]: value });
    }
    if (loaded.info === null) {
      get().forgetCampaign();
      return true;
    }
    const elsewhere = loaded.info && insteadOf(replies, { ...get(), ...loaded });
    const failure = replies.find((reply) => reply.error)?.error;
    if (!elsewhere && !failure) return 'goes on';
    if (isOvertaken(number)) return newest;
    if (elsewhere) {
      set(elsewhere);
      return refresh();
    }
    get().say(failure!.message, true);
    return false;
  }

  async function ask({ name, input }: Question): Promise<Reply> {
    if (input === null) return { name, value: null };
    const { channel, onFailure } = loaderOf(name);
    try {
      return { name, value: await callChannel(channel, input as undefined) };
    } catch (cause) {
      const error = cause as Error;
      return onFailure === 'keep' ? { name, value: get()[name] } : { name, value: null, error };
    }
  }

  function store(number: number, loaded: Partial<Views>, shows: Show[]): void {
    lastStored = number;
    const held = get();
    const names = Object.keys(loaded) as ViewName[];
    for (const name of names) loaderOf(name).received?.(loaded[name]);
    const kept = names.map((name) => [name, keepIfEqual(held[name], loaded[name])]);
    if (loaded.info) noticeChanges(loaded.info);
    set({ ...Object.fromEntries(kept), isReady: true });
    for (const show of shows) show();
    // What can wait until the campaign is shown comes now.
    if (!held.isReady) void refresh();
  }

  function noticeChanges({ folder, globalBoardId, homebrew }: CampaignInfo): void {
    // A copy has the ids of its original, and a folder can have held another campaign.
    const campaign = `${globalBoardId} ${folder}`;
    if (campaign !== lastCampaign) resetCampaign();
    lastCampaign = campaign;
    if (homebrew !== lastHomebrew) resetRulesLists();
    lastHomebrew = homebrew;
  }

  return refresh;
}

function questionsOf(state: WindowState): Question[] {
  const names = (Object.keys(views) as ViewName[]).filter(
    (name) => loaderOf(name).isShown?.(state) ?? true,
  );
  return names.map((name) => ({ name, input: loaderOf(name).input?.(state) }));
}

function insteadOf(replies: Reply[], state: WindowState): Partial<WindowState> | undefined {
  for (const { name, value } of replies) {
    const elsewhere = loaderOf(name).instead?.(value, state);
    if (elsewhere) return elsewhere;
  }
}

/** The loader of any view, whatever it asks and answers. */
const loaderOf = (name: ViewName) => views[name] as AnyLoader;
