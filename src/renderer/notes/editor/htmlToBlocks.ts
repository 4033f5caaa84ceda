import { Block, MOST_DEPTH, type Run } from '@shared/notes/blocks';

type Look = Omit<Run, 'text'>;

const HEADINGS: Record<string, 'h1' | 'h2' | 'h3'> = {
  H1: 'h1',
  H2: 'h2',
  H3: 'h3',
  H4: 'h3',
  H5: 'h3',
  H6: 'h3',
};
/** What stands on lines of its own, also when a browser or a pasted page has put it into another. */
const APART = 'p, ul, ol, table, figure, h1, h2, h3, h4, h5, h6, [data-stat], .nb-read, .nb-side';
const INSERTED = '[data-stat], [data-pic]';
const BLOCKS = `${APART}, div, section, article, main, header, footer, blockquote, pre`;

/** Reads an editable page, whatever was typed or pasted into it. */
export const htmlToBlocks = (page: Element): Block[] => readApart(page, BLOCKS);

function readElement(element: HTMLElement): Block[] {
  const { tagName } = element;
  if (element.matches(INSERTED)) return readInserted(element);
  if (tagName === 'UL' || tagName === 'OL') {
    return readList(element, 0);
  }
  if (tagName === 'TABLE') {
    const rows = [...element.querySelectorAll('tr')].map((row) =>
      [...row.children].filter((cell) => /^T[DH]$/.test(cell.tagName)).map(readRuns),
    );
    return rows.length > 0 ? [{ kind: 'table', rows }, ...insertedIn(element)] : [];
  }
  const box = ['read', 'side'].find((kind) => element.classList.contains(`nb-${kind}`));
  if (!box && element.querySelector(APART)) return readApart(element);
  const runs = readRuns(element);
  const inserted = insertedIn(element);
  if (!runs.some((run) => run.text.trim())) return inserted;
  return [{ kind: (box as 'read' | 'side') ?? HEADINGS[tagName] ?? 'p', runs }, ...inserted];
}

/** A list in another stands further in. Pages on the web have it in an item, or between two. */
function readList(list: Element, depth: number): Block[] {
  const kind = list.tagName === 'UL' ? 'bullet' : 'number';
  return [...list.children].flatMap((child): Block[] => {
    if (/^[UO]L$/.test(child.tagName)) return readList(child, depth + 1);
    if (child.tagName !== 'LI') return [];
    const item = child as HTMLElement;
    const isList = (node: Node) => /^[UO]L$/.test(node.nodeName);
    const own = [...item.childNodes].filter((node) => !isList(node));
    const runs = new RunReader().read(own, lookOf(item, {}));
    const tabs = '\t'.repeat(Math.min(MOST_DEPTH, depth + Number(item.dataset.depth ?? 0)));
    const [first] = runs;
    if (tabs && first) runs[0] = { ...first, text: tabs + first.text };
    const inner = [...item.children].filter(isList);
    const inserted = insertedIn(item);
    const hasWords = runs.length > 0 || inner.length + inserted.length === 0;
    return [
      ...(hasWords ? [{ kind, runs } as const] : []),
      ...inserted,
      ...inner.flatMap((nested) => readList(nested, depth + 1)),
    ];
  });
}

/** Pictures and stat blocks that were put into a list, a table or a box stand behind it, or behind their line. */
function insertedIn(element: Element): Block[] {
  const item = element.closest('li');
  return [...element.querySelectorAll<HTMLElement>(INSERTED)]
    .filter((one) => one.closest('li') === item)
    .flatMap(readInserted);
}

function readInserted({ dataset }: HTMLElement): Block[] {
  try {
    return [Block.parse(JSON.parse(dataset.stat ?? dataset.pic!))];
  } catch {
    return []; // damaged, so nobody knows what it showed
  }
}

/** The words between two blocks are a paragraph. */
function readApart(parent: Element, apart = APART): Block[] {
  const blocks: Block[] = [];
  let words: Node[] = [];
  const endWords = () => {
    const runs = new RunReader().read(words, {});
    if (runs.some((run) => run.text.trim())) blocks.push({ kind: 'p', runs });
    words = [];
  };
  for (const child of parent.childNodes) {
    if (child instanceof Element && (child.matches(apart) || child.querySelector(apart))) {
      endWords();
      blocks.push(...readElement(child as HTMLElement));
    } else words.push(child);
  }
  endWords();
  return blocks;
}

const readRuns = (element: Element): Run[] =>
  new RunReader().read([...element.childNodes], lookOf(element as HTMLElement, {}));

class RunReader {
  readonly #runs: Run[] = [];

  read(nodes: readonly Node[], look: Look): Run[] {
    this.#walk(nodes, look);
    const last = this.#runs.at(-1);
    if (last) {
      last.text = last.text.replace(/\n+$/, '');
      if (!last.text) this.#runs.pop();
    }
    return this.#runs;
  }

  #walk(nodes: readonly Node[], look: Look): void {
    nodes.forEach((node, at) => {
      if (node.nodeType === Node.TEXT_NODE) {
        this.#add((node.textContent ?? '').replaceAll('\u2003', '\t'), look);
      } else if (
        node instanceof HTMLElement &&
        !/^(STYLE|SCRIPT|TITLE)$/.test(node.tagName) &&
        !node.matches(INSERTED)
      ) {
        if (node.tagName === 'BR') this.#add('\n', look);
        else this.#walk([...node.childNodes], lookOf(node, look));
        if (/^(DIV|P|LI)$/.test(node.tagName) && at < nodes.length - 1) this.#add('\n', look);
      }
    });
  }

  #add(text: string, look: Look): void {
    if (!text) return;
    const last = this.#runs.at(-1);
    if (last && LOOKS.every((part) => last[part] === look[part])) last.text += text;
    else this.#runs.push({ text, ...inOrder(look) });
  }
}

const LOOKS = ['b', 'i', 'u', 'link', 'size', 'color'] as const;

/** As a stored text has them, so that equal texts are written alike. */
const inOrder = (look: Look): Look =>
  Object.fromEntries(
    LOOKS.flatMap((part) => (look[part] !== undefined ? [[part, look[part]]] : [])),
  );

/** How the words of an element look, where the words around it look like that. */
function lookOf(element: HTMLElement, around: Look): Look {
  const { tagName, style, dataset } = element;
  const look = { ...around };
  const weight = style.fontWeight;
  if (/^(B|STRONG)$/.test(tagName) || weight === 'bold' || Number(weight) >= 600) look.b = true;
  if (/^(I|EM)$/.test(tagName) || style.fontStyle === 'italic') look.i = true;
  if (tagName === 'U' || style.textDecoration.includes('underline')) look.u = true;
  if (dataset.link !== undefined) look.link = dataset.link;
  const size = sizeOf(style.fontSize || FONT_TAG_SIZES[element.getAttribute('size') ?? ''] || '');
  if (size) look.size = size;
  const colour = colourOf(style.color || element.getAttribute('color') || '');
  if (colour) look.color = colour;
  return look;
}

/** What the sizes 1 to 7 of old pages mean. */
const FONT_TAG_SIZES: Record<string, string> = {
  1: 'x-small',
  2: 'small',
  4: 'large',
  5: 'x-large',
  6: 'xx-large',
  7: 'xx-large',
};

function sizeOf(value: string): Run['size'] {
  if (/x-small|^small/.test(value)) return 's';
  if (value.includes('x-large')) return 'xl';
  if (value.includes('large')) return 'l';
  const px = value.endsWith('px') ? Number.parseFloat(value) : Number.NaN;
  if (px < 13) return 's';
  if (px > 21) return 'xl';
  return px > 16 ? 'l' : undefined;
}

function colourOf(value: string): string | undefined {
  if (/^#[\da-f]{6}$/i.test(value)) return value.toLowerCase();
  const rgb = /^rgb\((\d+), *(\d+), *(\d+)\)$/.exec(value);
  return rgb
    ? `#${rgb
        .slice(1)
        .map((part) => Number(part).toString(16).padStart(2, '0'))
        .join('')}`
    : undefined;
}
