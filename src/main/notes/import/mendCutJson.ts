import { parseAnswer } from '@main/ai/parseAnswer';
import type { Reply } from '@main/ai/readJson';

const CLOSING: Record<string, string> = { '{': '}', '[': ']' };

/**
 * What an answer holds that ended in the middle: everything up to the last item that is whole. A long
 * part of the notes can ask for more words than a service may write. Null when nothing is whole.
 */
export function mendCutJson(reply: string): Reply | null {
  const text = reply.slice(Math.max(reply.indexOf('{'), 0));
  const open: string[] = [];
  let isInText = false;
  let mended: string | null = null;
  for (let at = 0; at < text.length; at++) {
    const sign = text[at]!;
    if (isInText) {
      if (sign === '\\') at++;
      else if (sign === '"') isInText = false;
    } else if (sign === '"') isInText = true;
    else if (sign in CLOSING) open.push(CLOSING[sign]!);
    else if (sign === '}' || sign === ']') {
      open.pop();
      // An item of one of the lists has ended, and with it what can be relied on.
      if (open.length === 2) mended = text.slice(0, at + 1) + open.toReversed().join('');
      if (open.length === 0) return null; // it is whole, and wrong in another way
    }
  }
  try {
    return mended && parseAnswer(mended);
  } catch {
    return null;
  }
}
