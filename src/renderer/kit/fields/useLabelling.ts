import { storeBeforeLeaving } from '@renderer/store/unsavedTexts';
import {
  type ChangeEvent,
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useRef,
  useState,
} from 'react';

interface Labelling<Spot> {
  /** The tool for labels is chosen. */
  isOn: boolean;
  write: (text: string, at: Spot) => unknown;
  /** A written text stays in the field, to be written in further places. */
  isRepeated?: boolean;
}

/**
 * Labels on a drawing. A text that is typed first is written where one presses next. Whoever presses
 * first types the text then: it stands there as soon as the field is left, by Enter or any other way.
 */
export function useLabelling<Spot>({ isOn, write, isRepeated = false }: Labelling<Spot>) {
  const field = useRef<HTMLInputElement>(null);
  const [text, setText] = useState('');
  const [spot, setSpot] = useState<Spot | null>(null);

  const finish = () => {
    if (spot === null) return;
    if (text.trim()) write(text.trim(), spot);
    setSpot(null);
    setText('');
  };
  const latest = useRef(finish);
  latest.current = finish;
  useEffect(() => {
    if (!isOn) return;
    const end = storeBeforeLeaving(() => latest.current());
    return () => {
      end();
      latest.current();
    };
  }, [isOn]);

  const press = (at: Spot) => {
    const words = text.trim();
    if (spot === null && words) {
      write(words, at);
      if (!isRepeated) setText('');
      return;
    }
    finish();
    setSpot(at);
  };
  return {
    text,
    /** Where the text will stand that is being typed; null while that isn't known. */
    spot,
    press,
    /** For the drawing: a press there leads into the field. */
    drawing: {
      onMouseDown: (event: MouseEvent) => {
        if (!isOn) return;
        event.preventDefault();
        field.current?.focus();
      },
    },
    /** For the input. */
    control: {
      ref: field,
      autoFocus: true,
      'data-nothing-lost': true,
      'aria-label': 'Label text',
      value: text,
      onChange: ({ target }: ChangeEvent<HTMLInputElement>) => setText(target.value),
      onBlur: finish,
      onKeyDown: (event: KeyboardEvent) => {
        if (spot === null || !/^(Enter|Escape)$/.test(event.key)) return;
        event.preventDefault();
        if (event.key === 'Enter') return finish();
        setSpot(null);
        setText('');
      },
    },
  };
}
