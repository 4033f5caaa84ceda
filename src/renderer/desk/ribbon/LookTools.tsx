import { CheckBox, optionsOf, Segments, TextSizeControl } from '@renderer/kit';
import { movingWeatherOn, setMovingWeather } from '@renderer/store/preferences/movingWeather';
import { canSetTextSize } from '@renderer/store/preferences/textSize';
import { useState } from 'react';
import { BACKGROUNDS, CORNERS, type DeskState } from '../arrangement/deskState';
import { useDesk, useDeskStore } from '../surface/useDesk';
import { ToolGroup } from './ToolGroup';

/** How the desk looks on this computer. */
export function LookTools() {
  const desk = useDeskStore();
  const look = useDesk((s) => s.state.look);
  const [isMoving, setMoving] = useState(movingWeatherOn);
  const set = (change: Partial<DeskState['look']>) =>
    desk.getState().change({ look: { ...look, ...change } });
  return (
    <>
      <ToolGroup name="Desk background">
        <Segments
          label="Desk background"
          value={look.background}
          choices={optionsOf(BACKGROUNDS)}
          onChange={(background) => set({ background })}
        />
      </ToolGroup>
      <ToolGroup name="Window corners">
        <Segments
          label="Window corners"
          value={look.corners}
          choices={optionsOf(CORNERS)}
          onChange={(corners) => set({ corners })}
        />
      </ToolGroup>
      {canSetTextSize() && (
        <ToolGroup name="Text size">
          <TextSizeControl />
        </ToolGroup>
      )}
      <ToolGroup name="Pictures">
        <CheckBox
          checked={isMoving}
          onChange={(on) => {
            setMovingWeather(on);
            setMoving(on);
          }}
        >
          Moving weather
        </CheckBox>
      </ToolGroup>
    </>
  );
}
