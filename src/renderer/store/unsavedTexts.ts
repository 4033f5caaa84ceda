import { flushSync } from 'react-dom';

/** What stores each text that is being typed. */
const typed = new Set<() => void>();
/** What stores each form that waits for its button. */
const forms = new Set<() => void>();
const onTheirWay = new Set<Promise<unknown>>();

/** Has a text stored before its window goes. The answer ends that. */
export function storeBeforeLeaving(store: () => void): () => void {
  typed.add(store);
  return () => {
    typed.delete(store);
  };
}

/** Has a form stored before its window goes, once its fields have handed over their texts. */
export function storeFormBeforeLeaving(store: () => void): () => void {
  forms.add(store);
  return () => {
    forms.delete(store);
  };
}

/** Counts a text as unsaved until the core has answered; `undefined` says that it failed. */
export function waitForStored(answer: Promise<unknown>): void {
  onTheirWay.add(answer);
  void answer.finally(() => onTheirWay.delete(answer)).catch(() => {});
}

/**
 * Stores every text that is still being typed in this window, and ends when the core has answered
 * for each. To be awaited before a window closes or the campaign does. Answers whether all are
 * stored: one that could not be is still in its field, and its failure has been shown.
 */
export async function saveTypedTexts(): Promise<boolean> {
  storeFields();
  for (const store of forms) store();
  return areStored();
}

/** The same for the fields alone: who goes on in this window still has the forms before them. */
export function saveFields(): Promise<boolean> {
  storeFields();
  return areStored();
}

const storeFields = () =>
  flushSync(() => {
    for (const store of typed) store();
  });

async function areStored(): Promise<boolean> {
  const answers = await Promise.allSettled(onTheirWay);
  return answers.every((answer) => answer.status === 'fulfilled' && answer.value !== undefined);
}

// The last chance, for a window that goes without asking. What a page sends then can be cut off, so the
// texts go before all else that is sent.
if (typeof window !== 'undefined') {
  addEventListener('pagehide', () => void saveTypedTexts(), { capture: true });
}
