import { readPref, writePref } from './preferences/storage';

const keyOf = (globalBoardId: string) => `cv.lastBoard.${globalBoardId}`;

/** The board of the campaign that was last shown on this computer, by the id of its global board. */
export const lastBoard = (globalBoardId: string): string =>
  readPref(keyOf(globalBoardId)) ?? globalBoardId;

export const rememberBoard = (globalBoardId: string, boardId: string): void =>
  writePref(keyOf(globalBoardId), boardId);
