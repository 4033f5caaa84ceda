import { useState } from 'react';

/** What was written and not saved yet, by what it is for: who comes back to it goes on there. */
const unsaved = new Map<string, string>();
export const isUnsaved = (key: string): boolean => unsaved.has(key);

export function useUnsaved(key: string, stored = '') {
  const [typed, setTyped] = useState(unsaved.get(key) ?? stored);
  const forget = () => void unsaved.delete(key);
  const type = (text: string) => {
    setTyped(text);
    if (text) unsaved.set(key, text);
    else forget();
  };
  return { typed, type, forget };
}
