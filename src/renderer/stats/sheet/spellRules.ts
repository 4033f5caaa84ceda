import { createContext } from 'react';

/**
 * Opens what the checks of a fight know of a spell. The shell hands it over, as fights stand above the
 * sheet; without it there is nothing to open.
 */
export const OpenSpellRules = createContext<
  ((spell: { name: string; description: string }) => unknown) | null
>(null);
