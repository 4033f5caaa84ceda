import { useDrawing } from '@renderer/ai/useDrawing';
import { useImageService } from '@renderer/ai/useImageService';
import type { Input } from '@renderer/store/callChannel';
import type { PictureQuestion } from '@shared/pictures/drawn';
import { useState } from 'react';
import { useChange } from './useChange';

export type Studio = Omit<ReturnType<typeof useStudio>, 'ask'>;

/** What a window needs in which a picture is drawn and then changed until it is right. */
export function useStudio<Kind extends PictureQuestion>(kind: Kind, key = '') {
  const service = useImageService();
  const drawing = useDrawing(kind, key);
  const change = useChange(drawing.answer, service);
  /** A change that fails leaves the same trace as a drawing. After a reload nobody knows which it was. */
  const [last, setLast] = useState<'drawing' | 'change' | null>(null);
  return {
    ...drawing,
    ask: (...input: Input<Kind>) => {
      setLast('drawing');
      return drawing.ask(...input);
    },
    change: {
      ...change,
      update: () => {
        setLast('change');
        return change.update();
      },
    },
    service,
    serviceName: service.asked?.name,
    isBusy: drawing.isBusy || change.isBusy,
    failure: change.failure ?? drawing.failure,
    last,
  };
}
