import { ByAi } from '@renderer/ai/ByAi';
import { useDrawing } from '@renderer/ai/useDrawing';
import { useImageService } from '@renderer/ai/useImageService';
import { pictureOf } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { useAnswer } from '@renderer/store/useAnswer';
import type { EntityView } from '@shared/cards/cards';
import { SHORTEST_CHANGE } from '@shared/pictures/drawingRequests';
import { useState } from 'react';
import { ChangeWords, marksOf } from './ChangeWords';
import { useDrawForm } from './drawForms';
import { Easel } from './Easel';
import { keepPicture } from './keepPicture';
import { StudioDialog } from './StudioDialog';
import { strokesPng } from './strokes';

interface AddToPictureDialogProps {
  entityId: string;
  onClose: () => void;
}

/** Adds things to the picture that a card has. The card keeps its own until the new one is kept. */
export function AddToPictureDialog({ entityId, onClose }: AddToPictureDialogProps) {
  const sheet = useAnswer('sheet:view', { entityId });
  const card = sheet?.entity;
  return card && pictureOf(card) ? <AddToPicture card={card} onClose={onClose} /> : null;
}

function AddToPicture({ card, onClose }: { card: EntityView; onClose: () => void }) {
  const service = useImageService();
  const drawing = useDrawing('image:update', card.id);
  const { answer, isBusy } = drawing;
  const { form, set, clear } = useDrawForm(`add ${answer?.pendingId ?? card.id}`);
  const picture = assetUrl(answer?.url ?? pictureOf(card)!);
  const ratio = useRatio(picture);

  const add = () => {
    const labels = marksOf(form);
    return drawing.ask({
      of: answer ? { pendingId: answer.pendingId } : { entityId: card.id },
      change: form.change,
      add: true,
      marks:
        service.change === 'marks' && labels.length > 0
          ? { png: strokesPng(form.marks, ratio, true), labels }
          : null,
    });
  };
  return (
    <StudioDialog
      title={`Add to the picture of ${card.name}`}
      onKeep={(drawn) => keepPicture(card.id, drawn)}
      drawing={drawing}
      again={{ ask: add, disabled: form.change.trim().length < SHORTEST_CHANGE }}
      onDecided={clear}
      onClose={onClose}
      words={
        <>
          {answer && <ByAi source={answer.source}>Add more, or keep it.</ByAi>}
          <ChangeWords
            form={form}
            set={set}
            adds
            how={service.change}
            name={service.asked?.name}
            isBusy={isBusy}
            onChange={add}
          />
        </>
      }
      easel={
        <Easel
          label="Sketch on the picture"
          drawn={{ strokes: form.marks, labels: [] }}
          onChange={({ strokes }) => strokes && set({ marks: strokes })}
          tools={service.change === 'marks' ? ['pen'] : []}
          picture={picture}
          ratio={ratio}
          asMarks
          isDrawing={isBusy}
        />
      }
    />
  );
}

/** A picture's width over its height, once it is there. */
function useRatio(address: string): number {
  const [known, setKnown] = useState({ address: '', ratio: 1 });
  if (known.address !== address) {
    setKnown({ address, ratio: known.ratio });
    const picture = new Image();
    picture.onload = () => {
      const ratio = picture.naturalWidth / picture.naturalHeight;
      setKnown((now) => (now.address === address ? { address, ratio } : now));
    };
    picture.src = address;
  }
  return known.ratio;
}
