import { useState } from 'react';

/** What was written and not saved yet, by item: who comes back to the review goes on there. */
const unsaved = new Map<string, string>();
export const isUnsaved = (itemKey: string): boolean => unsaved.has(itemKey);

export function useUnsaved(itemKey: string, stored = '') {
  const [typed, setTyped] = useState(unsaved.get(itemKey) ?? stored);
  const forget = () => void unsaved.delete(itemKey);
  const type = (text: string) => {
    setTyped(text);
    if (text) unsaved.set(itemKey, text);
    else forget();
  };
  return { typed, type, forget };
}
