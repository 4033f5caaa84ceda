import { escapeHtml } from '@shared/basics/escapeHtml';

/** The paragraphs of a text in HTML: a blank line ends one, any other line end is a break in it. */
export const paragraphsOf = (text: string): string[] =>
  withBold(escapeHtml(text.trim()))
    .split(/\s*\n\s*\n\s*/)
    .filter(Boolean)
    .map((paragraph) => paragraph.replace(/\r?\n/g, '<br>'));

export const paragraphs = (text: string): string =>
  paragraphsOf(text)
    .map((paragraph) => `<p>${paragraph}</p>`)
    .join('\n');

/** What a text of the rules sets off, with a bold label at its beginning perhaps. */
const withBold = (html: string): string => html.replace(/\*\*(.+?)\*\*/g, '<b>$1</b>');

/** A rules text in HTML: **bold**, and a term as _prone_. Underscores inside a word stay. */
export const rulesHtml = (text: string): string =>
  withBold(escapeHtml(text.trim())).replace(/(^|[\s(])_([^_\n]+)_(?=[\s.,:;)]|$)/g, '$1<i>$2</i>');
