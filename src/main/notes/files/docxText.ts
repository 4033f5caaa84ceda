import { escapeHtml } from '@shared/basics/escapeHtml';
import type { Block, Run, TextKind } from '@shared/notes/blocks';
import { isInserted } from '@shared/notes/noteParts';

/** What XML can't hold, however it is written: a file with one of these opens nowhere. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: these are what must go
const FORBIDDEN = /[\0-\x08\x0b\x0c\x0e-\x1f\ufffe\uffff]/g;
/** Text from PDFs and old files has these between words. */
const BREAKS = '\v\f';

export const xmlText = (text: string): string =>
  escapeHtml(text.replace(FORBIDDEN, (letter) => (BREAKS.includes(letter) ? ' ' : '')));

/** Where the links of a document lead, by target: the ids under which it knows them. */
export class LinkTargets {
  readonly #ids = new Map<string, string>();

  idOf(link: string): string {
    const target = targetOf(link);
    const id = this.#ids.get(target) ?? `rId${this.#ids.size + 10}`;
    this.#ids.set(target, id);
    return id;
  }

  [Symbol.iterator]() {
    return this.#ids[Symbol.iterator]();
  }
}

function targetOf(link: string): string {
  if (link === '') return 'cv-nolink:';
  return link.startsWith('note:') ? `cv-${link}` : `cv-card:${link}`;
}

/** Every numbered list counts from 1, so each has a number of its own. */
export class Lists {
  readonly bullets = 1;
  count = 1;
  #last: Block | undefined;

  /** The number of the list that the block is an item of. To be asked for every block in turn. */
  of(block: Block): number {
    if (block.kind === 'number' && this.#last?.kind !== 'number') this.count++;
    if (!isInserted(block)) this.#last = block;
    return block.kind === 'number' ? this.count : this.bullets;
  }
}

function runXml(run: Run, links: LinkTargets): string {
  const properties = [run.b && '<w:b/>', run.i && '<w:i/>', run.u && '<w:u w:val="single"/>'];
  const look = properties.filter(Boolean).join('');
  const pieces = run.text.replace(/\r\n?/g, '\n').split(/([\n\t])/);
  const text = pieces.map(pieceXml).join('');
  const xml = `<w:r>${look && `<w:rPr>${look}</w:rPr>`}${text}</w:r>`;
  if (run.link === undefined) return xml;
  return `<w:hyperlink r:id="${links.idOf(run.link)}">${xml}</w:hyperlink>`;
}

function pieceXml(piece: string): string {
  if (piece === '\n') return '<w:br/>';
  if (piece === '\t') return '<w:tab/>';
  return piece && `<w:t xml:space="preserve">${xmlText(piece)}</w:t>`;
}

const STYLES: Partial<Record<TextKind, string>> = {
  h1: 'Heading1',
  h2: 'Heading2',
  h3: 'Heading3',
  read: 'ReadAloud',
  side: 'Sidebar',
  bullet: 'ListParagraph',
  number: 'ListParagraph',
};

export function paraXml(
  kind: TextKind,
  runs: readonly Run[],
  links: LinkTargets,
  list = 1,
): string {
  const isItem = kind === 'bullet' || kind === 'number';
  const numbering = isItem
    ? `<w:numPr><w:ilvl w:val="0"/><w:numId w:val="${list}"/></w:numPr>`
    : '';
  const text = runs.map((run) => runXml(run, links)).join('');
  return STYLES[kind] ? styledXml(STYLES[kind], text, numbering) : `<w:p>${text}</w:p>`;
}

export const styledXml = (style: string, content: string, more = ''): string =>
  `<w:p><w:pPr><w:pStyle w:val="${style}"/>${more}</w:pPr>${content}</w:p>`;
