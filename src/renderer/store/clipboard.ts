import type { Questions } from '@shared/shell/questions';
import { callChannel } from './callChannel';

/** Puts something on the clipboard in several forms; the program it is pasted into takes the best. */
export async function copy({ png, text, html }: Questions['copy']): Promise<void> {
  const forms = {
    'image/png': png && new Blob([Uint8Array.from(atob(png), (c) => c.charCodeAt(0))]),
    'text/plain': text,
    'text/html': html,
  };
  const blobs = Object.entries(forms).flatMap(([type, content]) =>
    content ? [[type, new Blob([content], { type })]] : [],
  );
  await navigator.clipboard.write([new ClipboardItem(Object.fromEntries(blobs))]);
}

/** Only a window can reach the clipboard, so the core asks for it. */
export function copyWhenAsked(): void {
  window.corvane.onAsk(async (asked) => {
    if (asked.about !== 'copy') return;
    const failure = await copy(asked.question).then(
      () => null,
      (error: Error) => error.message,
    );
    await callChannel('window:answer', { id: asked.id, answer: { failure } });
  });
}
