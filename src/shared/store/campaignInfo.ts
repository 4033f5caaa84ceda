import type { Units } from '@shared/basics/units';
import type { BoardSettings } from '@shared/board/boards';
import type { Outline } from './outline';
import type { TokenSettings } from './tokens';

/** What Ctrl+Z and Ctrl+Y would take back or do again. */
export interface UndoLabels {
  undoLabel: string | null;
  redoLabel: string | null;
}

/** What every window knows of the open campaign. */
export interface CampaignInfo {
  name: string;
  folder: string;
  /** What the game master is told as the campaign opens, because its files can't all be used. */
  warning: string | null;
  globalBoardId: string;
  /** The campaign clock, in campaign minutes. */
  clockMin: number;
  units: Units;
  rulesEdition: '2014' | '2024';
  /** In per cent. */
  priceScale: number;
  partyName: string;
  partyColour: string;
  artStyle: string;
  worldOutline: Outline;
  tokens: TokenSettings;
  /** Until the getting-started guide is finished. */
  gettingStarted: boolean;
  /** The open session log, paused or not. */
  recording: {
    id: string;
    number: number;
    paused: boolean;
    prepNumber: number | null;
    startedAt: string;
    /** The same, later by the time between its end and when it went on. */
    playingSince: string;
  } | null;
  /** The fight that is under way. */
  fightId: string | null;
  undo: UndoLabels;
  boards: BoardSettings;
  /** Changes when the campaign's rule books change, and with the campaign. */
  homebrew: string;
}
