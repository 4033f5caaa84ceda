import { usePreference } from './preference';
import { readPref, writePref } from './storage';

export const GM_KEY = 'cv.gm';
const CHANGED = 'cv-gm-wording';

const gmWordingOn = (): boolean => readPref(GM_KEY) === 'on';

function setGmWording(on: boolean): void {
  writePref(GM_KEY, on ? 'on' : 'off');
  applyGmWording();
}

export const useGmWording = () => [usePreference(CHANGED, gmWordingOn), setGmWording] as const;

/** The text of a game master who is no "DM". */
export const gmWording = (text: string): string =>
  text.replace(/\bDungeon Master/g, 'Game Master').replace(/\bDM(?=(?:['’]?s)?\b)/g, 'GM');

/** Element attributes whose text is shown or read out. */
const REWORDED_ATTRIBUTES = ['title', 'placeholder', 'aria-label', 'alt'];

/** Text that the game master types is stored as it stands on the page, so it stays, with its marks. */
const TYPED = 'textarea, .marks, [contenteditable], script, style';

/** What a text of the page said before it was reworded. */
const before = new WeakMap<Node, string>();
let observer: MutationObserver | null = null;

/** Starts or stops the rewording of the whole page, as the preference says. */
export function applyGmWording(): void {
  if (gmWordingOn() && !observer) {
    observer = new MutationObserver((changes) => {
      for (const { type, target, addedNodes } of changes) {
        for (const node of type === 'childList' ? addedNodes : [target]) rewordIn(node);
      }
    });
    observer.observe(document.documentElement, {
      subtree: true,
      childList: true,
      characterData: true,
      attributeFilter: REWORDED_ATTRIBUTES,
    });
    rewordIn(document.documentElement);
  } else if (!gmWordingOn() && observer) {
    observer.disconnect();
    observer = null;
    for (const text of textsIn(document.documentElement)) putBack(text);
  }
  window.dispatchEvent(new Event(CHANGED));
}

function rewordIn(node: Node): void {
  for (const text of textsIn(node)) {
    const said = text.nodeValue ?? '';
    const reworded = gmWording(said);
    if (reworded === said || text.parentElement?.closest(TYPED)) continue;
    before.set(text, said);
    text.nodeValue = reworded;
  }
}

function putBack(text: Node): void {
  const said = before.get(text);
  if (said !== undefined && text.nodeValue === gmWording(said)) text.nodeValue = said;
}

/** Every text under a node that can be read: text nodes, and the attributes that are shown. */
function* textsIn(root: Node): Generator<Node> {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  for (let node: Node | null = root; node; node = walker.nextNode()) {
    if (node instanceof Text) yield node;
    if (!(node instanceof Element)) continue;
    for (const name of REWORDED_ATTRIBUTES) {
      const attribute = node.getAttributeNode(name);
      if (attribute) yield attribute;
    }
  }
}
