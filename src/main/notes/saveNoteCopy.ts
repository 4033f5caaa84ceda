import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import type { Platform } from '@main/shell/platform/platform';
import { safeFolderName } from '@shared/basics/folderNames';
import type { NotePictureJpeg } from '@shared/notes/requests';
import { type CopyPicture, writeDocxCopy } from './files/docxCopy';

/** Asks where to save a note as a Word file for people; answers where it is, or null. */
export async function saveNoteCopy(
  campaign: Campaign,
  platform: Platform,
  id: string,
  { banner, pictures }: { banner?: NotePictureJpeg; pictures: (NotePictureJpeg | null)[] },
): Promise<string | null> {
  const { title, folder } = campaign.noteRow(id);
  const file = await platform.saveAs(
    'Save a copy as a Word file',
    `${safeFolderName(title, 'Note')}.docx`,
    [{ name: 'Word document', extensions: ['docx'] }],
  );
  if (!file) return null;
  const { name } = campaign.info();
  const date = new Date().toLocaleDateString('en-GB', { dateStyle: 'long' });
  const copy = writeDocxCopy(await campaign.noteText(id), {
    title,
    subtitle: [name, folder.replaceAll('/', ' › '), `Saved ${date}`].filter(Boolean).join(' · '),
    footer: `${name} · ${title}`,
    banner: banner && asFile(banner),
    pictures: pictures.map((picture) => picture && asFile(picture)),
    names: campaign.cardNames(),
  });
  await replaceFile(file, copy);
  return file;
}

const asFile = ({ jpeg, w, h }: NotePictureJpeg): CopyPicture => ({
  jpeg: Buffer.from(jpeg, 'base64'),
  w,
  h,
});

const MARGIN_MM = 14;

/** The same as a PDF of a page, which must not do anything by itself. */
export async function saveNotePdf(
  campaign: Campaign,
  platform: Platform,
  id: string,
  html: string,
): Promise<string | null> {
  if (!html.trim() || /<script|javascript:/i.test(html)) {
    throw new Error('That page could not be made into a PDF');
  }
  const name = `${safeFolderName(campaign.noteRow(id).title, 'Note')}.pdf`;
  const file = await platform.saveAs('Save as PDF', name, [{ name: 'PDF', extensions: ['pdf'] }]);
  if (!file) return null;
  await replaceFile(file, await platform.renderPdf(html, 'A4', MARGIN_MM));
  return file;
}
