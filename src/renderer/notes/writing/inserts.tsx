import { query } from '@renderer/store/useWindow';
import { escapeHtml } from '@shared/basics/escapeHtml';
import type { Block } from '@shared/notes/blocks';
import { askForCard, type CardQuestion, hasPicture, isCreature } from '../askForCard';
import { blocksToHtml } from '../editor/blocksToHtml';
import { cardNamed } from '../library/cardLinkItems';
import { cardsOfText } from './cardsOfText';

/* What can be put into a note while it is written. Each asks first, and goes where the caret was. */

/** Answers what puts the caret back where it is now. */
function keepCaret(page: HTMLElement): () => void {
  const selection = getSelection()!;
  const isInside = page.contains(selection.anchorNode);
  const range = isInside ? selection.getRangeAt(0).cloneRange() : null;
  return () => {
    page.focus({ preventScroll: true });
    if (!range) return;
    selection.removeAllRanges();
    selection.addRange(range);
  };
}

const put = (html: string) => document.execCommand('insertHTML', false, html);

/**
 * Asks over the page, and goes on where the caret was. That happens in the moment in which the dialog
 * hands the focus back, so that the next letter typed already stands behind what was put in.
 */
function askCard(page: HTMLElement, question: CardQuestion): void {
  const goBack = keepCaret(page);
  const goOn = (put?: () => void) => {
    const end = () => {
      clearTimeout(late);
      page.removeEventListener('focus', end);
      goBack();
      put?.();
    };
    const late = setTimeout(end);
    page.addEventListener('focus', end);
  };
  askForCard({
    ...question,
    onCancel: (searched) => goOn(() => question.onCancel?.(searched)),
    onPick: (...picked) => goOn(() => question.onPick(...picked)),
  });
}

/** Links the selected words, or writes the name of what is picked. After "[[" it stands in their place. */
export function askLink(page: HTMLElement, isTyped = false): void {
  const words = getSelection()!.toString();
  askCard(page, {
    title: words ? `Link “${words}” to` : 'Link to a card or note',
    words,
    notes: 'all',
    // Typed behind the brackets, it stays there.
    onCancel: (searched) => {
      if (isTyped) document.execCommand('insertText', false, searched);
    },
    onPick: (id, title) => {
      if (isTyped) for (let bracket = 0; bracket < 2; bracket++) document.execCommand('delete');
      const name = words || title || cardNamed(id)?.name || '';
      const link = `<span class="nb-own" data-link="${escapeHtml(id)}">${escapeHtml(name)}</span>`;
      // In a list, Chromium takes off the first element that is put in, unless something stands before it.
      put(`<!---->${link}&nbsp;`);
    },
  });
}

export const askCardPicture = (page: HTMLElement): void =>
  askCard(page, {
    title: 'Insert a card’s picture',
    isOffered: hasPicture,
    onPick: (card) => putBlock({ kind: 'pic', card, side: 'right' }),
  });

export const askStatBlock = (page: HTMLElement): void =>
  askCard(page, {
    title: 'Insert a stat block',
    isOffered: isCreature,
    withRules: true,
    onPick: (card) => putBlock({ kind: 'stat', card, layout: 'beside', side: 'right' }),
  });

export async function askOwnPicture(page: HTMLElement): Promise<void> {
  const goBack = keepCaret(page);
  const file = await query('notedoc:pickPicture');
  goBack();
  if (file) putBlock({ kind: 'pic', file, side: 'right' });
}

/** Behind what can't be typed in there is a line to go on in. */
function putBlock(block: Block): void {
  put(`${blocksToHtml([block], cardsOfText)}<p><br></p>`);
}

export function putTable(): void {
  const row = (...cells: string[]) =>
    `<tr>${cells.map((cell) => `<td>${cell || '<br>'}</td>`).join('')}</tr>`;
  const rows = [row('d6', 'Heading', 'Heading'), row('1', '', ''), row('2', '', '')];
  put(`<table><tbody>${rows.join('')}</tbody></table><p><br></p>`);
}
