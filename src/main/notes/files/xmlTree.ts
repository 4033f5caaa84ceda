import { SaxesParser } from 'saxes';
import { TooMuch } from './tooMuch';

/** More than the longest books have. A small file can hold enough of them to fill gigabytes. */
const MOST_ELEMENTS = 1_000_000;

export interface XmlElement {
  /** "p" in the vocabulary that is asked for, ":p" in any other. */
  name: string;
  /** By their names without a prefix. */
  attributes: Record<string, string>;
  children: (XmlElement | string)[];
}

/**
 * An XML text as a tree. Programs choose the prefixes themselves, so elements are known by the
 * address of their vocabulary. A mistake in the text costs its own place only.
 */
export function readXml(text: string, vocabulary: RegExp): XmlElement {
  const root: XmlElement = { name: '', attributes: {}, children: [] };
  const open = [root];
  let own = '';
  let count = 0;
  const parser = new SaxesParser<{ xmlns: false; position: false }>({
    xmlns: false,
    position: false,
  });
  parser.on('error', () => {});
  parser.on('opentag', (tag) => {
    if (++count > MOST_ELEMENTS) throw new TooMuch('has over a million pieces of text');
    if (open.length === 1) own = prefixOf(vocabulary, tag.attributes);
    const element: XmlElement = {
      name: prefixIn(tag.name) === own ? unprefixed(tag.name) : `:${unprefixed(tag.name)}`,
      attributes: withoutPrefixes(tag.attributes),
      children: [],
    };
    open.at(-1)!.children.push(element);
    open.push(element);
  });
  parser.on('closetag', () => {
    if (open.length > 1) open.pop();
  });
  const addText = (words: string) => open.at(-1)!.children.push(words);
  parser.on('text', addText);
  parser.on('cdata', addText);
  parser.write(text).close();
  return root;
}

function prefixOf(vocabulary: RegExp, attributes: Record<string, string>): string {
  const declared = Object.keys(attributes).find(
    (name) => /^xmlns(:|$)/.test(name) && vocabulary.test(attributes[name]!),
  );
  return declared ? declared.slice('xmlns:'.length) : '';
}

const prefixIn = (name: string): string => name.slice(0, Math.max(0, name.indexOf(':')));
const unprefixed = (name: string): string => name.slice(name.indexOf(':') + 1);

function withoutPrefixes(attributes: Record<string, string>): Record<string, string> {
  const own: Record<string, string> = {};
  for (const name in attributes) own[unprefixed(name)] = attributes[name]!;
  return own;
}

export const elementsOf = ({ children }: XmlElement): XmlElement[] =>
  children.filter((child) => typeof child !== 'string');

export function childOf(element: XmlElement | undefined, name: string): XmlElement | undefined {
  return element?.children.find(
    (child): child is XmlElement => typeof child !== 'string' && child.name === name,
  );
}
