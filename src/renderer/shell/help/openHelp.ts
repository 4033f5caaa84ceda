export const HELP_EVENT = 'cv-help';

/** Shows the help: one topic of it, or all. */
export function openHelp(topic?: string): void {
  window.dispatchEvent(new CustomEvent(HELP_EVENT, { detail: topic }));
}
