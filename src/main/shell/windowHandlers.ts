import { logError } from '@main/basics/errorLog';
import { openAddress, orFail } from '@main/basics/openPath';
import { routeFor } from '@shared/shell/windowKinds';
import type { windowRequests } from '@shared/shell/windowRequests';
import type { Asked, HandlersFor } from './handlers';

export const windowHandlers: HandlersFor<typeof windowRequests> = {
  'window:popScreen': open('window:popScreen'),
  'notes:popNote': open('notes:popNote'),
  'notes:popout': open('notes:popout'),
  'prep:popout': open('prep:popout'),
  'players:popout': open('players:popout'),

  'window:focusScreen': (input, { core }) =>
    core.windows.bringForward(routeFor('window:focusScreen', input)!),
  'window:popped': (_, { core }) => core.windows.popped(),
  'window:closeAll': (_, { core }) => core.windows.closePoppedOut(),
  'main:openSheet': async ({ entityId }, { core }) => {
    core.send('open-sheet', entityId);
    await core.windows.bringForward('');
  },
  'window:show': async (whereabouts, { core }) => {
    const { screen } = whereabouts;
    const isPopped = core.windows.popped().some((popped) => popped === screen);
    const route = isPopped ? routeFor('window:popScreen', { screen })! : '';
    core.send('show', whereabouts, { route });
    await core.windows.bringForward(route);
  },

  'window:setZoom': ({ factor }, { core }) => core.windows.setZoom(factor),
  'window:openAddress': ({ address }) => orFail(openAddress(address)),
  'window:stood': (place, { core, windowId }) => core.windows.remember(windowId, place),
  'window:pathForFile': ({ id }, { core, windowId }) => core.windows.pathForFile(windowId, id),
  'window:preferences': async (preferences, { core }) => {
    await core.preferences.change(() => preferences);
  },
  'window:failed': ({ text }) => logError('a window', text),
};

function open(request: string) {
  return (input: unknown, { core }: Asked) => core.windows.show(routeFor(request, input)!);
}
