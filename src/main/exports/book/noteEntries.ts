import { escapeHtml } from '@shared/basics/escapeHtml';
import { type Block, listDepth, type Run, runsText } from '@shared/notes/blocks';
import { isInserted } from '@shared/notes/noteParts';
import { clean, heading, readAloud } from './bookTexts';

/** A note as the entries of a chapter. Pictures and stat blocks stay where they are. */
export function noteEntries(blocks: readonly Block[]): string[] {
  const entries: string[] = [];
  let last: Block['kind'] | null = null;
  for (const block of blocks) {
    if (isInserted(block)) continue;
    const isSame = block.kind === last;
    last = block.kind;
    if (block.kind === 'table') {
      entries.push(tableHtml(block.rows));
      continue;
    }
    const text = clean(runsText(block.runs));
    if (!text) continue;
    const words = runsHtml(block.runs);
    switch (block.kind) {
      case 'h1':
      case 'h2':
      case 'h3':
        entries.push(heading((Number(block.kind.slice(1)) + 1) as 2 | 3 | 4, text));
        break;
      case 'bullet':
      case 'number': {
        // Items in a row are one list: it counts on, and stands closer.
        const list = block.kind === 'bullet' ? 'ul' : 'ol';
        const depth = listDepth(block.runs);
        const item = `<li${depth ? ` style="margin-left: ${depth * 4}mm"` : ''}>${words}</li>`;
        const open = isSame ? entries.pop()!.slice(0, -`</${list}>`.length) : `<${list}>`;
        entries.push(`${open}${item}</${list}>`);
        break;
      }
      case 'read':
        entries.push(readAloud(text));
        break;
      case 'side':
        entries.push(`<div class="side"><p class="boxed">${words}</p></div>`);
        break;
      default:
        entries.push(`<p>${words}</p>`);
    }
  }
  return entries;
}

const tableHtml = (rows: readonly Run[][][]): string =>
  `<table class="when">${rows
    .map((row) => `<tr>${row.map((cell) => `<td>${runsHtml(cell)}`).join('')}`)
    .join('')}</table>`;

const runsHtml = (runs: readonly Run[]): string =>
  runs
    .map(({ text, b, i }) => {
      const words = escapeHtml(text.replace(/^\t+/, '')).replace(/\r?\n/g, '<br>');
      const leaning = i ? `<i>${words}</i>` : words;
      return b ? `<b>${leaning}</b>` : leaning;
    })
    .join('');
