import { assetUrl } from '@renderer/store/assetUrl';
import { callChannel } from '@renderer/store/callChannel';
import { askAgain } from '@renderer/store/questions';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import type { MissingTokens } from '@shared/pictures/tokens';
import { useEffect, useRef, useState } from 'react';
import type { PaintOrder } from './painterWorker';
import { PORTRAIT_PX } from './paintToken';

/** So many are painted before they are stored and shown. */
const AT_A_TIME = 4;
const WAIT_MS = 150;
/** How often to look for a picture whose file is missing or damaged. */
const LOOK_AGAIN_MS = 10_000;

/** Paints every token that has no file yet, while the game master goes on. */
export function TokenPainter() {
  const missing = useAnswerOrFailure('token:missing').answer;
  const due = missing?.tokens;
  const areWaiting = missing?.areWaiting === true;
  const [turn, setTurn] = useState(0);
  const isPainting = useRef(false);
  /** Only while there is something to paint. */
  const worker = useRef<Worker | null>(null);
  useEffect(() => () => worker.current?.terminate(), []);

  useEffect(() => {
    if (!areWaiting) return;
    const looking = setInterval(() => void askAgain('token:missing'), LOOK_AGAIN_MS);
    return () => clearInterval(looking);
  }, [areWaiting]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn paints the next ones
  useEffect(() => {
    if (isPainting.current || !due) return;
    if (due.length === 0) {
      worker.current?.terminate();
      worker.current = null;
      return;
    }
    const waiting = setTimeout(async () => {
      isPainting.current = true;
      worker.current ??= startWorker();
      const isStored = await paint(worker.current, due.slice(0, AT_A_TIME));
      isPainting.current = false;
      if (isStored) setTurn((turn) => turn + 1);
    }, WAIT_MS);
    return () => clearTimeout(waiting);
  }, [due, turn]);
  return null;
}

const startWorker = () =>
  new Worker(new URL('./painterWorker.ts', import.meta.url), { type: 'module' });

/** Answers whether the core could keep them: with a full disk there is no use in going on. */
async function paint(worker: Worker, due: MissingTokens['tokens']): Promise<boolean> {
  try {
    const tokens = [];
    const unreadable = [];
    for (const { entityId, key, picture, spec, readFrom } of due) {
      const painted = await paintIn(worker, { url: assetUrl(picture, PORTRAIT_PX), look: spec });
      if (painted) tokens.push({ entityId, key, png: painted });
      else unreadable.push({ picture, readFrom });
    }
    await callChannel('token:write', { tokens, unreadable });
    await Promise.all([askAgain('token:missing'), askAgain('token:list')]);
    return true;
  } catch {
    return false;
  }
}

function paintIn(worker: Worker, order: PaintOrder): Promise<string | null> {
  return new Promise((done, fail) => {
    worker.onmessage = ({ data }) => done(data);
    worker.onerror = fail;
    worker.postMessage(order);
  });
}
