import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { openTestCampaign } from '@tests/campaign';
import { beforeEach, describe, expect, test } from 'vitest';

let campaign: Campaign;
beforeEach(() => {
  campaign = openTestCampaign();
});

/** A card as a row, without a place on any board. */
function addCard(name: string, attributes = {}): string {
  const id = randomUUID();
  campaign.log.run(`Added ${name}`, (write) => {
    write.insert('entity', { id, type: 'NPC', name, attributes, created_at: '2026-01-01' });
  });
  return id;
}

function rename(id: string, name: string): void {
  campaign.log.run(`Renamed to ${name}`, (write) => write.update('entity', id, { name }));
}

const nameOf = (id: string) => campaign.row('entity', id)?.name;
const labels = () => campaign.log.recent(10).map(({ label }) => label);

test('undo and redo walk through the steps, and a new change closes the way forward', () => {
  const mira = addCard('Mira');
  rename(mira, 'Mirabel');
  expect(campaign.log.state()).toEqual({ undoLabel: 'Renamed to Mirabel', redoLabel: null });

  expect([campaign.log.undo(), campaign.log.undo(), campaign.log.undo()]).toEqual([
    'Renamed to Mirabel',
    'Added Mira',
    null,
  ]);
  expect(nameOf(mira)).toBeUndefined();
  expect(campaign.log.redo()).toBe('Added Mira');
  expect(nameOf(mira)).toBe('Mira');

  addCard('Tom');
  expect(campaign.log.redo()).toBeNull();
  expect(labels()).toEqual(['Added Tom', 'Added Mira']);
});

describe('a step', () => {
  test('that fails half-way leaves no row, no step and no write', () => {
    const { writes } = campaign.log;
    expect(() =>
      campaign.log.run('Added a crowd', () => {
        addCard('Mira');
        throw new Error('The crowd ran away');
      }),
    ).toThrow('The crowd ran away');
    expect(campaign.rows('entity')).toEqual([]);
    expect(labels()).toEqual([]);
    expect(campaign.log.writes).toBe(writes);
  });

  test('that changes nothing in the end is not kept', () => {
    const mira = addCard('Mira');
    campaign.log.run('Nothing new', (write) => {
      expect(write.update('entity', mira, { name: 'Mira', tags: undefined })).toBe(false);
    });
    campaign.log.run('There and back', () => {
      rename(mira, 'Tom');
      rename(mira, 'Mira');
      const tom = addCard('Tom');
      campaign.log.run('', (write) => write.remove('entity', tom));
    });
    expect(labels()).toEqual(['Added Mira']);
  });

  test('takes in the steps inside it; one of them can fail on its own', () => {
    campaign.log.many('Invited guests', () => {
      const mira = addCard('Mira');
      expect(() =>
        campaign.log.run('Renamed', () => {
          rename(mira, 'Nobody');
          throw new Error('No');
        }),
      ).toThrow('No');
      expect(nameOf(mira)).toBe('Mira');
      rename(mira, 'Mirabel');
    });
    expect(campaign.rows('entity').map(({ name }) => name)).toEqual(['Mirabel']);
    expect(labels()).toEqual(['Invited guests']);
    campaign.log.undo();
    expect(campaign.rows('entity')).toEqual([]);
  });

  test('cannot wait, and stores nothing when it tries to', () => {
    expect(() =>
      campaign.log.run('Waited', async (write) => {
        write.insert('secret', { id: 'x', kind: 'secret' });
      }),
    ).toThrow('An undo step cannot wait');
    expect(campaign.rows('secret')).toEqual([]);
  });

  test('refuses card values of the wrong form, but lets old ones stand', () => {
    const frame = { x: 200, y: 0, zoom: 1 };
    expect(() => addCard('Mira', { xp: 'many', goals: 7, picture_frame: frame })).toThrow(
      /^A card value has the wrong type: xp \(.+\), goals \(.+\), picture_frame\.x \(.+\)$/,
    );
    const mira = addCard('Mira');
    campaign.db.prepare(`UPDATE entity SET attributes = '{"xp":"many"}'`).run();
    campaign.log.run('Edited', (write) => {
      write.update('entity', mira, { attributes: { xp: 'many', bio: 'Born at sea' } });
    });
    expect(campaign.row('entity', mira)?.attributes).toEqual({ xp: 'many', bio: 'Born at sea' });
  });
});

test('a row removed for good takes along what needs it, and undo brings all of it back', () => {
  const mira = addCard('Mira');
  const tom = addCard('Tom');
  campaign.log.run('Linked', (write) => {
    write.insert('relationship', {
      id: 'link',
      source_id: mira,
      target_id: tom,
      type: 'KNOWS',
    });
    write.insert('relationship_known', { id: 'k', relationship_id: 'link', known_from_min: 3 });
    write.insert('session', { id: 's', number: 1, started_at: '', start_min: 0 });
    write.insert('log_entry', {
      id: 'line',
      session_id: 's',
      at_min: 5,
      kind: 'meeting',
      entity_id: mira,
      created_at: '',
    });
  });
  const everything = () =>
    (['entity', 'relationship', 'relationship_known', 'log_entry'] as const).map((table) =>
      campaign.rows(table, '1 ORDER BY id'),
    );
  const before = everything();

  campaign.log.run('Deleted Mira', (write) => write.remove('entity', mira));
  expect(campaign.rows('relationship_known')).toEqual([]);
  expect(campaign.row('log_entry', 'line')?.entity_id).toBeNull();
  const after = everything();

  campaign.log.undo();
  expect(everything()).toEqual(before);
  campaign.log.redo();
  expect(everything()).toEqual(after);
});

test('undoTo undoes the done steps down to one, but none that is newer than those known', () => {
  const mira = addCard('Mira');
  for (const name of ['A', 'B', 'C', 'D']) rename(mira, name);
  const [newest, before, target] = campaign.log.recent(3).map(({ id }) => id);
  campaign.log.undo();
  expect(() => campaign.log.undoTo(target!, before!)).toThrow('There has been a newer change');
  expect(campaign.log.undoTo(target!, newest!)).toBe(2);
  expect(nameOf(mira)).toBe('A');
  expect(() => campaign.log.undoTo(randomUUID(), newest!)).toThrow(
    'That change is no longer in the log',
  );

  // One redo brings back what one press took, and no more.
  campaign.log.undo();
  expect(campaign.log.redo()).toBe('Renamed to A');
  expect(campaign.log.state().redoLabel).toBe('2 changes');
  expect(campaign.log.redo()).toBe('2 changes');
  expect(nameOf(mira)).toBe('C');
  campaign.log.undo();
  expect(campaign.log.redo()).toBe('Renamed to C');
  expect(campaign.log.redo()).toBe('Renamed to D');
});

test('steps with many rows and long texts go back and forth exactly', () => {
  const long = (word: string) => `${word} `.repeat(300);
  const ids = Array.from({ length: 300 }, (_, index) =>
    addCard(`Card ${index}`, { bio: long('sea') }),
  );
  const everything = () => campaign.rows('entity');
  const states = [everything()];
  campaign.log.run('Changed everything', (write) => {
    for (const [index, id] of ids.entries()) {
      if (index % 3 === 0) write.remove('entity', id);
      else if (index % 3 === 1) write.update('entity', id, { hidden: true, tags: ['sea'] });
      else write.update('entity', id, { attributes: { bio: long('sea').replace('a s', 'x') } });
    }
    addCard('Last', { bio: long('bell') });
  });
  states.push(everything());
  campaign.log.undo();
  expect(everything()).toEqual(states[0]);
  campaign.log.redo();
  expect(everything()).toEqual(states[1]);
});

test('a long text rewritten outside the steps stays when a step before it is undone', () => {
  const mira = addCard('Mira', { bio: 'Born at sea. '.repeat(100) });
  campaign.log.run('Edited', (write) => {
    write.update('entity', mira, { attributes: { bio: 'Born ashore. '.repeat(100) } });
  });
  const typed = { bio: 'Nobody knows where. '.repeat(100) };
  campaign.log.unrecorded(() => {
    campaign.db.prepare('UPDATE entity SET attributes = ?').run(JSON.stringify(typed));
  });
  campaign.log.undo();
  expect(campaign.row('entity', mira)?.attributes).toEqual(typed);
});

test('a step whose record is damaged is named, and changes nothing', () => {
  const campaign = openTestCampaign();
  campaign.setSetting('name', 'New', 'Renamed');
  campaign.db.prepare(`UPDATE command SET payload = '{"gro'`).run();
  expect(() => campaign.log.undo()).toThrow(/^What “Renamed” changed is damaged/);
  expect(campaign.info().name).toBe('New');
  expect(campaign.log.state().undoLabel).toBe('Renamed');
});
