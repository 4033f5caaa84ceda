import { Button, useMenu } from '@renderer/kit';
import { movingWeatherOn, setMovingWeather } from '@renderer/shell/look/movingWeather';
import { useTextSizeEntry } from '@renderer/shell/look/useLookMenu';

/** How the desk shows things. What concerns the whole campaign is in Setup. */
export function OptionsMenu() {
  const textSize = useTextSizeEntry();
  const { button, menu } = useMenu('Options', () => [
    textSize,
    {
      label: 'Moving weather',
      hint: 'Rain, snow and fog move in the pictures',
      checked: movingWeatherOn(),
      onClick: () => setMovingWeather(!movingWeatherOn()),
    },
  ]);
  return (
    <>
      <Button look="bar" {...button}>
        Options
      </Button>
      {menu}
    </>
  );
}
