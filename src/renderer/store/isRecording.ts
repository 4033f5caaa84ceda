import type { Views } from './views';

/** For `useBoard`: whether a session log is open and not paused, so that what happens is noted in it. */
export const isRecording = ({ info }: Pick<Views, 'info'>): boolean =>
  !!info?.recording && !info.recording.paused;
