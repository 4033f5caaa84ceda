import { request } from '@shared/basics/contract';
import { Id, Minute, RowStatus } from '@shared/basics/schemas';
import { LogKind } from '@shared/store/sessionKinds';
import { z } from 'zod';
import { MOST_RECAP } from './logTexts';
import type { LogPageView, LogView, PendingLine, SessionLogView, SessionView } from './sessionLog';

export const SessionNumber = z.int().min(1).max(100_000);

/** The prep sheet a log plays; left out, the log keeps or finds its own. */
const PrepNumber = SessionNumber.nullish();

const NoteText = z.string().max(20_000);

export const SessionPatch = z
  .object({
    number: SessionNumber,
    sceneText: z.string().max(20_000),
    recap: z.string().max(MOST_RECAP),
    playerRecap: z.string().max(MOST_RECAP),
    title: z.string().max(200),
  })
  .partial();
export type SessionPatch = z.infer<typeof SessionPatch>;

export const NewLogLine = z.object({
  kind: LogKind,
  text: z.string().max(5_000),
  entityId: Id.nullish(),
  /** Moves the campaign clock on by as much. */
  minutesTaken: z.int().min(0).max(525_600).optional(),
});
export type NewLogLine = z.infer<typeof NewLogLine>;

export const LogPatch = z
  .object({ text: NoteText, kind: LogKind, atMin: Minute, entityId: Id.nullable() })
  .partial();
export type LogPatch = z.infer<typeof LogPatch>;

export const RecordMode = z.enum(['start', 'continue']);
export type RecordMode = z.infer<typeof RecordMode>;

export const logRequests = {
  'session:start': request(z.object({ prepNumber: PrepNumber }).optional()).answers<SessionView>(),
  'session:end': request(z.object({ id: Id })),
  'session:continue': request(z.object({ id: Id, prepNumber: PrepNumber })),
  'session:update': request(z.object({ id: Id, patch: SessionPatch })),
  'session:pause': request(z.object({ paused: z.boolean() })),
  /** Starts a log, or goes on with the latest, and takes up the pending line. */
  'session:record': request(z.object({ mode: RecordMode, prepNumber: PrepNumber })),
  'session:setStatus': request(z.object({ id: Id, status: RowStatus })),

  'log:view': request(z.object({ sessionId: Id.nullable() })).answers<SessionLogView>(),
  /** The lines of a log from that place on, with or without those put away. */
  'log:lines': request(
    z.object({ sessionId: Id, from: z.int().min(0), gone: z.boolean() }),
  ).answers<LogPageView>(),
  'log:pending': request().answers<PendingLine | null>(),
  'log:add': request(NewLogLine).answers<LogView>(),
  /** A note after a line, at the top, or for `null` at the end; answers the new line's id. */
  'log:note': request(
    z.object({
      sessionId: Id,
      after: z.union([Id, z.literal('top')]).nullable(),
      text: NoteText.trim().min(1),
    }),
  ).answers<string>(),
  /** Puts a line after another, or at the top. */
  'log:move': request(z.object({ id: Id, after: Id.nullable() })),
  'log:update': request(z.object({ id: Id, patch: LogPatch })),
  'log:setStatus': request(z.object({ id: Id, status: RowStatus })),
};
