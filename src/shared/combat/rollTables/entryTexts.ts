import { listed } from '@shared/basics/listed';
import { findTable } from './findTable';
import type { RollNode } from './roll';
import type { RollTable } from './rollTable';
import { dieFor } from './typedLists';

/* How the entries of a table are listed before anybody rolls. */

/** "1–4" on a table with ranges, else the entry's number. */
export function entryLabel({ ranged, die }: RollTable, index: number): string {
  const range = die ? ranged?.[index] : undefined;
  if (!range) return String(index + 1);
  return range[0] === range[1] ? String(range[0]) : range.join('–');
}

export function dieOf({ ranged, die, entries }: RollTable): number {
  return ranged && die ? die : dieFor(entries.length);
}

const LONG = 90;

export function shortEntry(text: string): string {
  const [line = ''] = text.split('\n');
  if (line !== text) return `${line} …`;
  return text.length > LONG ? (/^.*?\.(?=\s)/.exec(text)?.[0].slice(0, -1) ?? text) : text;
}

const PLACEHOLDER_LABELS: Readonly<Record<string, string>> = {
  'gem-low': 'a gem (10–50 gp)',
  'gem-mid': 'a gem (100–500 gp)',
  'gem-high': 'a gem (1,000+ gp)',
  'art-object': 'an art object',
  trinket: 'a trinket',
  'magic-common': 'a common magic item',
  'magic-uncommon': 'an uncommon magic item',
  'magic-rare': 'a rare magic item',
  'magic-very-rare': 'a very rare magic item',
  'magic-legendary': 'a legendary magic item',
  weapon: 'any weapon',
  armour: 'any armour',
};
const labelOf = (id: string) =>
  Object.hasOwn(PLACEHOLDER_LABELS, id) ? PLACEHOLDER_LABELS[id] : undefined;

/** An entry with its placeholders in words. `regionTableId`: the table that "{region}" stands for. */
export function explainEntry(
  text: string,
  own: readonly RollTable[] = [],
  regionTableId?: string,
): string {
  const tableOf = (id: string) => findTable(id === 'region' ? (regionTableId ?? '') : id, own);
  return text
    .replace(/: \{([a-z-]+)\}$/, (whole, id) => {
      const table = tableOf(id);
      return table ? ` (${table.name})` : whole;
    })
    .replace(/\b(an?|two|three) \{([a-z-]+)\}/gi, (whole, count: string, id: string) => {
      const label = labelOf(id);
      if (!label) return whole;
      return /^an?$/i.test(count) ? label : `${count} × ${label.replace(/^an? /, '')}`;
    })
    .replace(/\{([^{}]+)\}/g, (whole, content: string) => {
      if (/^\d+d\d+/.test(content)) return content.replace('*', '×');
      if (content.includes('|')) return pickInWords(content);
      if (content.startsWith('coins-')) return 'coins';
      const name = labelOf(content) ?? tableOf(content)?.name.toLowerCase();
      return name ?? (content === 'region' ? 'the region’s encounters' : whole);
    })
    .replace(/(\p{L}) (any (?:weapon|armour))(?!\))/giu, '$1 ($2)');
}

function pickInWords(content: string): string {
  const options = content.split('|');
  if (options.length > 4) return content.includes('mail') ? 'any armour' : 'any weapon';
  return listed(options, 'or');
}

/** The tables that a table rolls on, in the order in which it names them. */
export function tablesCalled(
  { entries, traits = [] }: RollTable,
  own: readonly RollTable[] = [],
): string[] {
  const texts = [...entries, ...traits.map((trait) => trait[2])];
  const named = texts.flatMap((text) => [...text.matchAll(/\{([a-z\d-]+)\}/g)]);
  return [...new Set(named.map((match) => match[1]!))].filter((id) => findTable(id, own));
}

/** Which entries of a table a result holds, as often as it rolled on it. */
export function hitIndices(node: RollNode, tableId: string): number[] {
  const inside = node.segs.flatMap((seg) =>
    typeof seg === 'string' ? [] : hitIndices(seg, tableId),
  );
  if (!('id' in node)) return inside;
  const traits = (node.traits ?? []).flatMap((trait) => hitIndices(trait.node, tableId));
  return [...(node.id === tableId ? [node.idx] : []), ...inside, ...traits];
}
