import { openAiServices } from '@renderer/ai/openAiServices';
import { openDialog, useLookMenu, useMenu } from '@renderer/kit';
import { type OrderScope, useOrderScope } from '@renderer/kit/boxes/orderScope';
import { guidePlace } from '@renderer/places/guidePlace';
import { logMenuItems } from '@renderer/sessions/record/logMenuItems';
import { offerOfLog, warningOfNoLog } from '@renderer/sessions/record/quietAsks';
import { useArrange } from '@renderer/store/preferences/arrange';
import { isBuilt } from '@renderer/store/screens';
import { IS_WEB } from '@renderer/store/site';
import { TRASH } from '@renderer/store/system';
import { query, useWindow } from '@renderer/store/useWindow';
import { RailButton } from '../frame/RailButton';
import { openHelp } from '../help/openHelp';
import { DeleteCampaignDialog } from '../start/DeleteCampaignDialog';
import { useAbout } from '../useAbout';
import { campaignRows, settingsRow } from './campaignRows';

const ORDER_SCOPES: { scope: OrderScope | null; label: string }[] = [
  { scope: null, label: 'Ask each time' },
  { scope: 'card', label: 'This card only' },
  { scope: 'type', label: 'Every card of its type' },
];

/** The last button of the rail: how Corvane looks and asks, and the campaign as a whole. */
export function SetupMenu() {
  const look = useLookMenu();
  const [about, aboutDialog] = useAbout();
  const [showsBoxTools, setShowsBoxTools] = useArrange();
  const { info, closeCampaign } = useWindow.getState();
  const { button, menu } = useMenu('Setup', () => [
    settingsRow(),
    {
      label: 'AI services…',
      hint: 'Who writes when you ask for it, and what it costs',
      onClick: () => openAiServices(),
    },
    ...look,
    {
      label: 'Arrange boxes',
      hint: 'Always show the buttons that fold and move the boxes of a screen',
      checked: showsBoxTools,
      onClick: () => setShowsBoxTools(!showsBoxTools),
    },
    {
      label: 'Box order on card sheets',
      items: ORDER_SCOPES.map(({ scope, label }) => ({
        label,
        checked: scope === useOrderScope.getState().scope,
        onClick: () => useOrderScope.getState().set(scope),
      })),
    },
    {
      label: 'Session log',
      items: [
        ...logMenuItems(),
        'separator',
        {
          label: 'Ask to start recording',
          hint: 'After the party has met somebody or learned something while no log is running',
          checked: !offerOfLog.isOff(),
          onClick: () => offerOfLog.turn(offerOfLog.isOff()),
        },
        {
          label: 'Warn when not recording',
          hint: 'When a scene is ticked as played while no log is running',
          checked: !warningOfNoLog.isOff(),
          hidden: !isBuilt('prep'),
          onClick: () => warningOfNoLog.turn(warningOfNoLog.isOff()),
        },
      ],
    },
    'separator',
    ...campaignRows(),
    'separator',
    {
      label: 'Getting started',
      hint: 'A map of your world, its regions and your notes',
      onClick: () => void guidePlace.goTo({ step: 'map', isFurther: false }),
    },
    { label: 'Help', hint: 'How to use Corvane (F1)', onClick: () => openHelp() },
    {
      label: 'Open log folder',
      hidden: IS_WEB,
      hint: 'What went wrong, for a report',
      onClick: () => void query('storage:openLogs'),
    },
    about,
    'separator',
    {
      label: 'Close this campaign',
      hint: 'Back to the start screen; everything is saved',
      onClick: () => void closeCampaign(),
    },
    {
      label: 'Delete this campaign…',
      hint: IS_WEB ? 'Kept 7 days in Deleted campaigns' : `Moves its folder to ${TRASH}`,
      danger: true,
      onClick: () =>
        openDialog((onClose) => <DeleteCampaignDialog campaign={info!} onClose={onClose} />),
    },
  ]);
  return (
    <>
      <RailButton
        {...button}
        icon="rail-setup"
        label="Setup"
        className="rail-foot"
        title="Settings, backups and the campaign’s files"
      />
      {menu}
      {aboutDialog}
    </>
  );
}
