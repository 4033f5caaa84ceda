import { Id } from '@shared/basics/schemas';
import { SecretId, type SecretView } from '@shared/board/secrets';
import type { Difficulty, EncounterRating } from '@shared/combat/budgets';
import type { FolderValue } from '@shared/folders/itemFolders';
import { type PrepKind, SceneType } from '@shared/store/sessionKinds';
import { z } from 'zod';

/** What a line on a prep sheet is called in History. */
export const PREP_LABELS: Record<PrepKind, string> = {
  discovery: 'secret',
  scene: 'scene',
  clue: 'clue',
  npc: 'NPC',
  threat: 'threat',
  thread: 'loose thread',
  bible: 'world bible line',
};

/** Real minutes after play begins. */
const PlayMinutes = z.int().min(0).max(1440).nullable();

export const PrepItemFields = z
  .object({
    title: z.string().max(300),
    body: z.string().max(10_000),
    sceneType: SceneType.nullable(),
    targetStart: PlayMinutes,
    targetEnd: PlayMinutes,
    entityId: Id.nullable(),
    locationId: Id.nullable(),
    discoveryId: Id.nullable(),
    relationshipId: Id.nullable(),
    secretId: SecretId.nullable(),
    description: z.string().max(10_000),
    role: z.string().max(10_000),
    stats: z.string().max(1_000),
    tactics: z.string().max(2_000),
  })
  .partial();
export type PrepItemFields = z.infer<typeof PrepItemFields>;

const Text = z.string().max(10_000);

/** A word of one sheet that links to a card. */
const SheetLink = z.object({ text: z.string().trim().min(1).max(300), entityId: Id });

export const PrepPatch = z
  .object({
    number: z.int().min(1).max(100_000),
    title: z.string().trim().max(300),
    premise: Text,
    pacingMinutes: z.int().min(15).max(1440),
    backupNames: Text,
    notes: Text,
    /** One wish a line. */
    wantNext: Text,
    links: z.array(SheetLink).max(500),
    /** The real day on which it is played. */
    playDate: z.iso.date().nullable(),
  })
  .partial();
export type PrepPatch = z.infer<typeof PrepPatch>;

/** The log in which a scene was played. */
export interface PlayedIn {
  number: number;
  startedAt: string;
}

export interface PrepLineView extends Required<PrepItemFields> {
  id: string;
  kind: PrepKind;
  entityName: string | null;
  locationName: string | null;
  done: boolean;
  doneAtMin: number | null;
  archived: boolean;
  played: PlayedIn | null;
  /** For a scene that is a planned encounter, whose name and text it shows. */
  encounter?: {
    name: string;
    locationId: string | null;
    locationName: string | null;
    target: Difficulty;
    rating: EncounterRating['rating'];
    scene: string;
    creatures: number;
    /** The round that its running fight is in. */
    round: number | null;
    /** It can't be run there. */
    isInHistory: boolean;
  };
}

/** One prep sheet with its lines. */
export interface PrepView extends Required<PrepPatch> {
  id: string;
  /** The log of the evening it was played. */
  session: { id: string; recap: string } | null;
  noteDocId: string | null;
  items: PrepLineView[];
}

export interface PrepSheets {
  /** By number. */
  sheets: { id: string; number: number; title: string }[];
  folders: FolderValue;
  /** The sheet that the open log plays. */
  openNumber: number | null;
  /** The number for a new sheet: that of the open log while it has none, else of the next evening. */
  nextNumber: number;
  /** The sheet to show: the one being played, else the next evening's, else the last. */
  currentNumber: number;
}

export interface PrepScreenView extends PrepSheets {
  /** The sheet that was worked on last. */
  lastNumber: number;
  secrets: readonly SecretView[];
}

/** A scene of any sheet. */
export interface SceneListEntry {
  id: string;
  name: string;
  body: string;
  prepId: string;
  prepNumber: number;
  prepTitle: string;
  locationId: string | null;
  locationName: string | null;
  /** Who is in it, by its card or its words. */
  people: string[];
  encounter: boolean;
  done: boolean;
  archived: boolean;
  played: PlayedIn | null;
}
