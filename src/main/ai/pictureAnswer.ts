import { openPicture } from '@main/basics/openPicture';
import { AiError } from './aiError';
import type { PictureData } from './generateText';
import type { ResolvedService } from './service';

export const noImage = ({ info }: ResolvedService): AiError =>
  new AiError('empty', `${info.name} did not send back an image.`);

const refused = ({ info }: ResolvedService): AiError =>
  new AiError(
    'refused',
    `${info.name} did not send back an image. It may have refused the description; try rewording it.`,
  );

export function pictureFrom64(
  data: string | undefined,
  service: ResolvedService,
  mime = 'image/png',
): PictureData {
  if (!data) throw refused(service);
  return { bytes: Buffer.from(data, 'base64'), mime };
}

const KINDS = new Set(['png', 'jpeg', 'webp']);

/** Nothing else may come to lie among the campaign's pictures. Its kind is what it is, not what was said. */
export async function checkedPicture(
  service: ResolvedService,
  { bytes }: PictureData,
): Promise<PictureData> {
  const format = await openPicture(bytes)
    .then((picture) => picture.metadata())
    .then(
      (found) => found.format,
      () => '',
    );
  if (!KINDS.has(format)) throw refused(service);
  return { bytes, mime: `image/${format}` };
}
