import { assetUrl } from '@renderer/store/assetUrl';
import { runJob, useJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { query, useWindow } from '@renderer/store/useWindow';
import { MOST_SEED, type WaitingWorld, type WorldOptions, worldSource } from '@shared/worlds/world';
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
  const isRunning = useIsDrawing();
  const [isAsking, setAsking] = useState(false);
  const lastAsk = useRef(0);
  const [asked, setAsked] = useState<WorldOptions>();
  const ask = async (options: WorldOptions) => {
    const turn = ++lastAsk.current;
    setAsked(options);
    setAsking(true);
    const done = await runJob('world:generate', options);
    if (done !== undefined) await useWindow.getState().refresh();
    if (turn === lastAsk.current) setAsking(false);
  };

  // What the guide showed last may have been thrown away since: only the core knows what waits.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as the guide opens
  useEffect(() => {
    let isOpen = true;
    void query('world:waiting').then((found) => {
      if (!isOpen || found === undefined) return;
      if (found) setAsked(found.options);
      else void ask(firstOptions());
    });
    return () => {
      isOpen = false;
    };
  }, []);

  const isBusy = isAsking || isRunning;
  const isStopped = waiting === null && asked !== undefined && !isBusy;
  const world = usePainted(waiting);
  const [lastWaiting, setLastWaiting] = useState<WaitingWorld>();
  if (waiting && waiting !== lastWaiting) setLastWaiting(waiting);
  const sources = [lastWaiting?.source, asked && worldSource(asked)];
  /** The last world, once another window has kept it. */
  const keptAs = useAnswer('desk:view')?.maps.find(
    ({ source }) => source !== null && sources.includes(source),
  );
  const isReady = !isBusy && world !== undefined && world === waiting;
  return { world, options: asked, isBusy, isStopped, isReady, keptAs, ask };
}

/** Until this window knows the new world, too: another one may have asked for it. */
function useIsDrawing(): boolean {
  const isRunning = useJob('world:generate')?.state === 'running';
  const [isDrawing, setDrawing] = useState(isRunning);
  if (isRunning && !isDrawing) setDrawing(true);
  useEffect(() => {
    if (isRunning || !isDrawing) return;
    let isOver = true;
    const end = () => isOver && setDrawing(false);
    void useWindow.getState().refresh().then(end);
    return () => {
      isOver = false;
    };
  }, [isRunning, isDrawing]);
  return isDrawing;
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
