import { keepBlanksWhileOffered } from '@renderer/store/blankWatch';
import { say } from '@renderer/store/useWindow';
import { askToCopy } from '../asks/askToCopy';

/**
 * Says that Esc has taken a written text away. Whoever didn't mean that gets it stored after all, on
 * whatever screen by then; `store` answers as `useDraft` has it.
 */
export function offerBack(written: string, store: (text: string) => unknown): void {
  const bringBack = async () => {
    const stored = store(written);
    if (stored instanceof Promise && (await stored) === undefined) askToCopy(written);
  };
  const action = { label: 'Bring it back', run: () => void bringBack() };
  say('What you wrote was put aside', false, action);
  keepBlanksWhileOffered();
}
