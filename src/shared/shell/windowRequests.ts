import { type RequestTable, request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import { z } from 'zod';
import { WindowWhereabouts } from './placeRequests';
import { POPPED_TITLES, type PoppedScreen } from './windowKinds';
import { WindowPlace } from './windowPlace';

/** A screen, or one window of the desk, that can be shown in a window of its own. */
const Screen = z.union([
  z.enum(Object.keys(POPPED_TITLES) as PoppedScreen[]),
  z
    .string()
    .max(40)
    .regex(/^desk-[a-z]+$/),
]);

export const windowRequests = {
  /** These open a window, or bring it forward when it is open. */
  'window:popScreen': request(z.object({ screen: Screen })),
  'notes:popNote': request(z.object({ id: z.string().regex(/^[\w-]{1,64}$/) })),
  'notes:popout': request(),
  'prep:popout': request(
    z.object({ number: z.int().min(1).max(100_000), part: z.string().min(1).max(200) }),
  ),
  'players:popout': request(),

  'window:focusScreen': request(z.object({ screen: Screen })),
  /** The screens that are open in windows of their own. */
  'window:popped': request().answers<string[]>(),
  /** Closes the windows of screens and notes; the journal and the prep windows stay. */
  'window:closeAll': request(),
  /** Shows a card's sheet in the main window. */
  'main:openSheet': request(z.object({ entityId: Id })),
  /** Shows a screen in its own window, else in the main one, and there what is pointed at. */
  'window:show': request(WindowWhereabouts),

  // What the bridge of a window sends by itself.
  'window:setZoom': request(z.object({ factor: z.number().min(0.25).max(5) })),
  'window:openAddress': request(z.object({ address: z.url({ protocol: /^https$/ }).max(2000) })),
  /** Where the window stood when it was closed. */
  'window:stood': request(WindowPlace),
  /** Answers where a file lies that the window holds under this number. */
  'window:pathForFile': request(z.object({ id: z.int().min(0) })).answers<string>(),
  /** What the screens keep in the browser, such as the look. */
  'window:preferences': request(z.record(z.string().max(200), z.string().max(1_000_000))),
  /** Something went wrong in the window. */
  'window:failed': request(z.object({ text: z.string().max(10_000) })),
} satisfies RequestTable;
