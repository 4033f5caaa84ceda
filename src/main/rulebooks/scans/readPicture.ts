import { chosenService, priceOf } from '@main/ai/choices';
import { generateText } from '@main/ai/generateText';
import { withoutInstructions } from '@main/ai/instructions';
import type { Job } from '@main/jobs/job';
import { scansFolder } from '@main/notes/files/scans/scanTexts';
import type { Core } from '@main/shell/core';
import { costIn } from '@shared/rulebooks/readCosts';
import type { BookRead } from '../entries/bookRead';
import { bookQuestion } from '../entries/homebrewPrompt';
import { readBookReply } from '../entries/readReply';
import { checkedEntry } from '../entries/takeAnswer';

/**
 * Has an AI read a creature from the picture of its stat block, after its text didn't add up. The answer is
 * checked like any other, and takes the place of the one before.
 */
export async function readPicture(
  core: Core,
  read: BookRead,
  key: string,
  job: Job,
): Promise<BookRead> {
  const entry = read.checked[key];
  if (!entry?.page) throw new Error('Read the book again first.');
  const path = core.bookReads.sourceOf(read);
  if (!path) {
    throw new Error(
      'The PDF is not at hand any more: choose the book again (it skips what was read), then read the pictures.',
    );
  }
  const { name, page, text = name } = entry;
  const service = await chosenService(core, 'text');
  job.progress(`Reading ${name} from page ${page}…`);
  const scans = scansFolder(core.userData);
  const pictures = await job.worker('rulebooks:drawStatBlock', { path, scans, page, text });
  let { spent } = read;
  const answer = await generateText(service, {
    ...bookQuestion(taskFor(name), {
      prompt: withoutInstructions(`Book: ${read.name}, page ${page}.`),
      images: pictures.map((bytes) => ({ bytes, mime: 'image/jpeg' })),
      maxTokens: 8000,
    }),
    signal: job.signal,
    onUsage: ({ tokensIn: sent, tokensOut: received }) => {
      spent += costIn(read.unit, { sent, received }, priceOf(core.profile, 'text'));
    },
  });
  const found = checkedEntry(entry, readBookReply(answer, read.name, `page ${page}`), 'picture');
  const checked = found.value ? found : { ...entry, problems: found.problems };
  return core.bookReads.save({ ...read, spent, checked: { ...read.checked, [key]: checked } });
}

const taskFor = (name: string): string =>
  `The picture is a stat block cut from a page of the book (or the whole page): copy the stat block of "${withoutInstructions(name)}" from it, every number exactly as printed. Reply with that one creature only.`;
