import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import type { ImportDraft } from '@shared/notes/import/draft';

/** Cards that an AI found in notes, ready to be looked through. Answers the import's id. */
export function readNotes(campaign: Campaign): string {
  const id = '0b7c2b5e-3a52-4c5f-9b0e-0a0a0a0a0a0a';
  const basis = 'stated' as const;
  const sources = [{ file: 'winter.txt', locator: 'paragraph 1', quote: 'Two guards.', basis }];
  const yours = campaign.cardsByName().find(({ type }) => type === 'NPC')!;
  const duplicateOf = { id: yours.id, name: yours.name, type: yours.type, exact: true };
  const card = { type: 'NPC' as const, summary: 'Sleeps well.', tags: [], sources, basis };
  const draft: ImportDraft = {
    id,
    title: 'The first winter',
    createdAt: new Date(0).toISOString(),
    status: 'open',
    source: 'a service',
    files: [{ name: 'winter.txt', kind: 'text', parts: 1, warnings: ['Smudged'], error: null }],
    cards: [
      {
        ...card,
        id: 'c1',
        name: 'Guard',
        details: { voice: 'Dry' },
        duplicateOf,
        decision: 'merge',
      },
      { ...card, id: 'c2', name: 'Gate', details: {}, duplicateOf: null, decision: 'create' },
    ],
    storylines: [
      {
        id: 's1',
        title: 'The Queue',
        summary: 'It grows.',
        acts: [{ title: 'Morning', summary: '' }],
        cardIds: ['c1'],
        sources,
        basis,
        decision: 'create',
      },
    ],
    links: [
      {
        id: 'l1',
        fromId: 'c1',
        toId: 'c2',
        type: 'KNOWS',
        secret: true,
        sources,
        basis,
        decision: 'create',
      },
    ],
    questions: [
      {
        id: 'q1',
        text: 'Who else?',
        aboutId: 'c1',
        options: ['Nobody'],
        answer: '',
        status: 'open',
      },
    ],
    unread: [],
    dropped: 0,
  };
  const folder = path.join(campaign.folder, 'imports');
  mkdirSync(folder, { recursive: true });
  writeFileSync(path.join(folder, `${id}.json`), JSON.stringify(draft));
  return id;
}
