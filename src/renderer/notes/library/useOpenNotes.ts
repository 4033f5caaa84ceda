import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { campaignStore } from '@renderer/store/stores';
import { useWindow } from '@renderer/store/useWindow';
import { useEffect } from 'react';
import { notesPlace, type OpenNote } from '../notesPlace';
import { type OpenNotes, withClosed, withOpened, withStep } from './openNotes';

/** A heading that the open note is to show. The same one can be asked for again. */
export interface Jump {
  heading: number;
  at: number;
}

const useJump = campaignStore<{ jump: Jump | null }>(() => ({ jump: null }));

/** On a phone the list and the open note take turns. */
export const usePhoneView = campaignStore<{ view: 'list' | 'note' }>(() => ({ view: 'list' }));

interface OpenOptions {
  /** Its place among the note's headings; without one the note begins at its top. */
  heading?: number;
  isNewTab?: boolean;
}

function read(): OpenNotes {
  const place = useWindow.getState().places.import as Partial<OpenNotes> | undefined;
  return { tabs: [], current: 0, back: [], forward: [], ...place };
}

/** The one way to open a note on the Notes screen. */
export function openNote(note: OpenNote, { heading = -1, isNewTab }: OpenOptions = {}): void {
  notesPlace.set(withOpened(read(), note, isNewTab));
  useJump.setState({ jump: heading < 0 ? null : { heading, at: Date.now() } });
  if (note.kind === 'doc') remember(note.id);
  usePhoneView.setState({ view: 'note' });
}

export const openDoc = (id: string, options?: OpenOptions): void =>
  openNote({ kind: 'doc', id }, options);

/** Notes that were just made: their page opens to be written on, the first time. */
const blank = new Set<string>();

export function openBlankDoc(id: string): void {
  blank.add(id);
  openDoc(id);
}

export const isBlankDoc = (id: string): boolean => blank.has(id);
export const forgetBlankDoc = (id: string): boolean => blank.delete(id);

export const stepNotes = (way: 'back' | 'forward'): void => change(withStep(read(), way));
export const closeNote = (at: number): void => change(withClosed(read(), at));
export const showTab = (at: number): void => change({ ...read(), current: at });

function change(open: OpenNotes): void {
  notesPlace.set(open);
  useJump.setState({ jump: null });
}

export function useOpenNotes() {
  const tabs = notesPlace.use((place) => place.tabs);
  const current = notesPlace.use((place) => place.current);
  const canGoBack = notesPlace.use((place) => place.back.length > 0);
  const canGoForward = notesPlace.use((place) => place.forward.length > 0);
  const jump = useJump((s) => s.jump);
  return { tabs, current, shown: tabs[current], canGoBack, canGoForward, jump };
}

/** Opens the note that another screen leads to. */
export function useHandedOver(): void {
  const id = notesPlace.use((place) => place.openId);
  const heading = notesPlace.use((place) => place.openHeading);
  useEffect(() => {
    if (!id) return;
    notesPlace.set({ openId: null, openHeading: null });
    openDoc(id, { heading: heading ?? -1 });
  }, [id, heading]);
}

const MOST_RECENT = 15;
const recentKey = () => `cv-notes-recent:${useWindow.getState().info?.globalBoardId}`;

/** The notes that were opened on this computer, the last one first. */
export const recentNotes = (): string[] => readStored<string[]>(recentKey(), []);

function remember(id: string): void {
  const others = recentNotes().filter((recent) => recent !== id);
  writeStored(recentKey(), [id, ...others].slice(0, MOST_RECENT));
}
