import { windowLook } from '@shared/shell/windowKinds';
import type { Connection } from './connection';
import type { Bridge } from './index';
import { keepPage } from './outsideLinks';
import { upload } from './upload';

/** Keys that mean something to a browser and nothing in Corvane: new window, new tab, history … */
const BROWSER_KEYS = new Set(['n', 't', 'h', 'j', 'u', 'o', 's', 'r', 'p']);
const BROWSER_FUNCTION_KEYS = new Set(['F5', 'F12']);

const PLACED_MS = 1000;
const LET_GO_MS = 400;

/** A window of Corvane's own: a browser window without its bars. */
export function appWindow(core: Connection): Pick<Bridge, 'invoke' | 'setZoom' | 'pathForFile'> {
  addEventListener('keydown', (event) => {
    const isWithCommand = event.ctrlKey || event.metaKey;
    const isTaken = isWithCommand && BROWSER_KEYS.has(event.key.toLowerCase());
    if (isTaken || BROWSER_FUNCTION_KEYS.has(event.key)) event.preventDefault();
  });
  addEventListener('contextmenu', (event) => {
    if (!holdsText(event.target as Element)) event.preventDefault();
  });
  addEventListener('resize', keepUsable);
  addEventListener('pagehide', () => void core.ask('window:stood', place()));
  keepPage((address) => void core.ask('window:openAddress', { address }));

  const files = filesInQuestion();
  return {
    invoke: (channel, input) => core.ask(channel, input),
    setZoom(factor) {
      const set = () => {
        if (!isZoomed(factor)) void core.ask('window:setZoom', { factor });
      };
      // A new window is still being placed, so its size says nothing yet.
      setTimeout(set, document.readyState === 'complete' ? 0 : PLACED_MS);
    },
    async pathForFile(file) {
      const id = files.push(file) - 1;
      const answer = await core.ask('window:pathForFile', { id });
      delete files[id];
      if (!answer.ok) throw new Error(answer.error);
      // A pasted picture lies nowhere yet.
      return (answer.value as string) || upload(file);
    },
  };
}

/**
 * Whether the browser's own menu is of use there: it copies, pastes and corrects texts. Anywhere else
 * it offers to reload, print and save the page.
 */
function holdsText(place: Element): boolean {
  const selection = getSelection();
  const isSelected = !selection?.isCollapsed && selection?.containsNode(place, true) === true;
  return isSelected || place.matches(':read-write');
}

/** A window that was made too small to use grows again once its edge is let go. */
function keepUsable(): void {
  clearTimeout(resized);
  resized = setTimeout(() => {
    const { atLeast } = windowLook(location.hash.slice(1));
    const width = Math.max(outerWidth, atLeast.width);
    const height = Math.max(outerHeight, atLeast.height);
    if (width > outerWidth || height > outerHeight) resizeTo(width, height);
  }, LET_GO_MS);
}
let resized: ReturnType<typeof setTimeout>;

/** The browser keeps the zoom, so a new window mostly has it. Its frame makes it a little inexact. */
function isZoomed(factor: number): boolean {
  return Math.abs(outerWidth / innerWidth / factor - 1) < 0.025;
}

function place() {
  return {
    left: screenX,
    top: screenY,
    width: outerWidth,
    height: outerHeight,
    maximized: outerWidth >= screen.availWidth && outerHeight >= screen.availHeight,
  };
}

/** Only the browser knows where a file lies; the core asks it for the file that stands here. */
function filesInQuestion(): File[] {
  const files: File[] = [];
  Object.defineProperty(window, 'cvFiles', { value: files });
  return files;
}
