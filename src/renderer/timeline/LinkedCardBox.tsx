import { Button, IconButton, TypeEmblem } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { isBuilt } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { X } from 'lucide-react';

interface LinkedCardBoxProps {
  cardId: string;
  onClose: () => void;
}

/** A look at the card behind a linked word, beside the text that names it. */
export function LinkedCardBox({ cardId, onClose }: LinkedCardBoxProps) {
  const card = useWindow((s) => s.wordLinks?.cards.find(({ id }) => id === cardId));
  if (!card) return null;
  const { name, type, location, picture, summary } = card;
  return (
    <section className="act-card" aria-label={`Card: ${name}`}>
      <header>
        <b>{name}</b>
        {isBuilt('sheet') && (
          <Button look="link" onClick={() => void useWindow.getState().openSheet(cardId)}>
            Open full sheet
          </Button>
        )}
        <IconButton icon={X} label="Close the card" onClick={onClose} />
      </header>
      <p className="hint">
        {TYPE_LABELS[type]}
        {location && ` · ${location}`}
      </p>
      {picture ? <img src={assetUrl(picture, 512)} alt="" /> : <TypeEmblem type={type} size={64} />}
      {summary && <p>{summary}</p>}
    </section>
  );
}
