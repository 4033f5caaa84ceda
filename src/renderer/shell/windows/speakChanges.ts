import { dateTimeText } from '@renderer/calendar/dayTexts';
import { speak } from '@renderer/kit';
import { onAct, useWindow } from '@renderer/store/useWindow';
import { dayOfMinutes, timeText } from '@shared/calendar/clock';
import type { RequestName } from '@shared/requests';

/** What was done, where only the screen shows that it worked. */
const DONE: Partial<Record<RequestName, string>> = {
  'log:add': 'Logged',
  'link:save': 'Saved',
  'secret:save': 'Saved',
};

export function speakChanges(): void {
  onAct((channel) => {
    const text = DONE[channel];
    if (text) speak(text);
  });
  // The session log also begins and ends by itself, or in another window.
  useWindow.subscribe(({ info: now }, { info: before }) => {
    if (!now || !before || now.folder !== before.folder) return;
    if (now.clockMin !== before.clockMin) speak(clockWords(now.clockMin, before.clockMin));
    if (now.recording?.id !== before.recording?.id) {
      speak(now.recording ? 'The session log has begun' : 'The session log has ended');
    } else if (now.recording?.paused !== before.recording?.paused) {
      speak(now.recording?.paused ? 'The session log is paused' : 'The session log goes on');
    }
  });
}

/** The new time; with its date, once that is another one. */
const clockWords = (now: number, before: number): string =>
  dayOfMinutes(now) === dayOfMinutes(before) ? timeText(now) : dateTimeText(now);
