import { Button, useMenu } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { query, say } from '@renderer/store/useWindow';
import type { RefObject } from 'react';
import { duplicateNote } from '../library/noteMenus';
import { type OfTextProps, useBannerCard } from './NoteBanner';
import { notePageHtml } from './notePageHtml';
import { pictureJpeg } from './pictureJpeg';

/** Copies of a note for outside, and one beside it. */
export function SaveAs({ book, ...props }: OfTextProps & { book: RefObject<HTMLElement | null> }) {
  const { doc, blocks, words } = props;
  const { id, meta } = doc;
  const bannerCard = useBannerCard(props);
  const pictureOf = (card: string | undefined) => words.cards.get(card ?? '')?.picture;

  const savePdf = async () => {
    say('Making the PDF…');
    const path = await query('notedoc:savePdf', { id, html: await notePageHtml(book.current!) });
    if (path) say(`Saved ${path}`);
  };
  const saveWord = async () => {
    const bannerFile = meta.banner?.none ? undefined : (meta.banner?.file ?? pictureOf(bannerCard));
    const jpegs = blocks.flatMap((block) => {
      if (block.kind !== 'pic') return [];
      const file = block.file ?? pictureOf(block.card);
      return [file ? pictureJpeg(assetUrl(file, block.file ? 1024 : 512), 1400) : null];
    });
    const banner = bannerFile ? await pictureJpeg(assetUrl(bannerFile, 1600), 1600) : null;
    const path = await query('notedoc:saveCopy', {
      id,
      banner: banner ?? undefined,
      pictures: await Promise.all(jpegs),
    });
    if (path) say(`Saved ${path}`);
  };
  const { button, menu } = useMenu('Save as', () => [
    { label: 'PDF…', hint: 'The note as it looks here', onClick: () => void savePdf() },
    {
      label: 'Word…',
      hint: 'With its title, campaign, banner and pictures',
      onClick: () => void saveWord(),
    },
    {
      label: 'Save as a new note',
      hint: 'A copy beside this one; this one stays as it is',
      onClick: () => void duplicateNote(id),
    },
  ]);
  return (
    <>
      <Button look="bar" title="Saves a copy as a PDF or Word file, or as a new note" {...button}>
        Save as… ▾
      </Button>
      {menu}
    </>
  );
}
