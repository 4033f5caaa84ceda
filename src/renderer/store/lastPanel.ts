import { readPref, writePref } from './preferences/storage';

const KEY = 'cv.panel';
const PANELS = ['inspector', 'connections', 'storylines', 'history'] as const;

/** The panels beside the board. */
export type PanelKey = (typeof PANELS)[number];

/** The panel that was last open on this computer. */
export const lastPanel = (): PanelKey =>
  PANELS.find((panel) => panel === readPref(KEY)) ?? 'inspector';

export const rememberPanel = (panel: PanelKey): void => writePref(KEY, panel);
