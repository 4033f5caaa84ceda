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
  generators: 'Roll tables',
};
export type PoppedScreen = keyof typeof POPPED_TITLES;

export interface Size {
  width: number;
  height: number;
}

/** One kind of window, and what it is like before the game master has moved it. */
interface WindowKind<Route extends string = string> {
  /**
   * What its address says after "#". A ":name" stands for what differs from window to window, with
   * its form in brackets where not every text will do.
   */
  route: Route;
  /** The request that opens such a window; its input is what the route tells. */
  request?: string;
  title: string | ((told: Told<Route>) => string);
  size: Size;
  atLeast: Size;
  /** Windows with the same place open where the last of them stood. */
  place: (told: Told<Route>) => string;
  /** Shows nothing without a campaign, so it closes together with it. */
  needsCampaign?: boolean;
}

/** Every kind of window. A route is of the first kind that it fits. */
const windowKinds = {
  deskWindow: kind('screen/:screen(desk-[a-z]+)', {
    request: 'window:popScreen',
    title: 'Corvane · Desk',
    size: { width: 640, height: 520 },
    atLeast: { width: 280, height: 200 },
    place: ({ screen }) => `screen/${screen}`,
    needsCampaign: true,
  }),
  screen: kind('screen/:screen', {
    request: 'window:popScreen',
    title: ({ screen }) => `Corvane · ${titleOf(screen)}`,
    size: { width: 1280, height: 820 },
    atLeast: { width: 720, height: 480 },
    place: ({ screen }) => `screen/${screen}`,
    needsCampaign: true,
  }),
  note: kind('note/:id', {
    request: 'notes:popNote',
    title: 'Corvane · Notes',
    size: { width: 980, height: 820 },
    atLeast: { width: 480, height: 360 },
    place: () => 'note',
    needsCampaign: true,
  }),
  journal: kind('journal', {
    request: 'notes:popout',
    title: 'Corvane · Notes',
    size: { width: 980, height: 820 },
    atLeast: { width: 480, height: 360 },
    place: () => 'journal',
  }),
  prep: kind('prep/:number(\\d+)/:part', {
    request: 'prep:popout',
    title: 'Corvane · Session Prep',
    size: { width: 560, height: 680 },
    atLeast: { width: 320, height: 240 },
    // The windows of all people stand in one place: their parts are "npc:" and a card's id.
    place: ({ part }) => `prep/${part.split(':')[0]}`,
  }),
  players: kind('players', {
    request: 'players:popout',
    title: 'Corvane · Players’ view',
    size: { width: 1280, height: 820 },
    atLeast: { width: 480, height: 360 },
    place: () => 'players',
    needsCampaign: true,
  }),
  main: kind('', {
    title: 'Corvane',
    size: { width: 1440, height: 900 },
    atLeast: { width: 720, height: 480 },
    place: () => 'main',
  }),
};

type Kinds = typeof windowKinds;
type KindName = keyof Kinds;

/** What a window shows: its kind, with what its route tells. */
export type OpenWindow = {
  [Name in KindName]: { kind: Name } & Told<Kinds[Name]['route']>;
}[KindName];

/** Whatever else somebody has typed into the address leads to the main window. */
export function readRoute(route: string): OpenWindow {
  for (const [kind, { route: pattern }] of Object.entries(windowKinds)) {
    const match = new RegExp(`^${pattern.replace(NAMES, namedGroup)}$`).exec(route);
    const told = match && decoded(match.groups);
    if (told) return { kind, ...told } as OpenWindow;
  }
  return { kind: 'main' };
}

/** What the window on this route is like. */
export function windowLook(route: string) {
  const { kind, ...told } = readRoute(route);
  const { title, place, ...look } = windowKinds[kind] as WindowKind;
  return {
    ...look,
    title: typeof title === 'string' ? title : title(told),
    place: place(told),
  };
}

/** The route of the window that this request opens or brings forward; none for other requests. */
export function routeFor(request: string, input: unknown): string | undefined {
  const opening = request === 'window:focusScreen' ? 'window:popScreen' : request;
  const kind = Object.values(windowKinds as Record<KindName, WindowKind>).find(
    (kind) => kind.request === opening,
  );
  return kind?.route.replace(NAMES, (_, name) =>
    encodeURIComponent(String((input as Record<string, unknown>)[name])),
  );
}

function titleOf(screen: string): string {
  return Object.hasOwn(POPPED_TITLES, screen) ? POPPED_TITLES[screen as PoppedScreen] : 'Desk';
}

const NAMES = /:(\w+)(?:\((.+?)\))?/g;

function namedGroup(_: string, name: string, form = '[^/]+'): string {
  return `(?<${name}>${form})`;
}

function decoded(groups: Record<string, string> = {}): Record<string, string> | null {
  try {
    return Object.fromEntries(
      Object.entries(groups).map(([name, text]) => [name, decodeURIComponent(text)]),
    );
  } catch {
    return null;
  }
}

/** "id" for "note/:id". */
type NamesIn<Route extends string> = Route extends `${string}:${infer First}/${infer Rest}`
  ? Bare<First> | NamesIn<Rest>
  : Route extends `${string}:${infer Last}`
    ? Bare<Last>
    : never;
type Bare<Name extends string> = Name extends `${infer Before}(${string}` ? Before : Name;
type Told<Route extends string> = { [Name in NamesIn<Route>]: string };

function kind<const Route extends string>(
  route: Route,
  look: Omit<WindowKind<Route>, 'route'>,
): WindowKind<Route> {
  return { route, ...look };
}
