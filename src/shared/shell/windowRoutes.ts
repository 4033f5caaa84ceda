/** The requests that open a window, each with the route that the window opens on. */
export const windowRoutes = {
  'window:popScreen': ({ screen }: { screen: string }) => `screen/${screen}`,
  'notes:popNote': ({ id }: { id: string }) => `note/${id}`,
  'notes:popout': () => 'journal',
  'prep:popout': ({ number, part }: { number: number; part: string }) =>
    `prep/${number}/${encodeURIComponent(part)}`,
};
