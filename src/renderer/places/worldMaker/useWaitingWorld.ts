import { assetUrl } from '@renderer/store/assetUrl';
import { runJob, useJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { MOST_SEED, type WaitingWorld, type WorldOptions } from '@shared/worlds/world';
import { useEffect, useRef, useState } from 'react';

export const randomSeed = (): number => Math.floor(Math.random() * MOST_SEED);

const firstOptions = (): WorldOptions => ({
  seed: randomSeed(),
  size: 'medium',
  land: 0.5,
  climate: 'temperate',
  settlements: 10,
});

/**
 * The world that waits to be kept, and the choices for the next one. Whoever comes back finds the last
 * world; where none waits, one is asked for at once. `isReady`: the one that waits is the one shown.
 */
export function useWaitingWorld() {
  const waiting = useAnswer('world:waiting');
  const isRunning = useJob('world:generate')?.state === 'running';
  const [isAsking, setAsking] = useState(false);
  const lastAsk = useRef(0);
  const [asked, setAsked] = useState<WorldOptions>();
  const ask = async (options: WorldOptions) => {
    const turn = ++lastAsk.current;
    setAsked(options);
    setAsking(true);
    const done = await runJob('world:generate', options);
    if (done !== undefined) await useBoard.getState().refresh();
    if (turn === lastAsk.current) setAsking(false);
  };

  const isBegun = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first answer counts
  useEffect(() => {
    if (waiting === undefined || isBegun.current) return;
    isBegun.current = true;
    if (waiting) setAsked(waiting.options);
    else void ask(firstOptions());
  }, [waiting]);

  const isBusy = isAsking || isRunning;
  const isStopped = waiting === null && asked !== undefined && !isBusy;
  const world = usePainted(waiting);
  const isReady = !isBusy && world !== undefined && world === waiting;
  return { world, options: asked, isBusy, isStopped, isReady, ask };
}

/** The world before stays until the next one's picture can be shown. */
function usePainted(waiting: WaitingWorld | null | undefined): WaitingWorld | undefined {
  const [painted, setPainted] = useState<WaitingWorld>();
  useEffect(() => {
    if (!waiting) return;
    let isLatest = true;
    const picture = new Image();
    picture.src = assetUrl(waiting.url);
    const show = () => isLatest && setPainted(waiting);
    picture.decode().then(show, show);
    return () => {
      isLatest = false;
    };
  }, [waiting]);
  return painted;
}
