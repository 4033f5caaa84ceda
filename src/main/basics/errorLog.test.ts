import { mkdtempSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { keepOutOfLog, logError, openErrorLog } from './errorLog';

let logs: string;
const log = () => readFileSync(join(logs, 'corvane.log'), 'utf8');

beforeEach(() => {
  logs = join(mkdtempSync(join(tmpdir(), 'corvane-test-')), 'logs');
  openErrorLog(logs);
});

test('an entry names the time, the place and every cause', () => {
  logError('entity:create', new Error('No board with id x', { cause: 'the row is gone' }));
  expect(log()).toMatch(/^\d{4}-\d\d-\d\dT[\d:.]+Z \[entity:create\] Error: No board with id x\n/);
  expect(log()).toContain('because: the row is gone');
});

test('a key never reaches the log, in whatever it is wrapped', () => {
  keepOutOfLog('k&y 123');
  logError('ai:test', new Error('GET https://example.org/?key=k%26y%20123 with "k&y 123" failed'));
  expect(log()).not.toMatch(/123/);
});

test('a full log makes room, and the one before it is kept', () => {
  logError('first', 'x');
  writeFileSync(join(logs, 'corvane.log'), 'y'.repeat(1_000_001));
  logError('second', 'z');
  expect(log()).toContain('[second] z');
  expect(statSync(join(logs, 'corvane.old.log')).size).toBe(1_000_001);
});

test('logging never fails', () => {
  const said = vi.spyOn(console, 'error').mockImplementation(() => {});
  openErrorLog('/dev/null/logs');
  for (const thrown of [undefined, null, Symbol('s'), Object.create(null)]) logError('any', thrown);
  expect(said).toHaveBeenCalledTimes(4);
});
