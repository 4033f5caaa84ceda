import { readdir, readFile, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { replaceFile } from '@main/basics/replaceFile';
import type { Campaign } from '@main/campaign';
import { refuseLinkOut } from '@main/store/linksOut';
import { ownFolder } from '@main/store/ownFolder';
import { inTurn } from '@shared/basics/inTurn';
import { ImportDraft } from '@shared/notes/import/draft';
import type { DraftSummary, ExistingCard } from '@shared/notes/import/requests';
import { z } from 'zod';
import { type KnownCard, LookAlikes } from './lookAlikes';

/** Beside the database: a draft is no part of the campaign, and no undo step, until it is created. */
const IMPORTS = 'imports';
const DRAFT_ID = /^[0-9a-f-]{36}$/;

/** Drafts that an import is still writing. Nobody can work on one before it's finished. */
const beingRead = new Set<string>();

/** Several windows can save, create and put aside the same draft. */
const turnOf = (id: string) => `draft:${id}`;

export const draftOperations = {
  /** The cards that notes can be about. */
  importTargets(this: Campaign): readonly KnownCard[] {
    return this.cardsInPlay();
  },

  /** What the cards say now that proposals would be merged into. */
  importedOver(this: Campaign, ids: readonly string[]): ExistingCard[] {
    const wanted = new Set(ids);
    const cards = this.cardsInPlay().filter(({ id }) => wanted.has(id));
    return cards.map(({ id, name, attributes }) => ({
      id,
      name,
      // Stat blocks are long, and nobody compares them here.
      attributes: { ...attributes, statblock: undefined },
    }));
  },

  /** Those that were not put aside, the newest first. */
  async importDrafts(this: Campaign): Promise<DraftSummary[]> {
    const names = await readdir(ownFolder(this.folder, IMPORTS));
    const ids = names
      .filter((name) => name.endsWith('.json'))
      .map((name) => name.slice(0, -'.json'.length))
      .filter((id) => DRAFT_ID.test(id) && !beingRead.has(id));
    // One that can't be read is not the game master's to mend.
    const drafts = await Promise.all(ids.map((id) => inShort(this, id).catch(() => null)));
    return drafts
      .filter((draft) => draft !== null)
      .filter(({ status }) => status !== 'discarded')
      .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
  },

  async importDraft(this: Campaign, id: string): Promise<ImportDraft> {
    const draft = await storedDraft(this, id);
    return { ...draft, status: statusNow(this, draft) };
  },

  /**
   * What was created or put aside stays so, whatever a window still saves that has not heard of it; and so
   * do the proposals that another window changed. Without `changed`, all of them are as the draft has them.
   */
  saveImportDraft(this: Campaign, draft: ImportDraft, changed?: readonly string[]): Promise<void> {
    return inTurn(turnOf(draft.id), async () => {
      const stored = await storedDraft(this, draft.id).catch(() => null);
      const { status, isRecorded, unread } = stored ?? draft;
      const newest = stored && changed ? withStored(draft, stored, new Set(changed)) : draft;
      await writeDraft(this, { ...newest, status, isRecorded, unread });
    });
  },

  /** Its unread parts have been read for another draft. One that held nothing else goes. */
  forgetUnread(this: Campaign, id: string): Promise<void> {
    return inTurn(turnOf(id), async () => {
      const draft = await storedDraft(this, id);
      const { cards, storylines, links, questions } = draft;
      const isEmpty = [cards, storylines, links, questions].every(({ length }) => length === 0);
      const status = isEmpty ? 'discarded' : draft.status;
      await writeDraft(this, { ...draft, status, unread: [] });
    });
  },

  setImportStatus(this: Campaign, id: string, status: ImportDraft['status']): Promise<void> {
    return inTurn(turnOf(id), async () => {
      const draft = await this.importDraft(id);
      const isUsed = draft.status === 'committed' && status === 'open';
      await writeDraft(this, { ...draft, ...(isUsed && besideCreated(this, draft)), status });
    });
  },

  /**
   * Does something with a draft that can happen only once. The draft says so before it happens: after a
   * crash in between it can be opened again, and nothing was created twice.
   */
  useImportDraft<T>(this: Campaign, id: string, use: (draft: ImportDraft) => T): Promise<T> {
    return inTurn(turnOf(id), async () => {
      const draft = await this.importDraft(id);
      if (draft.status !== 'open') throw new Error('This import was already used');
      await writeDraft(this, { ...draft, status: 'committed', isRecorded: true });
      try {
        return use(draft);
      } catch (failure) {
        await writeDraft(this, draft);
        throw failure;
      }
    });
  },
};

function withStored(
  draft: ImportDraft,
  stored: ImportDraft,
  changed: ReadonlySet<string>,
): ImportDraft {
  const newest = <Item extends { id: string }>(items: Item[], before: readonly Item[]): Item[] => {
    const known = new Map(before.map((item) => [item.id, item]));
    return items.map((item) => (changed.has(item.id) ? item : (known.get(item.id) ?? item)));
  };
  return {
    ...draft,
    cards: newest(draft.cards, stored.cards),
    storylines: newest(draft.storylines, stored.storylines),
    links: newest(draft.links, stored.links),
    questions: newest(draft.questions, stored.questions),
  };
}

/** What was created, and not taken back, must not be there twice: it would be merged into itself. */
function besideCreated(
  campaign: Campaign,
  { id, cards, storylines }: ImportDraft,
): Pick<ImportDraft, 'cards' | 'storylines'> {
  const known = new LookAlikes(campaign.importTargets());
  const told = createdOf(campaign, id)?.storylines ?? {};
  const isTold = (story: string) =>
    campaign.rows('storyline', 'id = ? AND removed = 0', told[story] ?? '').length > 0;
  return {
    cards: cards.map((card) => {
      const duplicateOf = card.duplicateOf ?? known.find(card.name, card.type);
      const isThere = !card.duplicateOf && duplicateOf?.exact && card.decision === 'create';
      return { ...card, duplicateOf, decision: isThere ? 'merge' : card.decision };
    }),
    storylines: storylines.map((story) =>
      isTold(story.id) ? { ...story, decision: 'skip' } : story,
    ),
  };
}

/** What came of an import. It is stored in the step that creates it, and so goes with an undo. */
const Created = z.object({
  /** By their proposals, the storylines. */
  storylines: z.record(z.string(), z.string()),
});
export type Created = z.infer<typeof Created>;

export const createdKey = (draftId: string): string => `import:${draftId}`;

const createdOf = (campaign: Campaign, draftId: string): Created | undefined =>
  Created.safeParse(campaign.setting(createdKey(draftId))).data;

/** After an undo, what was created can be created again. */
function statusNow(
  campaign: Campaign,
  { id, status, isRecorded }: Pick<ImportDraft, 'id' | 'status' | 'isRecorded'>,
): ImportDraft['status'] {
  return status === 'committed' && isRecorded && !createdOf(campaign, id) ? 'open' : status;
}

async function storedDraft(campaign: Campaign, id: string): Promise<ImportDraft> {
  const text = await readFile(draftPath(campaign, id), 'utf8').catch((cause) => {
    throw new Error('That import is gone', { cause });
  });
  const draft = ImportDraft.safeParse(parsed(text));
  if (!draft.success) {
    throw new Error('This import is damaged and can’t be opened', { cause: draft.error });
  }
  return draft.data;
}

/** Keeps a draft as it grows; `end` makes it one that can be worked on. */
export function growingDraft(campaign: Campaign, id: string) {
  beingRead.add(id);
  return {
    save: (draft: ImportDraft) => writeDraft(campaign, draft),
    end: () => void beingRead.delete(id),
  };
}

function draftPath(campaign: Campaign, id: string): string {
  if (!DRAFT_ID.test(id)) throw new Error('Not an import draft');
  const path = join(IMPORTS, `${id}.json`);
  refuseLinkOut(campaign.folder, path);
  return join(campaign.folder, path);
}

async function writeDraft(campaign: Campaign, draft: ImportDraft): Promise<void> {
  const path = draftPath(campaign, draft.id);
  ownFolder(campaign.folder, IMPORTS);
  await replaceFile(path, JSON.stringify(ImportDraft.parse(draft), null, 1));
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

type Short = DraftSummary & Pick<ImportDraft, 'isRecorded'>;
const known = new Map<string, { state: string; summary: Short }>();

/** The list is asked for again after every change anywhere, and a draft can be long. */
async function inShort(campaign: Campaign, id: string): Promise<DraftSummary> {
  const path = draftPath(campaign, id);
  const { mtimeMs, size } = await stat(path);
  const state = `${mtimeMs} ${size}`;
  let last = known.get(path);
  if (last?.state !== state) {
    last = { state, summary: summaryOf(await storedDraft(campaign, id)) };
    known.set(path, last);
  }
  const { isRecorded: _, ...summary } = last.summary;
  return { ...summary, status: statusNow(campaign, last.summary) };
}

function summaryOf({ cards, questions, ...draft }: ImportDraft): Short {
  const { id, title, createdAt, status, isRecorded } = draft;
  const openQuestions = questions.filter((question) => question.status === 'open').length;
  return { id, title, createdAt, status, isRecorded, cards: cards.length, openQuestions };
}
