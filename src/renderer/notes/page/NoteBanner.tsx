import { Button, ContextMenu, type MenuItem } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { query } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import type { NoteDocView, NoteMeta } from '@shared/notes/noteDocs';
import { placePicture } from '@shared/notes/notePictures';
import { type PointerEvent, useMemo, useState } from 'react';
import { askForCard, hasPicture, isPlace } from '../askForCard';
import { changeMeta } from '../changeNote';
import type { NoteWords } from './noteWords';

export interface OfTextProps {
  doc: NoteDocView;
  blocks: readonly Block[];
  words: NoteWords;
}

/** The card whose picture heads the note: the chosen one, else the first place that is named. */
export function useBannerCard({ doc: { meta }, blocks, words }: OfTextProps): string | undefined {
  const { banner } = meta;
  return useMemo(() => {
    if (banner?.card) return banner.card;
    if (banner?.file || banner?.none) return undefined;
    return placePicture(blocks, words.matcher, [...words.cards.values()]);
  }, [banner, blocks, words]);
}

const setBanner = (id: string, banner: NoteMeta['banner']) =>
  void changeMeta(id, (meta) => ({ ...meta, banner }));

/** The picture at the head of a note. Where there is none, a small button can put one there. */
export function NoteBanner(props: OfTextProps) {
  const { id, meta } = props.doc;
  const { banner } = meta;
  const card = props.words.cards.get(useBannerCard(props) ?? '');
  const [damaged, setDamaged] = useState('');
  const chosen = banner?.none ? undefined : (banner?.file ?? card?.picture);
  const picture = chosen === damaged ? undefined : chosen;
  const [menu, setMenu] = useState<{ x: number; y: number } | null>(null);
  const [movedY, setMovedY] = useState<number | null>(null);
  const y = banner?.y ?? 50;
  const items = bannerMenu(id, banner, picture ? () => setMovedY(y) : undefined);

  if (picture && movedY !== null) {
    const done = () => {
      setBanner(id, { ...(banner ?? { card: card?.id }), y: Math.round(movedY) });
      setMovedY(null);
    };
    return (
      <BannerBand picture={picture} y={movedY} onMove={setMovedY}>
        <Button onClick={() => setMovedY(null)}>Cancel</Button>
        <Button look="main" onClick={done}>
          Done
        </Button>
      </BannerBand>
    );
  }
  const open = (event: { clientX: number; clientY: number; preventDefault: () => void }) => {
    event.preventDefault();
    setMenu({ x: event.clientX, y: event.clientY });
  };
  return (
    <>
      {picture ? (
        <figure
          className="note-banner"
          title="Right-click to change or move the banner"
          onContextMenu={open}
        >
          <img
            src={assetUrl(picture, 1600)}
            alt=""
            style={{ objectPosition: `50% ${y}%` }}
            onError={() => setDamaged(picture)}
          />
          <button type="button" aria-haspopup="menu" onClick={open}>
            {banner?.file ? 'Your picture' : `From ${card?.name}`}
          </button>
        </figure>
      ) : (
        <div className="note-no-banner">
          <Button look="link" aria-haspopup="menu" onClick={open}>
            Banner picture…
          </Button>
        </div>
      )}
      {menu && <ContextMenu {...menu} label="Banner" items={items} onClose={() => setMenu(null)} />}
    </>
  );
}

function bannerMenu(
  id: string,
  banner: NoteMeta['banner'],
  onMove: (() => void) | undefined,
): MenuItem[] {
  const pick = (card: string) => setBanner(id, { card });
  return [
    {
      label: 'Use a place’s picture…',
      onClick: () =>
        askForCard({
          title: 'Banner: a place’s picture',
          isOffered: (card) => isPlace(card) && hasPicture(card),
          onPick: pick,
        }),
    },
    {
      label: 'Use another card’s picture…',
      onClick: () =>
        askForCard({ title: 'Banner: a card’s picture', isOffered: hasPicture, onPick: pick }),
    },
    {
      label: 'Insert your own picture…',
      onClick: async () => {
        const file = await query('notedoc:pickPicture');
        if (file) setBanner(id, { file });
      },
    },
    {
      label: 'Move picture',
      hint: 'See the whole picture and drag the part that shows',
      disabled: !onMove,
      onClick: onMove,
    },
    {
      label: 'Back to the first place in the note',
      disabled: !banner,
      onClick: () => setBanner(id, undefined),
    },
    {
      label: 'Remove the banner',
      danger: true,
      disabled: banner?.none,
      onClick: () => setBanner(id, { none: true }),
    },
  ];
}

interface BannerBandProps {
  picture: string;
  /** Which part shows, in per cent from the top. */
  y: number;
  onMove: (y: number) => void;
  children: React.ReactNode;
}

const BAND_PX = 170;

/** The whole picture, with a bright strip over the part that shows. */
function BannerBand({ picture, y, onMove, children }: BannerBandProps) {
  const [height, setHeight] = useState(BAND_PX);
  const band = Math.min(BAND_PX, height);
  const move = ({ currentTarget, clientY, buttons }: PointerEvent) => {
    if (buttons === 0) return;
    const { top } = currentTarget.getBoundingClientRect();
    const at = ((clientY - top - band / 2) / Math.max(1, height - band)) * 100;
    onMove(Math.min(100, Math.max(0, at)));
  };
  return (
    <>
      <p className="banner-moving">
        <span>Drag the bright strip to the part you want.</span>
        {children}
      </p>
      <div
        className="banner-whole"
        title="Drag the bright strip to the part of the picture you want"
        onPointerDown={(event) => {
          event.currentTarget.setPointerCapture(event.pointerId);
          move(event);
        }}
        onPointerMove={move}
      >
        <img
          src={assetUrl(picture, 1600)}
          alt=""
          draggable={false}
          onLoad={({ currentTarget }) => setHeight(currentTarget.offsetHeight)}
        />
        <span style={{ top: ((height - band) * y) / 100, height: band }} />
      </div>
    </>
  );
}
