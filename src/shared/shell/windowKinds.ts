/** The screens that can be shown in a window of their own, with the titles of those windows. */
export const POPPED_TITLES = {
  board: 'Board',
  encounters: 'Encounters',
  prep: 'Session Prep',
  library: 'Library',
  import: 'Notes',
  map: 'Map',
  timeline: 'Timeline',
  calendar: 'Calendar',
};
export type PoppedScreen = keyof typeof POPPED_TITLES;

export interface Size {
  width: number;
  height: number;
}

/** What a window is like before the game master has moved it. */
export interface WindowKind {
  /** Windows with the same key open where the last of them stood. */
  place: string;
  title: string;
  size: Size;
  atLeast: Size;
}

/** The kind of window that shows a route: the part of its address after "#". */
export function windowKind(route: string): WindowKind {
  const [family, name = '', part = ''] = route.split('/');
  switch (family) {
    case 'screen':
      return name.startsWith('desk-')
        ? kind(route, 'Corvane · Desk', [640, 520], [280, 200])
        : kind(route, `Corvane · ${titleOf(name)}`, [1280, 820], [720, 480]);
    case 'note':
      return kind('note', 'Corvane · Notes', [980, 820], [480, 360]);
    case 'journal':
      return kind('journal', 'Corvane · Notes', [980, 820], [480, 360]);
    case 'prep': {
      const [section] = decodeURIComponent(part).split(':');
      return kind(`prep/${section}`, 'Corvane · Session Prep', [560, 680], [320, 240]);
    }
    default:
      return kind('main', 'Corvane', [1440, 900], [720, 480]);
  }
}

function titleOf(screen: string): string {
  return Object.hasOwn(POPPED_TITLES, screen) ? POPPED_TITLES[screen as PoppedScreen] : 'Desk';
}

function kind(
  place: string,
  title: string,
  [width, height]: [number, number],
  [minWidth, minHeight]: [number, number],
): WindowKind {
  return {
    place,
    title,
    size: { width, height },
    atLeast: { width: minWidth, height: minHeight },
  };
}
