import { writeDocx } from '@main/notes/files/docxWriter';
import { type Block, type Run, runsText } from '@shared/notes/blocks';
import { blocksToText, textToBlocks } from '@shared/notes/plainText';
import { testBrowser } from '@tests/testBrowser';

/** How a book is printed. */
export interface Printing {
  columns?: number;
  /** At the top of every page; "#" is the number of the page. */
  head?: string;
  /** Further styles of the pages. */
  css?: string;
}

export interface TestBook {
  /** Each of its pages begins a new one; a long one takes several. Blocks of the kind "side" are boxes. */
  pdf(printing?: Printing): Promise<Buffer>;
  word(): Buffer;
  markdown(): Buffer;
  /** Without any marks. */
  text(): Buffer;
}

/** A rule book of our own words: each page is Markdown, or blocks where it has boxes and tables. */
export function aBook(pages: readonly (string | Block[])[]): TestBook {
  const read = pages.map((page) => (typeof page === 'string' ? textToBlocks(page) : page));
  const blocks = read.flat();
  return {
    pdf: (printing) => print(read, printing),
    word: () => Buffer.from(writeDocx(blocks)),
    markdown: () => Buffer.from(blocksToText(blocks)),
    text: () => Buffer.from(blocksToText(blocks).replace(/^(#+|-|1\.) /gm, '')),
  };
}

/** What stands in a box is positioned, and browsers draw that after everything else. */
const STYLES = `
  body { margin: 0; font: 10pt/1.3 serif; text-align: justify; }
  section + section { break-before: page; }
  h1, h2, h3 { margin: 1em 0 .3em; font-family: sans-serif; break-after: avoid; }
  h1 { column-span: all; }
  p { margin: 0 0 .3em; }
  aside { position: relative; margin: 1em 0; padding: .6em; background: #dde; break-inside: avoid; }
  td { padding: 0 .5em; vertical-align: top; }
`;

async function print(
  pages: readonly Block[][],
  { columns = 1, head = '', css = '' }: Printing = {},
): Promise<Buffer> {
  const page = await (await testBrowser()).newPage();
  try {
    const sections = pages.map((blocks) => `<section>${blocks.map(toHtml).join('')}</section>`);
    await page.setContent(
      `<style>${STYLES} section { columns: ${columns}; } ${css}</style>${sections.join('')}`,
    );
    const headerTemplate = `<p style="margin: 0 auto; font-size: 9px">${inHtml(head).replace('#', '<span class="pageNumber"></span>')}</p>`;
    return await page.pdf({
      format: 'A4',
      margin: { top: '20mm', bottom: '15mm', left: '15mm', right: '15mm' },
      preferCSSPageSize: true,
      displayHeaderFooter: head !== '',
      headerTemplate,
      footerTemplate: '<i></i>',
    });
  } finally {
    await page.close();
  }
}

function toHtml(block: Block): string {
  if (block.kind === 'pic' || block.kind === 'stat') return '';
  if (block.kind === 'table') {
    const rows = block.rows.map((row) =>
      row.map((cell) => `<td>${inHtml(runsText(cell))}</td>`).join(''),
    );
    return `<table>${rows.map((row) => `<tr>${row}</tr>`).join('')}</table>`;
  }
  const text = block.runs.map(runHtml).join('').replaceAll('\n', '<br>');
  if (block.kind === 'side' || block.kind === 'read') return `<aside>${text}</aside>`;
  const tag = /^h\d$/.test(block.kind) ? block.kind : 'p';
  return `<${tag}>${text}</${tag}>`;
}

const runHtml = ({ text, b, i }: Run) => {
  const html = i ? `<i>${inHtml(text)}</i>` : inHtml(text);
  return b ? `<b>${html}</b>` : html;
};

const inHtml = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
