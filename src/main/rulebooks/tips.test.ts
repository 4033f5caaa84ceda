import { everyRule } from '@shared/reference/everyRule';
import { MEET_BACKLINKS, MEET_ENTRIES, MEET_SEE, RULES_MEET } from '@shared/reference/tips/meet';
import {
  CLASS_TIPS,
  COMMUNITY_TIPS,
  MORE_RULES_TIPS,
  ORIGIN_TIPS,
  RULES_TIPS,
  type TipTable,
} from '@shared/reference/tips/tables';
import { TIP_INDEX } from '@shared/reference/tips/tipIndex';
import { expect, test } from 'vitest';
import { srdRulesEntries } from './srdTables';

const ids = new Set(everyRule(srdRulesEntries()).map(({ id }) => id));

test('advice hangs on rules that exist, and none of it is lost', () => {
  expect([...TIP_INDEX.keys()].filter((id) => !ids.has(id))).toEqual([]);
  const counted = (table: TipTable) => {
    const tips = [...table.values()].flat();
    const having = (key: 'example' | 'adjust') => tips.filter((tip) => tip[key]).length;
    return [table.size, tips.length, having('example'), having('adjust')];
  };
  expect(counted(MORE_RULES_TIPS)).toEqual([49, 56, 0, 0]);
  expect(counted(RULES_TIPS)).toEqual([84, 85, 40, 0]);
  expect(counted(CLASS_TIPS)).toEqual([24, 42, 22, 0]);
  expect(counted(ORIGIN_TIPS)).toEqual([30, 30, 6, 0]);
  expect(counted(COMMUNITY_TIPS)).toEqual([27, 31, 8, 7]);
  expect(counted(TIP_INDEX)).toEqual([228, 298, 114, 14]);
  // On checks: one from the first table, two each from the second and the fifth.
  expect(TIP_INDEX.get('d20-tests/ability-checks')).toEqual(
    [MORE_RULES_TIPS, RULES_TIPS, COMMUNITY_TIPS].flatMap(
      (table) => table.get('d20-tests/ability-checks')!,
    ),
  );
});

test('every tip is short, says where it comes from, and stands there once', () => {
  const tips = [...TIP_INDEX].flatMap(([id, tips]) => tips.map((tip) => ({ id, ...tip })));
  for (const { tip, source, url } of tips) {
    expect(source).toMatch(/^.+, .+/);
    expect(url).toMatch(/^https:\/\//);
    expect(tip.length).toBeLessThanOrEqual(250);
  }
  const texts = tips.flatMap(({ tip, example }) => [tip, example]).filter(Boolean);
  expect(new Set(texts).size).toBe(texts.length);
});

test('rulings lead to their rules, and the rules back to them', () => {
  expect(MEET_ENTRIES).toHaveLength(54);
  expect([...MEET_SEE.values()].flat().filter((id) => !ids.has(id))).toEqual([]);
  expect([...MEET_SEE.values()].flat()).toHaveLength(176);
  expect(MEET_BACKLINKS.size).toBe(75);
  expect(MEET_BACKLINKS.get('glossary/concentration')?.map(({ title }) => title)).toEqual(
    [5, 8, 19, 20, 21, 22, 23, 44, 50].map((at) => RULES_MEET[at]!.title),
  );
  for (const { text } of RULES_MEET) {
    expect(text.length).toBeGreaterThan(160);
    expect(text.length).toBeLessThanOrEqual(340);
  }
});
