import type { IconSource } from '@renderer/kit';
import type { ScreenKey } from '@renderer/store/screens';
import type { Sought } from '@shared/reference/ruleSearch';
import type { FindEntry } from '@shared/store/findEntry';

/** A line of Find: something to go to, or something to do. */
export type PaletteItem = FindEntry | ScreenItem | ActionItem | HelpItem | RuleItem | RolledItem;

export interface ScreenItem {
  kind: 'screen';
  id: ScreenKey;
  name: string;
  detail: 'Go to';
}

/** A topic of the help, with all that it says. */
export interface HelpItem {
  kind: 'help';
  id: string;
  name: string;
  detail: string;
}

/** An entry of the rules, and the window on the desk that opens it. */
export interface RuleItem {
  kind: 'rule';
  id: string;
  name: string;
  detail: string;
  /** What its search compares. */
  entry: Sought;
  window: string;
  /** Of the Rules window. */
  tab: string;
  entryKey: string;
}

/** What fell on a roll table, or was made up on the spot. */
export interface RolledItem {
  kind: 'rolled';
  id: string;
  name: string;
  detail: string;
  at: number;
}

export interface ActionItem {
  kind: 'action';
  id: string;
  name: string;
  detail: string;
  /** Its sign; without one, something new is added. */
  icon?: IconSource;
  run: () => unknown;
}
