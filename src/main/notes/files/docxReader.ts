import { posix } from 'node:path';
import {
  type Block,
  cutRuns,
  MOST_DEPTH,
  type Run,
  runsText,
  type TextKind,
} from '@shared/notes/blocks';
import { isPictureExtension, storedExt } from '@shared/pictures/pictureFiles';
import { readMarker } from './docxMarkers';
import { readStyles, type TextStyle } from './docxStyles';
import { MOST_UNPACKED_MB, refuseTooLong } from './tooMuch';
import { childOf, elementsOf, readXml, type XmlElement } from './xmlTree';
import { ZipReader, zipEntryMark } from './zip';

const WORD = /\/wordprocessingml\/(2006\/)?main$/;
const RELATIONS = /\/relationships$/;

/** The pictures in the text of a Word file: by the names of their files, the entries that hold them. */
export type DocxPictures = Map<string, string>;

/** Under the assets: where the pictures in notes lie. */
export const PICTURES = 'notes/pictures';

/**
 * The text of a Word file, whichever program saved it. What the writer beside this one wrote reads as the
 * blocks that it was written from. Its pictures are left out, unless there are `pictures` to put them into.
 */
export function readDocxBlocks(bytes: Uint8Array, pictures?: DocxPictures): Block[] {
  const archive = Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const entries = new ZipReader(archive, MOST_UNPACKED_MB);
  const part = (name: string, vocabulary = WORD) => {
    const entry = entries.read(name);
    return entry && readXml(textOf(entry), vocabulary);
  };
  const document = part('word/document.xml');
  if (!document) throw new Error('This Word file has no document text');
  const styles = part('word/styles.xml');
  const numbering = part('word/numbering.xml');
  const relations = part('word/_rels/document.xml.rels', RELATIONS);
  const body = childOf(childOf(document, 'document'), 'body');
  const reader = new BodyReader(
    readStyles(styles),
    numbering ? listKinds(numbering) : new Map(),
    relations ? linkTargets(relations) : new Map(),
    new Map([
      ...remarks(part('word/footnotes.xml'), 'footnote'),
      ...remarks(part('word/endnotes.xml'), 'endnote'),
    ]),
    (target) => {
      const entry = posix.resolve('/word', target).slice(1);
      const extension = storedExt(posix.extname(entry));
      const mark = pictures && isPictureExtension(extension) && zipEntryMark(archive, entry);
      if (!mark) return null;
      pictures.set(mark + extension, entry);
      return `${PICTURES}/${mark}${extension}`;
    },
  );
  return body ? refuseTooLong(reader.blocksIn(body)) : [];
}

/** The same as plain lines, one for each paragraph and each row of a table. */
export function docxParagraphs(bytes: Uint8Array): string[] {
  return readDocxBlocks(bytes)
    .flatMap((block) => {
      if (block.kind === 'table') {
        return block.rows.map((row) =>
          row.map((cell) => runsText(cell).replace(/\s*\n\s*/g, ' ')).join(' | '),
        );
      }
      return 'runs' in block ? [runsText(block.runs).trim()] : [];
    })
    .filter((line) => /[^\s|]/.test(line));
}

/** How many pictures stand in the text that none of its blocks shows. */
export function docxPictures(bytes: Uint8Array, blocks?: readonly Block[]): number {
  const archive = Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const entries = new ZipReader(archive, MOST_UNPACKED_MB);
  const document = textOf(entries.read('word/document.xml') ?? Buffer.alloc(0));
  // Each may stand there twice, once for older programs.
  const drawn = /<\w+:(?:blip|imagedata)\s[^>]*?\br:(?:embed|link|id)="([^"]*)"/g;
  const all = new Set([...document.matchAll(drawn)].map(([, id]) => id)).size;
  if (all === 0) return 0;
  const shown = (blocks ?? readDocxBlocks(bytes, new Map())).filter(({ kind }) => kind === 'pic');
  return Math.max(0, all - new Set(shown.map((block) => JSON.stringify(block))).size);
}

function textOf(entry: Buffer): string {
  const isUtf16 = entry[0] === 0xff && entry[1] === 0xfe;
  return entry.toString(isUtf16 ? 'utf16le' : 'utf8').replace(/^\uFEFF/, '');
}

type ListKind = 'bullet' | 'number';

/** By the number of a list and its level: "3 0". */
function listKinds(numbering: XmlElement): Map<string, ListKind> {
  const parts = elementsOf(childOf(numbering, 'numbering') ?? numbering);
  const shapes = new Map(
    parts
      .filter(({ name }) => name === 'abstractNum')
      .map((shape) => [shape.attributes.abstractNumId, shape]),
  );
  const kinds = new Map<string, ListKind>();
  for (const list of parts.filter(({ name }) => name === 'num')) {
    const shape = shapes.get(valOf(list, 'abstractNumId') ?? '');
    for (const level of shape ? elementsOf(shape) : []) {
      if (level.name !== 'lvl') continue;
      const format = valOf(level, 'numFmt');
      const kind = format === 'bullet' || format === 'none' ? 'bullet' : 'number';
      kinds.set(`${list.attributes.numId} ${level.attributes.ilvl}`, kind);
    }
  }
  return kinds;
}

function linkTargets(relations: XmlElement): Map<string, string> {
  const all = elementsOf(childOf(relations, 'Relationships') ?? relations);
  return new Map(all.map(({ attributes }) => [attributes.Id ?? '', attributes.Target ?? '']));
}

/** What stands at the foot of a page or at the end, by what leads to it: "footnote 2". */
function remarks(part: XmlElement | null, kind: 'footnote' | 'endnote'): [string, string][] {
  const all = part ? elementsOf(childOf(part, `${kind}s`) ?? part) : [];
  return all
    .filter(({ attributes }) => !attributes.type) // the others are only lines between them
    .map((remark) => [`${kind} ${remark.attributes.id}`, wordsIn(remark).trim()]);
}

const valOf = (element: XmlElement | undefined, name: string): string | undefined =>
  childOf(element, name)?.attributes.val;

/** What is no text of the document, whatever is in it: what was deleted, and what is only told of it. */
const SKIPPED = new Set([
  'del',
  'moveFrom',
  'rPr',
  'pPr',
  'tblPr',
  'tcPr',
  'sdtPr',
  'instrText',
  'delText',
  'rt',
]);

/** A paragraph as it is gathered. */
interface Gathered {
  runs: Run[];
  /** Text that isn't shown: what Word has no place for travels in it. */
  hidden: string;
  /** Paths under the assets. */
  pictures: string[];
  /** Text boxes stand beside the text of their paragraph. */
  boxes: XmlElement[];
}

class BodyReader {
  constructor(
    private readonly styles: ReadonlyMap<string, TextStyle>,
    private readonly lists: ReadonlyMap<string, ListKind>,
    private readonly targets: ReadonlyMap<string, string>,
    private readonly remarks: ReadonlyMap<string, string>,
    /** The path under the assets that a picture of the file gets; null for one that can't be shown. */
    private readonly pictureAt: (target: string) => string | null,
  ) {}

  blocksIn(container: XmlElement): Block[] {
    const blocks: Block[] = [];
    for (const element of elementsOf(container)) {
      if (element.name === 'p') blocks.push(...this.#paragraph(element));
      else if (element.name === 'tbl') blocks.push(...this.#table(element));
      else if (!SKIPPED.has(element.name)) blocks.push(...this.blocksIn(element));
    }
    return blocks;
  }

  #paragraph(paragraph: XmlElement): Block[] {
    const gathered: Gathered = { runs: [], hidden: '', pictures: [], boxes: [] };
    this.#gather(paragraph, gathered);
    const { runs, hidden, boxes } = gathered;
    const inBoxes = boxes.flatMap((box) => this.blocksIn(box));
    // A picture in a paragraph stands beside it.
    const pictures = [...new Set(gathered.pictures)].map(
      (file): Block => ({ kind: 'pic', file, side: 'right' }),
    );
    const marker = readMarker(hidden, runs);
    if (marker) return [...pictures, ...marker, ...inBoxes];
    if (!runsText(runs).trim()) return [...pictures, ...inBoxes];
    const { kind, depth } = this.#kindOf(paragraph);
    const further = '\t'.repeat(Math.min(MOST_DEPTH, depth));
    if (further) runs[0] = { ...runs[0]!, text: further + runs[0]!.text };
    return [...pictures, { kind, runs: cutRuns(runs) }, ...inBoxes];
  }

  /** `depth`: how far in an item of a list stands. */
  #kindOf(paragraph: XmlElement): { kind: TextKind; depth: number } {
    const properties = childOf(paragraph, 'pPr');
    const style = this.styles.get(valOf(properties, 'pStyle') ?? '');
    if (style?.kind) return { kind: style.kind, depth: 0 };
    const numbering = childOf(properties, 'numPr');
    const list = valOf(numbering, 'numId') ?? style?.list ?? '0';
    if (list === '0') return { kind: 'p', depth: 0 };
    const level = valOf(numbering, 'ilvl') ?? '0';
    return { kind: this.lists.get(`${list} ${level}`) ?? 'bullet', depth: Number(level) };
  }

  #table(table: XmlElement): Block[] {
    const rows = inside(table, 'tr').map((row) =>
      inside(row, 'tc').map((cell) => this.#cellRuns(cell)),
    );
    return rows.some((row) => row.length > 0) ? [{ kind: 'table', rows }] : [];
  }

  /** A cell holds words only: of a table or a box in it, the lines. */
  #cellRuns(cell: XmlElement): Run[] {
    const lines = this.blocksIn(cell).flatMap((block) => {
      if (block.kind === 'table') return block.rows.map((row) => joined(row, ' | '));
      return 'runs' in block ? [block.runs] : [];
    });
    return cutRuns(joined(lines, '\n'));
  }

  #gather(element: XmlElement, gathered: Gathered, link?: string): void {
    for (const child of elementsOf(element)) {
      const { name } = child;
      if (SKIPPED.has(name)) continue;
      if (name === 'r') this.#run(child, gathered, link);
      else if (name === ':oMath') addRun(gathered.runs, { text: wordsIn(child) });
      else if (name === 'hyperlink') this.#gather(child, gathered, this.#linkOf(child) ?? link);
      else this.#gather(child, gathered, link);
    }
  }

  #run(run: XmlElement, gathered: Gathered, link?: string): void {
    const properties = childOf(run, 'rPr');
    const text = this.#textOf(run, gathered);
    if (!text) return;
    if (isOn(properties, 'vanish')) {
      gathered.hidden += text;
      return;
    }
    const b = isOn(properties, 'b');
    const i = isOn(properties, 'i');
    const u = isOn(properties, 'u');
    addRun(gathered.runs, {
      text,
      ...(b && { b }),
      ...(i && { i }),
      ...(u && { u }),
      ...(link !== undefined && { link }),
    });
  }

  #textOf(element: XmlElement, gathered: Gathered): string {
    let text = '';
    for (const child of elementsOf(element)) {
      switch (child.name) {
        case 't':
          text += child.children.join('');
          break;
        case 'tab':
        case 'ptab':
          text += '\t';
          break;
        case 'br':
        case 'cr':
          // A page that begins with a paragraph is no line in it.
          if (child.attributes.type !== 'page' || text || gathered.runs.length > 0) text += '\n';
          break;
        case 'noBreakHyphen':
          text += '\u2011';
          break;
        case 'footnoteReference':
        case 'endnoteReference': {
          // A note has no foot: what stood there goes into the text.
          const remark = this.remarks.get(
            `${child.name.replace('Reference', '')} ${child.attributes.id}`,
          );
          if (remark) text += ` [${remark}]`;
          break;
        }
        case ':blip':
        case ':imagedata': {
          const { embed, id } = child.attributes;
          const file = this.pictureAt(this.targets.get(embed ?? id ?? '') ?? '');
          if (file) gathered.pictures.push(file);
          break;
        }
        case 'txbxContent':
          gathered.boxes.push(child);
          break;
        case ':AlternateContent':
          // The same once more for older programs is in the others.
          text += this.#textOf(childOf(child, ':Choice') ?? child, gathered);
          break;
        default:
          if (!SKIPPED.has(child.name)) text += this.#textOf(child, gathered);
      }
    }
    return text;
  }

  #linkOf({ attributes }: XmlElement): string | undefined {
    const [, kind, id] =
      /^cv-(card|note|nolink):(.*)$/.exec(this.targets.get(attributes.id ?? '') ?? '') ?? [];
    if (kind === 'nolink') return '';
    return kind === 'note' ? `note:${id}` : id;
  }
}

/** The rows of a table or the cells of a row, also those in a frame of their own. */
function inside(element: XmlElement, name: 'tr' | 'tc'): XmlElement[] {
  return elementsOf(element).flatMap((child) => {
    if (child.name === name) return [child];
    return SKIPPED.has(child.name) ? [] : inside(child, name);
  });
}

function wordsIn(element: XmlElement): string {
  return elementsOf(element)
    .map((child) => (/^:?t$/.test(child.name) ? child.children.join('') : wordsIn(child)))
    .join('');
}

function isOn(properties: XmlElement | undefined, name: string): boolean {
  const property = childOf(properties, name);
  return property !== undefined && !/^(0|false|off|none)$/.test(property.attributes.val ?? '');
}

/** What looks the same is one run: other programs cut a text into pieces at every word. */
function addRun(runs: Run[], run: Run): void {
  const last = runs.at(-1);
  if (last && last.b === run.b && last.i === run.i && last.u === run.u && last.link === run.link) {
    last.text += run.text;
  } else if (run.text) {
    runs.push(run);
  }
}

function joined(parts: readonly Run[][], between: string): Run[] {
  const all: Run[] = [];
  parts.forEach((runs, at) => {
    if (at > 0) addRun(all, { text: between });
    for (const run of runs) addRun(all, { ...run });
  });
  return all;
}
