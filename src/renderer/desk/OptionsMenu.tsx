import { Button, useMenu } from '@renderer/kit';
import { movingWeatherOn, setMovingWeather } from '@renderer/shell/look/movingWeather';
import { useLookMenu } from '@renderer/shell/look/useLookMenu';
import { CampaignSettingsDialog } from '@renderer/shell/settings/CampaignSettingsDialog';
import { useAbout } from '@renderer/shell/useAbout';
import { useBoard } from '@renderer/shell/useBoard';
import { useState } from 'react';

/** What can be set about the campaign and the table, and the way out. */
export function OptionsMenu() {
  const [isSetting, setSetting] = useState(false);
  const look = useLookMenu();
  const [about, aboutDialog] = useAbout();
  const { button, menu } = useMenu('Options', () => [
    { label: 'Campaign settings…', onClick: () => setSetting(true) },
    'separator',
    ...look,
    {
      label: 'Moving weather',
      hint: 'Rain, snow and fog move in the pictures',
      checked: movingWeatherOn(),
      onClick: () => setMovingWeather(!movingWeatherOn()),
    },
    'separator',
    about,
    {
      label: 'Close this campaign',
      hint: 'Back to the start screen; everything is saved',
      onClick: () => void useBoard.getState().closeCampaign(),
    },
  ]);
  return (
    <>
      <Button look="bar" {...button}>
        Options
      </Button>
      {menu}
      {aboutDialog}
      <CampaignSettingsDialog open={isSetting} onClose={() => setSetting(false)} />
    </>
  );
}
