import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { LogKind } from '@shared/store/sessionKinds';

export const LOG_KIND_LABELS: Record<LogKind, string> = {
  note: 'Note',
  fight: 'Fight',
  meeting: 'Met',
  quest: 'Quest delivered',
  rest: 'Rest',
  travel: 'Travel',
  session: 'Session',
  time: 'Time',
  secret: 'Learned',
  scene: 'Scene',
  xp: 'XP',
  omen: 'Omen',
  event: 'Event',
};

/** A line that an action of the DM writes into the running session log. */
export interface LogLineInput {
  kind: LogKind;
  text: string;
  /** The card it is about. */
  entityId?: string | null;
  /** The planned encounter that was fought. */
  encounterId?: string | null;
  /** Campaign time it took; 0 when left out. */
  minutesTaken?: number;
  /** When it happened; now when left out. */
  atMin?: number;
  /** Given by callers that must know the line's id beforehand. */
  id?: string;
  /** What the line follows: it goes when that no longer happened. */
  source?: string | null;
}

/** The line of an action done while no log was open: a log started right afterwards takes it up. */
export interface PendingLine {
  kind: LogKind;
  text: string;
  entityId: string | null;
  encounterId: string | null;
  minutesTaken: number;
  atMin: number;
  source: string | null;
  /** The number a log started now would get. */
  session: number;
}

export interface SessionView {
  id: string;
  number: number;
  startMin: number;
  endMin: number | null;
  ended: boolean;
  startedAt: string;
  sceneText: string;
  recap: string;
  playerRecap: string;
}

export interface LogView {
  id: string;
  atMin: number;
  kind: LogKind;
  text: string;
  entityId: string | null;
  entityName: string | null;
  minutesTaken: number;
}

/** A line as its log shows it. */
export interface LogLineView extends LogView {
  encounterId: string | null;
  /** Put away, with a way back. */
  removed: boolean;
  /** Written by the DM. */
  mine: boolean;
}

/** The open session log. */
export type RunningSession = NonNullable<CampaignInfo['recording']>;

/** So many lines of a log are asked for together: it can have thousands, and few are in view. */
export const LOG_PAGE = 40;

/** Some lines of a log that follow each other. */
export interface LogPageView {
  lines: LogLineView[];
  /** When the line before them happened, leaving out those put away; null at the top. */
  beforeMin: number | null;
}

/** One session log, and the list of all of them. */
export interface SessionLogView {
  /** The log that was asked for, else the open one, else the latest; null before the first. */
  session:
    | (SessionView & {
        title: string;
        paused: boolean;
        dmNotes: string;
        /** How many lines it has, with those put away. */
        allLines: number;
      })
    | null;
  /** Newest first. */
  sessions: {
    id: string;
    number: number;
    title: string;
    running: boolean;
    startedAt: string;
    prepNumber: number | null;
    /** How many lines it has, without those put away. */
    lines: number;
  }[];
  running: RunningSession | null;
  /** The scenes of the prep sheet that the open log plays; null without a sheet or scenes. */
  scenes: { played: number; all: number } | null;
  /** The number of the next log, going by the logs that are not in History. */
  next: number;
}
