import type { KeyboardEvent } from 'react';

/** What is being drawn on a map is taken back before what was done to the campaign. */
export const isUndo = ({ key, ctrlKey, metaKey }: KeyboardEvent): boolean =>
  key.toLowerCase() === 'z' && (ctrlKey || metaKey);
