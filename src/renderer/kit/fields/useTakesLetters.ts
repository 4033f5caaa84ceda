import { useEffect } from 'react';
import { isTypingTarget } from '../focus';
import { goOnBehind, isLetter, type TextControl } from './typeOn';

/**
 * The field that this selector finds takes the letters that are typed beside it, with the focus in no field: other
 * words for a search, else further ones. What lies over it keeps its own keys.
 */
export function useTakesLetters(selector: string): void {
  useEffect(() => {
    const take = (event: KeyboardEvent) => {
      const isMeant = isLetter(event) && !event.defaultPrevented && !event.isComposing;
      const field = isMeant && document.querySelector<TextControl>(selector);
      if (!field || isTypingTarget(document.activeElement)) return;
      if (layerOf(field) !== layerOf(event.target as Element)) return;
      if (field.type === 'search') field.select();
      else goOnBehind(field, true);
      field.focus();
    };
    // After the page's own listener: a line that Enter has ended comes first.
    addEventListener('keydown', take);
    return () => removeEventListener('keydown', take);
  }, [selector]);
}

const layerOf = (element: Element) => element.closest('.layer');
