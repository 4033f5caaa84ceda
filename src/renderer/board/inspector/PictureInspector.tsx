import { CheckBox, PlainTextField, Slider } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { ImagePatch } from '@shared/board/boardItemRequests';
import type { ItemView } from '@shared/board/boards';
import { useState } from 'react';
import { ItemButtons } from './ItemButtons';

/** The selected picture under the cards. */
export function PictureInspector({ picture }: { picture: ItemView & { kind: 'image' } }) {
  const { id, content } = picture;
  const update = (patch: ImagePatch) => act('boardImage:update', { itemId: id, patch });
  return (
    <>
      <h3 className="section">Picture under the cards</h3>
      <PlainTextField
        id={`pic-${id}-name`}
        label="Name"
        required
        maxLength={200}
        value={content.name}
        onCommit={(name) => update({ name })}
      />
      <OpacitySlider
        id={`pic-${id}-opacity`}
        stored={content.opacity}
        onCommit={(opacity) => update({ opacity })}
      />
      <CheckBox checked={content.locked} onChange={(locked) => void update({ locked })}>
        Locked: it stays put while you arrange cards on top
      </CheckBox>
      <p className="hint">
        Drag a corner to resize it (unlock it first). Display › Background pictures turns them all
        off and on.
      </p>
      <ItemButtons item={picture} removeLabel="Remove picture" />
    </>
  );
}

interface OpacitySliderProps {
  id: string;
  stored: number;
  onCommit: (opacity: number) => Promise<unknown>;
}

function OpacitySlider({ id, stored, onCommit }: OpacitySliderProps) {
  const [moved, setMoved] = useState<number | null>(null);
  const opacity = moved ?? stored;
  const commit = async (chosen: number) => {
    await onCommit(chosen);
    setMoved((now) => (now === chosen ? null : now));
  };
  return (
    <Slider
      id={id}
      label={`How solid (${Math.round(opacity * 100)}%)`}
      min={0.1}
      max={1}
      step={0.05}
      value={opacity}
      onChange={setMoved}
      onCommit={commit}
    />
  );
}
