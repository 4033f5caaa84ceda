import type { windowRequests } from '@shared/shell/windowRequests';
import { windowRoutes } from '@shared/shell/windowRoutes';
import { logError } from './errorLog';
import type { HandlersFor } from './handlers';
import { openAddress, orFail } from './platform/openPath';

export const windowHandlers: HandlersFor<typeof windowRequests> = {
  'window:popScreen': (input, { core }) =>
    core.windows.show(windowRoutes['window:popScreen'](input)),
  'notes:popNote': (input, { core }) => core.windows.show(windowRoutes['notes:popNote'](input)),
  'notes:popout': (_, { core }) => core.windows.show(windowRoutes['notes:popout']()),
  'prep:popout': (input, { core }) => core.windows.show(windowRoutes['prep:popout'](input)),

  'window:focusScreen': ({ screen }, { core }) => core.windows.bringForward(`screen/${screen}`),
  'window:popped': (_, { core }) => core.windows.popped(),
  'window:closeAll': (_, { core }) => core.windows.closePoppedOut(),
  'main:openSheet': async ({ entityId }, { core }) => {
    core.send('open-sheet', entityId);
    await core.windows.bringForward('');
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
