export type RulesBlock =
  | { kind: 'head'; text: string }
  | { kind: 'list'; items: string[] }
  | { kind: 'table'; heads: string[]; rows: string[][] }
  /** `lead`: bold words that it begins with. */
  | { kind: 'text'; lead: string; text: string };

/** A text in our light Markdown as the blocks of a page. */
export function rulesBlocks(text: string): RulesBlock[] {
  const blocks = text
    .split(/\n{2,}/)
    .filter((block) => block.trim())
    .flatMap((block): RulesBlock[] => {
      const lines = block.trim().split('\n');
      if (lines.every((line) => line.trimStart().startsWith('|'))) return [tableOf(lines)];
      const head = /^#{1,6}\s+(.+)$/.exec(lines[0]!)?.[1];
      return head ? [{ kind: 'head', text: head }, ...linesOf(lines.slice(1))] : linesOf(lines);
    });
  // Some leave an empty line between the points of a list.
  return blocks.reduce<RulesBlock[]>((joined, block) => {
    const last = joined.at(-1);
    if (block.kind === 'list' && last?.kind === 'list') last.items.push(...block.items);
    else joined.push(block);
    return joined;
  }, []);
}

const BULLET = /^\s*[-*•] /;

/** Lines that follow each other: a paragraph, or the points of a list. */
function linesOf(lines: readonly string[]): RulesBlock[] {
  const end = lines.findIndex((line) => BULLET.test(line) !== BULLET.test(lines[0]!));
  const first = end < 0 ? lines : lines.slice(0, end);
  if (first.length === 0) return [];
  const block: RulesBlock = BULLET.test(first[0]!)
    ? { kind: 'list', items: first.map((line) => line.replace(BULLET, '')) }
    : paragraphOf(first.join('\n'));
  return [block, ...(end < 0 ? [] : linesOf(lines.slice(end)))];
}

function paragraphOf(text: string): RulesBlock {
  const [whole = '', lead = ''] = /^\*\*([^*]+)\*\*/.exec(text) ?? [];
  if (lead && whole.length === text.length) return { kind: 'head', text: lead };
  return { kind: 'text', lead, text: text.slice(whole.length) };
}

function tableOf(lines: string[]): RulesBlock {
  const [heads = [], ...rows] = lines
    .map((line) => line.trim())
    .filter((line) => !/^[|\s:-]+$/.test(line)) // books do without the line of dashes
    .map((line) =>
      line
        .replace(/^\||\|$/g, '')
        .split('|')
        .map((cell) => cell.trim()),
    );
  return { kind: 'table', heads, rows };
}
