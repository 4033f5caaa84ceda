import { AiServicesDialog } from '@renderer/ai/AiServicesDialog';
import { LinkWindow } from '@renderer/board/links/LinkWindow';
import { LookedUp } from '@renderer/desk/kinds/rules/LookedUp';
import { OpenedDialogs } from '@renderer/kit';
import { HomelessTexts } from '@renderer/kit/asks/askToCopy';
import { RecordAskDialog } from '@renderer/sessions/record/RecordAskDialog';
import { IS_WEB } from '@renderer/store/site';
import type { ComponentType } from 'react';
import { FileDialogHost } from './fileDialog/FileDialogHost';
import { FindPalette } from './find/FindPalette';
import { JobsCorner } from './frame/JobsCorner';
import { LinkedCardNote } from './frame/LinkedCardNote';
import { ToastView } from './frame/ToastView';
import { HelpPanel } from './help/HelpPanel';
import { UploadBar } from './site/UploadBar';
import { LostConnection } from './windows/LostConnection';
import { WentWrongBox } from './windows/WentWrongBox';

/**
 * What can appear over any screen: toasts, asks, and dialogs that several screens open. Every kind of
 * window mounts these two lists, so a piece that is added here works everywhere.
 */
export const hosts: Record<'always' | 'inCampaign', ComponentType[]> = {
  always: [
    FileDialogHost,
    OpenedDialogs,
    HomelessTexts,
    WentWrongBox,
    LostConnection,
    HelpPanel,
    ToastView,
    JobsCorner,
    AiServicesDialog,
    ...(IS_WEB ? [UploadBar] : []),
  ],
  /** Only while a campaign is open. */
  inCampaign: [LinkedCardNote, LinkWindow, FindPalette, LookedUp, RecordAskDialog],
};
