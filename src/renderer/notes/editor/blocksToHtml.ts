import { escapeHtml } from '@shared/basics/escapeHtml';
import { COLOUR } from '@shared/basics/schemas';
import { type Block, listDepth, type Run } from '@shared/notes/blocks';
import { itemNumbers } from '@shared/notes/noteParts';

interface Surroundings {
  /** Where a picture lies; without an address it stays empty. */
  pictureAddress?: (block: Block & { kind: 'pic' }) => string;
  cardName?: (cardId: string) => string;
}

const FONT_SIZES = { s: 'small', l: 'large', xl: 'x-large' };

/**
 * A text as the HTML of an editable page; `htmlToBlocks` reads it back. Tags and attributes are ours,
 * never a stored word: a text can come from a stranger's campaign, from a file or from an AI.
 */
export function blocksToHtml(blocks: readonly Block[], around: Surroundings = {}): string {
  if (blocks.length === 0) return '<p><br></p>';
  const numbers = itemNumbers(blocks);
  return blocks
    .map((block, at) => {
      const list = listOf(block);
      if (!list) return blockHtml(block, around);
      const start = numbers[at]! > 1 ? ` start="${numbers[at]}"` : '';
      const opens = blocks[at - 1]?.kind === block.kind ? '' : `<${list}${start}>`;
      const closes = blocks[at + 1]?.kind === block.kind ? '' : `</${list}>`;
      return `${opens}${blockHtml(block, around)}${closes}`;
    })
    .join('');
}

/** The same to paste: a few words go on in the line they are pasted into. */
export function pastedHtml(blocks: readonly Block[]): string {
  const [first] = blocks;
  return blocks.length === 1 && first!.kind === 'p' ? runsHtml(first!.runs) : blocksToHtml(blocks);
}

function listOf({ kind }: Block): string | undefined {
  if (kind === 'bullet') return 'ul';
  if (kind === 'number') return 'ol';
}

function blockHtml(block: Block, { pictureAddress, cardName }: Surroundings): string {
  switch (block.kind) {
    case 'bullet':
    case 'number': {
      const depth = listDepth(block.runs);
      const [first, ...others] = block.runs;
      if (!depth) return `<li>${runsHtml(block.runs)}</li>`;
      const text = first!.text.slice(depth);
      return `<li data-depth="${depth}">${runsHtml([{ ...first!, text }, ...others])}</li>`;
    }
    case 'read':
    case 'side':
      return `<div class="nb-${block.kind}">${runsHtml(block.runs)}</div>`;
    case 'table': {
      const rows = block.rows.map(
        (row) => `<tr>${row.map((cell) => `<td>${runsHtml(cell)}</td>`).join('')}</tr>`,
      );
      return `<table><tbody>${rows.join('')}</tbody></table>`;
    }
    case 'pic': {
      const look = block.side === 'left' ? 'nb-pic is-left' : 'nb-pic';
      const address = escapeHtml(pictureAddress?.(block) ?? '');
      return `<figure class="${look}" contenteditable="false" data-pic="${stored(block)}"><img src="${address}" alt=""></figure>`;
    }
    case 'stat': {
      const name = escapeHtml(cardName?.(block.card) ?? 'a card');
      return `<div class="nb-statph" contenteditable="false" data-stat="${stored(block)}">⚔ Stat block: ${name}</div>`;
    }
    case 'h1':
    case 'h2':
    case 'h3':
      return `<${block.kind}>${runsHtml(block.runs)}</${block.kind}>`;
    default:
      return `<p>${runsHtml(block.runs)}</p>`;
  }
}

const stored = (block: Block) => escapeHtml(JSON.stringify(block));

/** An empty line needs something that the caret can stand in. */
const runsHtml = (runs: readonly Run[]): string => runs.map(runHtml).join('') || '<br>';

function runHtml({ text, b, i, u, size, color, link }: Run): string {
  let html = escapeHtml(text).replaceAll('\n', '<br>').replaceAll('\t', '&emsp;');
  if (u) html = `<u>${html}</u>`;
  if (i) html = `<i>${html}</i>`;
  if (b) html = `<b>${html}</b>`;
  const styles: string[] = [];
  if (size && Object.hasOwn(FONT_SIZES, size)) styles.push(`font-size: ${FONT_SIZES[size]}`);
  if (color && COLOUR.test(color)) styles.push(`color: ${color}`);
  const style = styles.join('; ');
  if (style) html = `<span style="${style}">${html}</span>`;
  if (link === undefined) return html;
  return `<span class="${link ? 'nb-own' : 'nb-nolink'}" data-link="${escapeHtml(link)}">${html}</span>`;
}
