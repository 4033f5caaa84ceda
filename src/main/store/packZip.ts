import { createReadStream, createWriteStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { pipeline } from 'node:stream/promises';
import { isSparse } from '@main/basics/room';
import type { Thread } from '@main/jobs/thread';
import { ZipFile } from 'yazl';
import { eachFile, filesText } from './campaignFiles';

interface Packing {
  /** The file to write. */
  zip: string;
  /** Each file with its path inside the ZIP. */
  files: { path: string; inside: string }[];
}

/** Files that are compressed already. */
const PACKED = /\.(png|jpe?g|jfif|webp|gif|docx|pdf|zip)$/i;

/** Packs files into a ZIP. */
export async function packZip({ zip, files }: Packing, thread: Thread): Promise<void> {
  const stats = await eachFile(files, ({ path }) => stat(path));
  const bytes = stats.reduce((sum, { size }) => sum + size, 0);
  const packing = new ZipFile();
  const output = createWriteStream(zip);
  const fail = (failure: unknown) => output.destroy(failure as Error);
  let packed = 0;
  for (const [at, { path, inside }] of files.entries()) {
    const { mtime } = stats[at]!;
    const compress = !PACKED.test(path) || isSparse(stats[at]!);
    packing.addReadStreamLazy(inside, { mtime, compress }, (read) => {
      const file = createReadStream(path).on('error', fail);
      read(null, file);
      file.on('data', (part) => {
        packed += part.length;
        thread.progress(filesText(at + 1, files.length), packed, bytes);
      });
    });
  }
  packing.on('error', fail).end();
  await pipeline(packing.outputStream, output);
}
