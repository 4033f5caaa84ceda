import { create } from 'zustand';

interface ClockAsk {
  /** The name of the scene that was played. */
  scene: string;
  minutes: number;
  done: (minutes: number | null) => void;
}

export const useClockAsk = create<{ ask: ClockAsk | null }>(() => ({ ask: null }));

/** Asks how long a scene took in the game; answers the minutes, or nothing for "Not now". */
export function askMoveClock(scene: string, minutes: number): Promise<number | null> {
  answerClockAsk(null);
  return new Promise((done) => useClockAsk.setState({ ask: { scene, minutes, done } }));
}

export function answerClockAsk(minutes: number | null): void {
  const { ask } = useClockAsk.getState();
  useClockAsk.setState({ ask: null });
  ask?.done(minutes);
}
