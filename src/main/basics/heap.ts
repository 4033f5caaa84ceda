import { setFlagsFromString } from 'node:v8';
import { isMainThread } from 'node:worker_threads';

/** How much the heap grows before it is cleared, in percent of what is in use. */
const GROWS_PERCENT = 30;

let isSmall = false;
let tasks = 0;

/** Node leaves it to itself at 0: then it becomes several times as large as what is in use. */
const setGrowth = () =>
  setFlagsFromString(`--heap-growing-percent=${isSmall && tasks === 0 ? GROWS_PERCENT : 0}`);

/** For a program that is open for whole evenings beside others. */
export function keepHeapSmall(): void {
  isSmall = true;
  setGrowth();
}

/** Heavy work takes half as long again where the heap is cleared often. Answers what ends the time for it. */
export function letHeapGrow(): () => void {
  // What a task starts ends before it.
  if (!isMainThread) return () => {};
  tasks++;
  setGrowth();
  return () => {
    tasks--;
    setGrowth();
  };
}
