import { randomUUID } from 'node:crypto';
import { basename, extname } from 'node:path';
import { AiError } from '@main/ai/aiError';
import { askPatiently, MINUTE } from '@main/ai/askPatiently';
import { sourceLine } from '@main/ai/choices';
import { generateText } from '@main/ai/generateText';
import { withoutInstructions } from '@main/ai/instructions';
import type { ResolvedService } from '@main/ai/service';
import { sentenceOf } from '@main/basics/faults';
import type { Campaign } from '@main/campaign';
import type { Job } from '@main/jobs/job';
import { untilStopped } from '@main/jobs/untilStopped';
import { counted } from '@shared/basics/counted';
import { groupBy } from '@shared/basics/groupBy';
import type { ImportDraft, ImportFile, UnreadPart } from '@shared/notes/import/draft';
import type { ReadNotes } from '@shared/notes/import/requests';
import { noteKind } from '@shared/notes/noteFiles';
import type { NotesFileParts } from '../files/notesFile';
import { buildDraft } from './buildDraft';
import { growingDraft } from './drafts';
import { LookAlikes } from './lookAlikes';
import { NOTES_SYSTEM, notesPrompt } from './notesPrompt';
import { type PartAnswer, readPartReply } from './partAnswer';

interface ToRead {
  paths: string[];
  title: string;
  replace: Record<string, string>;
  keepAi: string[];
}

/** What is known of a file so far. */
interface FileSoFar extends Pick<ImportFile, 'name' | 'kind' | 'warnings' | 'error'> {
  path?: string;
  chunks: NotesFileParts['chunks'];
  image: NotesFileParts['image'];
  /** All of it was read, or nothing more can be. */
  isOver: boolean;
}

const STOPPED = 'Stopped before the end.';
const CUT_OFF = 'the answer was cut off; what came before the end is here.';
/** The answer to a part full of names is long. */
const MOST_TOKENS = 8000;
/** Whoever looks on can stop it, and then has what was read before. */
const LONGEST_WAIT = 5 * MINUTE;

/** Reads chosen files, keeps them among the notes and has a service propose cards. */
export async function readForCards(
  campaign: Campaign,
  service: ResolvedService,
  { paths, title, replace, keepAi }: ToRead,
  job: Job,
): Promise<ReadNotes> {
  const files: FileSoFar[] = paths.map((path) => ({
    path,
    name: basename(path),
    kind: noteKind(extname(path)),
    warnings: [],
    error: null,
    chunks: [],
    image: null,
    isOver: false,
  }));
  await untilStopped(job, () =>
    job.worker('notes:parts', { paths }, (read) => {
      const file = files.find(({ path }) => path === read.path)!;
      if ('failure' in read) Object.assign(file, { error: read.failure, isOver: true });
      else Object.assign(file, read.parts);
      if (keepAi.includes(read.path)) return;
      file.chunks = file.chunks.map((chunk) => ({
        ...chunk,
        text: withoutInstructions(chunk.text),
      }));
    }),
  );
  if (!job.signal.aborted) await keepFiles(campaign, files, replace);
  const only = files.length === 1 ? files[0]!.name : counted(files.length, 'file');
  return propose(campaign, service, files, title || only, job);
}

/** Asks again about the parts of a draft of which no answer could be used. */
export async function readAgain(
  campaign: Campaign,
  service: ResolvedService,
  draftId: string,
  job: Job,
): Promise<ReadNotes> {
  const { title, unread } = await campaign.importDraft(draftId);
  const files: FileSoFar[] = [];
  for (const [name, parts] of groupBy(unread, ({ file }) => file)) {
    const { kind } = parts[0]!;
    const image = kind === 'picture' ? await keptPicture(campaign, name, job) : null;
    files.push({ name, kind, chunks: parts, image, warnings: [], error: null, isOver: false });
  }
  const read = await propose(campaign, service, files, title, job);
  if (!job.signal.aborted) await campaign.forgetUnread(draftId);
  return read;
}

/** A picture was kept among the notes before it was sent. */
async function keptPicture(campaign: Campaign, name: string, job: Job) {
  const note = campaign.notesInPlay().find(({ original_name }) => original_name === name);
  const path = note && campaign.assetFile(note.file);
  if (!path) throw new Error(`${name} is no longer among your notes. Choose the file again.`);
  let image: FileSoFar['image'] = null;
  await job.worker('notes:parts', { paths: [path] }, (read) => {
    if ('parts' in read) image = read.parts.image;
  });
  return image;
}

/** The same for lines that are new in a note. */
export function readLines(
  campaign: Campaign,
  service: ResolvedService,
  { name, chunks }: Pick<NotesFileParts, 'name' | 'chunks'>,
  job: Job,
): Promise<ReadNotes> {
  const file = { name, chunks, kind: 'text', warnings: [], error: null } as const;
  return propose(
    campaign,
    service,
    [{ ...file, warnings: [], image: null, isOver: false }],
    name,
    job,
  );
}

/** A file that can't be kept can still be read. */
async function keepFiles(campaign: Campaign, files: FileSoFar[], replace: ToRead['replace']) {
  const known = await campaign.knownNotesFiles(files.flatMap(({ path }) => path ?? []));
  const isThere = (path: string) => known.some((file) => file.path === path && file.isSame);
  const kept = files.flatMap(({ path, error, warnings }) =>
    path && error === null && !isThere(path) ? { path, warnings } : [],
  );
  const keep = (some: typeof kept, work: () => Promise<unknown>) =>
    work().catch((failure) => {
      const why = sentenceOf(failure, 'This');
      for (const { warnings } of some) {
        warnings.push(`It was read, but not kept among your notes: ${why}`);
      }
    });
  for (const file of kept) {
    const replaceId = replace[file.path];
    if (replaceId) await keep([file], () => campaign.addNoteDoc(file.path, { replaceId }));
  }
  const fresh = kept.filter(({ path }) => !replace[path]);
  const paths = fresh.map(({ path }) => path);
  if (paths.length > 0) await keep(fresh, () => campaign.keepNotesFiles(paths, ''));
}

/**
 * Asks the service about one part after the other. After each the draft is saved with all that was read
 * so far: whatever ends the import, what was paid for is there.
 */
async function propose(
  campaign: Campaign,
  service: ResolvedService,
  files: FileSoFar[],
  title: string,
  job: Job,
): Promise<ReadNotes> {
  const { signal } = job;
  const answers: PartAnswer[] = [];
  const unread: UnreadPart[] = [];
  const meta = { id: randomUUID(), title, createdAt: new Date().toISOString() };
  const growing = growingDraft(campaign, meta.id);
  let known = new LookAlikes(campaign.importTargets());
  const save = async (): Promise<ImportDraft> => {
    const cards = campaign.importTargets();
    if (cards !== known.cards) known = new LookAlikes(cards);
    const reports = files.map(reportOf);
    const draft = buildDraft(answers, known, {
      ...meta,
      source: sourceLine(service),
      files: reports,
      unread,
    });
    await growing.save(draft);
    return draft;
  };

  const parts = files.reduce((sum, { chunks }) => sum + chunks.length, 0);
  let asked = 0;
  const ask = async ({ name, image, chunks }: FileSoFar, at: number): Promise<string> => {
    const done = asked++;
    const say = (text: string) => job.progress(text, done, parts);
    say(`Reading ${name}, part ${at + 1} of ${chunks.length}…`);
    const part = { file: name, ...chunks[at]!, isPicture: image !== null };
    const question = {
      system: NOTES_SYSTEM,
      prompt: notesPrompt(part, known.cards, campaign.info().name),
      images: image ? [image] : undefined,
      maxTokens: MOST_TOKENS,
      json: true,
      signal,
    };
    return askPatiently(() => generateText(service, question), {
      signal,
      longestMs: LONGEST_WAIT,
      say,
    });
  };

  /** Why the service will answer nothing more. */
  let refusal: unknown = null;
  const readPart = async (file: FileSoFar, at: number) => {
    const { locator } = file.chunks[at]!;
    let reply = '';
    try {
      if (refusal) throw refusal;
      reply = await ask(file, at);
      const { isCut, ...read } = readPartReply(reply);
      answers.push({ file: file.name, locator, ...read });
      if (isCut) file.warnings.push(`${locator}: ${CUT_OFF}`);
    } catch (failure) {
      if (signal.aborted) return;
      const sentence = sentenceOf(failure, 'Reading it');
      file.warnings.push(`${locator}: ${sentence}`);
      if (failure instanceof AiError && failure.endsAll) refusal = failure;
      const lost = file.chunks.slice(at, isLasting(failure) ? undefined : at + 1);
      const { name, kind } = file;
      unread.push(...lost.map((part) => ({ ...part, file: name, kind, why: sentence, reply })));
      if (file.chunks.length > 1 && !isLasting(failure)) return;
      file.error = sentence;
      file.isOver = true;
    }
  };

  try {
    for (const file of files) {
      for (const at of file.chunks.keys()) {
        if (signal.aborted || file.isOver) break;
        await readPart(file, at);
        await save();
      }
      if (!signal.aborted) file.isOver = true;
    }
    const draft = await save();
    return { draftId: draft.id, cards: draft.cards.length };
  } finally {
    growing.end();
  }
}

/** What keeps a service from one part of a file keeps it from the next, too. */
function isLasting(failure: unknown): boolean {
  return failure instanceof AiError && (failure.endsAll || failure.kind === 'refused');
}

const reportOf = ({ name, kind, chunks, warnings, error, isOver }: FileSoFar): ImportFile => ({
  name,
  kind,
  parts: chunks.length,
  warnings: isOver ? warnings : [...warnings, STOPPED],
  error,
});
