import type { DeskState } from './deskState';
import { type DeskWindow, isShown, withWindow } from './deskWindow';

/** A desk has no more pages than a row of tabs can hold. */
export const MOST_PAGES = 50;

const pageOf = ({ deskPage = 0 }: DeskWindow): number => deskPage;

export function pageCount({ swipe, pages, wins }: DeskState): number {
  return swipe ? Math.max(pages, ...wins.filter(isShown).map((window) => pageOf(window) + 1)) : 1;
}

export const pageInView = (desk: DeskState): number =>
  desk.swipe ? Math.min(desk.page, pageCount(desk) - 1) : 0;

/** The windows that lie on a page: all of them, while the desk is one. */
export function windowsOn(desk: DeskState, page = pageInView(desk)): DeskWindow[] {
  return desk.wins.filter((window) => isShown(window) && (!desk.swipe || pageOf(window) === page));
}

/** Makes pages of the desk, one of each height of its sheet, or lays its pages below each other. */
export function withPages({ wins }: DeskState, swipe: boolean): Pick<DeskState, 'swipe' | 'wins'> {
  return {
    swipe,
    wins: wins.map((window) => {
      const at = pageOf(window) + window.y;
      const deskPage = Math.floor(at + ROUNDED);
      return swipe
        ? { ...window, deskPage, y: Math.max(0, at - deskPage) }
        : { ...window, deskPage: undefined, y: at };
    }),
  };
}

/** Places are stored with four digits. */
const ROUNDED = 0.001;

const divided = (desk: DeskState): DeskState =>
  desk.swipe ? desk : { ...desk, ...withPages(desk, true), pages: 1 };

/** A new, empty page at the end, in view. */
export function withNewPage(desk: DeskState): Partial<DeskState> {
  const paged = divided(desk);
  const count = pageCount(paged);
  return { swipe: true, wins: paged.wins, pages: count + 1, page: count };
}

/** Takes an empty page away. What is in view stays in view. */
export function withoutPage(desk: DeskState, page: number): Partial<DeskState> {
  const inView = pageInView(desk);
  const last = Math.max(pageCount(desk) - 2, 0);
  return {
    pages: last + 1,
    page: Math.min(inView > page ? inView - 1 : inView, last),
    wins: desk.wins.map((window) =>
      pageOf(window) > page ? { ...window, deskPage: pageOf(window) - 1 } : window,
    ),
  };
}

export function withWindowOnPage(desk: DeskState, id: string, page: number): Partial<DeskState> {
  const paged = divided(desk);
  return {
    swipe: true,
    pages: Math.max(pageCount(paged), page + 1),
    wins: withWindow(paged.wins, id, { deskPage: page }),
  };
}
