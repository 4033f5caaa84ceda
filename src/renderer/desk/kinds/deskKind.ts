import type { ComponentType } from 'react';
import { z } from 'zod';

/** The key of everything a window on the desk can show, in the order of the menu "Add window". */
export const DESK_KIND_KEYS = [
  'map',
  'notes',
  'hour',
  'moon',
  'calendar',
  'session',
  'party',
  'storylines',
  'chest',
  'encounters',
  'spells',
  'conditions',
  'items',
  'surroundings',
  'card',
  'rules',
  'book',
  'timer',
  'generators',
  'other',
] as const;
export type DeskKindKey = (typeof DESK_KIND_KEYS)[number];

export interface DeskWindowProps<Fields> {
  /** What the window remembers: kept on this computer, with its place on the desk. */
  fields: Fields;
  /** Changes what it remembers; the other fields stay. */
  update: (patch: Partial<Fields>) => void;
  /** Differs between two windows of one kind. */
  windowId: string;
}

interface Declaration<Shape extends z.ZodRawShape> {
  title: string;
  /** A new window has less than half of the desk; where there is much to see, it is `large`. */
  size?: 'large';
  /** There can be several of them. Of every other kind the desk has one. */
  isMulti?: boolean;
  /** What a window remembers, each with a value to start from: `tab: z.string().default('rules')`. */
  fields?: Shape;
  /** Those of them that are about cards, notes or places: each campaign has its own. */
  ofCampaign?: (keyof Shape)[];
  /** What the window shows. Its tools it puts into `<WindowTools>`, a title of its own into `<WindowTitle>`. */
  Body: ComponentType<DeskWindowProps<z.output<z.ZodObject<Shape>>>>;
  /**
   * Opens a window of its own where that is more than this one by itself, such as a whole screen. The
   * window on the desk then stays.
   */
  popOut?: (fields: z.output<z.ZodObject<Shape>>) => Promise<unknown>;
  /** What it remembers after somebody asked to see something in it; without this, what was asked for. */
  whenAsked?: (fields: z.output<z.ZodObject<Shape>>, asked: Fields) => object;
}

type Fields = Record<string, unknown>;

/** One kind of window, whatever it remembers. */
export interface DeskKind {
  title: string;
  size?: 'large';
  isMulti?: boolean;
  ofCampaign?: readonly string[];
  Body: ComponentType<DeskWindowProps<Fields>>;
  popOut?: (fields: Fields) => Promise<unknown>;
  whenAsked?: (fields: Fields, asked: Fields) => object;
  /** What a stored window remembers. Where that makes no sense, it starts afresh. */
  readFields: (stored: object) => Fields;
}

export type DeskKinds = Record<DeskKindKey, DeskKind>;

export function deskKind<const Shape extends z.ZodRawShape = Record<never, never>>({
  fields,
  ...kind
}: Declaration<Shape>): DeskKind {
  const schema = z.object(fields ?? {});
  return {
    ...(kind as unknown as Omit<DeskKind, 'readFields'>),
    readFields: (stored) => {
      const read = schema.safeParse(stored);
      return read.success ? read.data : schema.parse({});
    },
  };
}
