import { escapeHtml } from '@shared/basics/escapeHtml';
import type { BookSample } from '@shared/exports/book';
import type { PaperSize } from '@shared/shell/paper';
import { CAPS, facesCss, SANS, SERIF } from '../paper/faces';
import type { Book } from './book';
import { bookCss, bookLook, leafCss } from './bookStyles';
import { figure } from './bookTexts';
import { type Chapter, chaptersOf } from './chapters';

/** A longer chapter is named in the contents alone. */
const MOST_PARTS = 30;

/** The whole campaign as a printed adventure. */
export function bookDocument(book: Book, size: PaperSize): string {
  const chapters = chaptersOf(book);
  const sections = chapters.map(
    (chapter, at) =>
      `<section class="chapter" id="ch${at + 1}">\n${headOf(chapter.title)}\n${insideOf(chapter)}\n</section>`,
  );
  return page(
    book.title,
    bookCss(book.title, size),
    [cover(book), contents(book, chapters), ...sections].join('\n'),
  );
}

const page = (title: string, styles: string, inside: string) => `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<title>${escapeHtml(title)}</title>
<style>
${facesCss([...SERIF, ...CAPS, ...SANS])}
${bookLook}
${styles}
</style>
</head>
<body>
${inside}
</body>
</html>`;

const headOf = (title: string) => `<h1>${escapeHtml(title)}</h1>`;

function cover({ title, subtitle, author, cover }: Book): string {
  return `<section class="cover">
${cover ? `<img src="${cover}" alt="">` : ''}
<h1>${escapeHtml(title)}</h1>
${author && `<p class="by">by ${escapeHtml(author)}</p>`}
${subtitle && `<p class="tag-line">${escapeHtml(subtitle)}</p>`}
</section>`;
}

function contents({ banners }: Book, chapters: readonly Chapter[]): string {
  const items = chapters.map(({ title, parts }, at) => {
    const listed = parts.length <= MOST_PARTS ? parts : [];
    const names = listed.map((name) => `<span>${escapeHtml(name)}</span>`).join('');
    return `<li><a href="#ch${at + 1}">${escapeHtml(title)}</a>${names}</li>`;
  });
  const [banner] = banners;
  return `<section class="chapter contents">
${headOf('Contents')}
${banner ? figure(banner.picture, banner.name, 'banner') : ''}
<ul>${items.join('\n')}</ul>
</section>`;
}

/**
 * From here on a chapter fills one column after the other. To make both end at one height, the browser
 * sets all the rest anew at every page, which takes minutes and gigabytes for the people of a long campaign.
 */
const LONG = 20_000;

function insideOf({ banner = '', entries, after = '', isPlain }: Chapter): string {
  const [first = '', ...others] = entries.filter(Boolean);
  const told = [isPlain ? first : withInitial(first), ...others].join('\n');
  const columns =
    first && `<div class="${told.length > LONG ? 'cols long' : 'cols'}">\n${told}\n</div>`;
  return [banner, columns, after].filter(Boolean).join('\n');
}

/** The first paragraph that is neither boxed nor begins with a label gets a large first letter. */
const withInitial = (html: string) => html.replace(/<p>(?=[\p{L}“])/u, '<p class="drop">');

/** So many entries fill a page, however short they are. */
const SAMPLE_ENTRIES = 40;

/** Two pages of the book, each the beginning of a part of it. */
export function bookSample(book: Book, from: number, size: PaperSize): BookSample {
  const chapters = chaptersOf(book);
  const names = ['Cover', 'Contents', ...chapters.map(({ short }) => short)];
  const parts = names.map((name, at) => ({ at, name })).filter(({ name }) => name);
  const left = Math.min(from, names.length - 2);
  const leaf = (at: number) => {
    if (at === 0) return cover(book);
    const side = at === left ? 'left' : 'right';
    const chapter = chapters[at - 2];
    const inside = chapter
      ? `<section class="chapter">${headOf(chapter.title)}\n${insideOf({ ...chapter, entries: chapter.entries.slice(0, SAMPLE_ENTRIES) })}</section>`
      : contents(book, chapters);
    return `<div class="leaf ${side}">${inside}<footer>${escapeHtml(book.title)}</footer></div>`;
  };
  return {
    parts,
    left,
    pages: [left, left + 1].map((at) => page(book.title, leafCss(size), leaf(at))),
  };
}
