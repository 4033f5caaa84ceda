import { logError } from '@main/basics/errorLog';
import { sentenceOf } from '@main/basics/faults';
import { accountFolder } from '@main/basics/website';
import { followBooks } from '@main/rulebooks/books/shareBooks';
import type { AnswerEnvelope, Channel } from '@shared/basics/contract';
import { type RequestName, requests } from '@shared/requests';
import type { Core } from './core';
import { type Handler, handlers } from './handlerTable';
import { misfitText } from './misfitText';
import { Platform } from './platform/platform';

/**
 * After these the other windows reload even when no row changed: who is asked stands beside each question,
 * and every window shows the same import.
 */
const ALWAYS_TOLD = new Set<RequestName>([
  'history:undo',
  'history:redo',
  'token:write',
  'world:discard',
  'homebrew:putAway',
  'homebrew:leaveOut',
  'homebrew:import',
  'homebrew:settleNames',
  'homebrew:keep',
  'homebrew:discard',
  'ai:choose',
  'ai:setPrice',
  'ai:setRates',
  'ai:setKey',
  'ai:removeKey',
]);

/** Corvane's own file dialog shows all of this computer. A web site has that of the browser. */
const OWN_DIALOG = /^files:/;

/** Nobody feels what takes less. What takes more than a second is a job. */
const SLOW_MS = 100;

/** Answers any request of any window, and tells the other windows when the campaign changed. */
export async function call(
  core: Core,
  name: string,
  input: unknown,
  windowId: string,
): Promise<AnswerEnvelope> {
  const channel = Object.hasOwn(requests, name)
    ? (requests as Record<string, Channel>)[name]
    : null;
  if (!channel) return { ok: false, error: `Unknown request ${name}` };

  const read = channel.input.safeParse(input);
  if (!read.success) {
    logError(name, read.error);
    return { ok: false, error: misfitText(read.error) };
  }

  if (OWN_DIALOG.test(name) && accountFolder()) {
    return { ok: false, error: 'On a website the browser lets you choose files' };
  }

  const askedAt = Date.now();
  const platform = new Platform(core, windowId);
  const { campaign } = core;
  campaign?.keepFile();
  const writes = campaign?.log.writes;
  try {
    const value = await (handlers as Record<string, Handler>)[name]!(read.data, {
      core,
      windowId,
      platform,
      get campaign() {
        // Not the one that is open by the time a slow handler asks.
        if (!campaign) throw new Error('No campaign is open');
        return campaign;
      },
    });
    return { ok: true, value: value ?? null };
  } catch (thrown) {
    logError(name, thrown);
    return { ok: false, error: sentenceOf(thrown, name) };
  } finally {
    const tookMs = Date.now() - askedAt - platform.choosingMs;
    if (tookMs > SLOW_MS) logError(name, `took ${tookMs} ms`);
    const isChanged = core.campaign !== campaign || campaign?.log.writes !== writes;
    if (isChanged && campaign && core.campaign === campaign) followBooks(core, campaign);
    if (isChanged || ALWAYS_TOLD.has(name as RequestName)) {
      core.send('changed', null, { except: windowId });
    }
  }
}
