import type { PrepScreenView, PrepView } from '@shared/sessions/prep';
import { createContext, useContext } from 'react';

interface Prep {
  prep: PrepView;
  view: PrepScreenView;
  /** A part of the sheet in a window of its own, where nothing else can be opened. */
  isAlone: boolean;
}

export const PrepContext = createContext<Prep | null>(null);

/** The sheet that is shown, for everything on it. */
export const usePrep = (): Prep => useContext(PrepContext)!;
