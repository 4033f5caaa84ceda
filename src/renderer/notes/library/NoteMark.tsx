import { CardTypeIcon, Icon, useTypeColour } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { FileText, Folder, FolderOpen } from 'lucide-react';
import type { CSSProperties } from 'react';

interface NoteMarkProps {
  /** The card that it is about. */
  cardId: string | undefined;
  /** For a folder: whether it shows what is in it. */
  folder?: 'open' | 'closed';
}

/** Before the name of a note or folder: the card it is about, or what it is. */
export function NoteMark({ cardId, folder }: NoteMarkProps) {
  const colourOf = useTypeColour();
  const card = useWindow((s) =>
    cardId ? s.wordLinks?.cards.find(({ id }) => id === cardId) : null,
  );
  if (!card) return <Icon icon={folder ? (folder === 'open' ? FolderOpen : Folder) : FileText} />;
  const label = `Linked to ${card.name}`;
  const colour = card.colour ?? colourOf(card.type);
  return (
    <span
      className="card-mark"
      role="img"
      title={label}
      aria-label={label}
      style={{ '--tc': colour } as CSSProperties}
    >
      <CardTypeIcon type={card.type} />
    </span>
  );
}
