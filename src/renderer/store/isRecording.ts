import type { Views } from './views';

/** For `useWindow`: whether a session log is open and not paused, so that what happens is noted in it. */
export const isRecording = ({ info }: Pick<Views, 'info'>): boolean =>
  !!info?.recording && !info.recording.paused;
