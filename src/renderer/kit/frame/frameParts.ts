import { createContext, type ReactNode, useContext } from 'react';

/** What the frame of every screen shows, though it belongs to other subsystems. */
export interface FrameParts {
  rail: ReactNode;
  find: ReactNode;
  record: ReactNode;
  lamp: ReactNode;
  clock: ReactNode;
  /** Darkens the screens of the table in the evening. */
  tableLight: ReactNode;
  /** Whether the table lies in candlelight now. */
  isNight: boolean;
}

const NONE: FrameParts = {
  rail: null,
  find: null,
  record: null,
  lamp: null,
  clock: null,
  tableLight: null,
  isNight: false,
};

/** The shell puts the parts in; the frame draws them where they belong. */
export const FramePartsContext = createContext(NONE);
export const useFrameParts = (): FrameParts => useContext(FramePartsContext);
