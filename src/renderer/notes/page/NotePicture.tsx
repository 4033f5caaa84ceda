import { assetUrl } from '@renderer/store/assetUrl';
import { say } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import { useContext, useState } from 'react';
import { changeBlock, changeMeta } from '../changeNote';
import { NotePageContext } from './noteWords';
import { PieceTools } from './PieceTools';

/** What can be done with a picture, where it stands. */
interface PictureTools {
  onSide: () => void;
  onRemove: () => void;
}

type PictureBlock = Block & { kind: 'pic' };

const REMOVED = 'Picture removed.';

/** A picture that the page puts beside the first words that name its card. */
export const pictureBeside = (noteId: string, card: string): PictureTools => ({
  onSide: () =>
    void changeMeta(noteId, ({ left = [], ...meta }) => ({
      ...meta,
      left: left.includes(card) ? left.filter((id) => id !== card) : [...left, card],
    })),
  onRemove: () =>
    void changeMeta(noteId, ({ hide = [], ...meta }) => ({ ...meta, hide: [...hide, card] })).then(
      (done) => done !== undefined && say(REMOVED),
    ),
});

/** A picture that was put into the text. */
export const pictureInText = (
  noteId: string,
  spot: { at: number; block: PictureBlock },
): PictureTools => ({
  onSide: () => {
    const side = spot.block.side === 'left' ? 'right' : 'left';
    void changeBlock(noteId, spot, () => [{ ...spot.block, side }]);
  },
  onRemove: () => void changeBlock(noteId, spot, () => [], REMOVED),
});

interface NotePictureProps {
  card?: string;
  /** The game master's own picture, by its path under the assets. */
  file?: string;
  side: 'left' | 'right';
  tools: PictureTools;
}

/** The picture of a card, or the game master's own. Nothing where a card has none. */
export function NotePicture({ card: id = '', file, side, tools }: NotePictureProps) {
  const { words, peek } = useContext(NotePageContext)!;
  const [damaged, setDamaged] = useState('');
  const card = words.cards.get(id);
  const picture = file ?? card?.picture;
  if (!picture || picture === damaged) return null;
  const isWide = card?.type === 'LOCATION' || card?.type === 'BUILDING';
  const image = (
    <img
      src={assetUrl(picture, file ? 1024 : 512)}
      alt={card?.name ?? ''}
      onError={() => setDamaged(picture)}
    />
  );
  return (
    <figure className="note-pic" data-side={side} data-wide={isWide || undefined}>
      {card ? (
        <button type="button" title={`Show ${card.name} beside the page`} onClick={() => peek(id)}>
          {image}
        </button>
      ) : (
        image
      )}
      {card && <figcaption>{card.name}</figcaption>}
      <PieceTools
        tools={[
          { sign: '⇄', name: 'Move to the other side', onPick: tools.onSide },
          { sign: '×', name: 'Take this picture out', onPick: tools.onRemove },
        ]}
      />
    </figure>
  );
}
