import { pressEverything } from './pressEverything';
import { arrive, leaveFor, watchRequests } from './requests';
import { readEverywhere, typeEverywhere } from './typeEverywhere';

const walker = { arrive, leaveFor, typeEverywhere, readEverywhere, pressEverything };

declare global {
  interface Window {
    /** What the tests beside this folder use in the page. */
    walker: typeof walker;
    /** How many rows of the campaign have been written so far. */
    countChanges(): Promise<number>;
  }
}

watchRequests();
window.walker = walker;
