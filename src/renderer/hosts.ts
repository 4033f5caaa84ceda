import { AskBoxHost, OpenedDialog, UpdateLocationAsk } from '@renderer/kit';
import type { ComponentType } from 'react';
import { LinkWindow } from './board/links/LinkWindow';
import { MapAddedHost } from './places/MapAddedAsk';
import { LogBoxHost } from './sessions/record/LogBoxHost';
import { RecordAskDialog } from './sessions/record/RecordAskDialog';
import { BoxOrderAsk } from './shell/boxes/BoxOrderAsk';
import { FileDialogHost } from './shell/fileDialog/FileDialogHost';
import { FindPalette } from './shell/find/FindPalette';
import { LinkedCardNote } from './shell/frame/LinkedCardNote';
import { ToastView } from './shell/frame/ToastView';
import { HelpPanel } from './shell/help/HelpPanel';
import { WentWrongBox } from './shell/windows/WentWrongBox';

/**
 * What can appear over any screen: toasts, asks, and dialogs that several screens open. Every kind of
 * window mounts these two lists, so a piece that is added here works everywhere.
 */
export const hosts: Record<'always' | 'inCampaign', ComponentType[]> = {
  always: [FileDialogHost, AskBoxHost, WentWrongBox, HelpPanel, ToastView],
  /** Only while a campaign is open and its board is loaded. */
  inCampaign: [
    LinkedCardNote,
    LinkWindow,
    FindPalette,
    OpenedDialog,
    UpdateLocationAsk,
    MapAddedHost,
    BoxOrderAsk,
    RecordAskDialog,
    LogBoxHost,
  ],
};
