import { say } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import { isTextControl } from './typeOn';

/**
 * Browsers drop what has no room in a field without a word: whoever pastes a long text is told. Some fields say
 * it themselves (`data-says-full`).
 */
export function tellOfCutPastes(): void {
  document.addEventListener('paste', ({ target, clipboardData }) => {
    const field = target as HTMLElement;
    if (!isTextControl(field) || field.maxLength < 0 || 'saysFull' in field.dataset) return;
    const { value, selectionStart, selectionEnd, maxLength } = field;
    const replaced = (selectionEnd ?? 0) - (selectionStart ?? 0);
    const pasted = clipboardData?.getData('text/plain').replaceAll('\r\n', '\n') ?? '';
    if (value.length - replaced + pasted.length <= maxLength) return;
    say(`Only ${withCommas(maxLength)} characters fit in here: the end was left out`, true);
  });
}
