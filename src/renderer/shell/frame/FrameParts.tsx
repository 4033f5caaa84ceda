import { ClockDialog } from '@renderer/calendar/ClockDialog';
import { ClockText } from '@renderer/calendar/ClockText';
import { dateTimeText } from '@renderer/calendar/dayTexts';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { TableLighting } from '@renderer/calendar/TableLighting';
import { IconButton } from '@renderer/kit';
import { type FrameParts, FramePartsContext } from '@renderer/kit/frame/frameParts';
import { RecordButtons } from '@renderer/sessions/record/RecordButtons';
import { useWindow } from '@renderer/store/useWindow';
import { Lamp } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import { FindButton } from '../find/FindButton';
import { PopOutRail, Rail } from './Rail';

const PARTS: Omit<FrameParts, 'rail' | 'isNight'> = {
  find: <FindButton />,
  record: <RecordButtons />,
  lamp: <LightingButton />,
  clock: <Clock />,
  tableLight: <TableLight />,
};

interface FramePartsProviderProps extends Pick<FrameParts, 'phone'> {
  children: ReactNode;
}

/** Gives the frames of the screens below it what they show besides their screen. */
export function FramePartsProvider({ children, phone }: FramePartsProviderProps) {
  const isPopOut = useWindow((s) => s.windowScreen !== null);
  const isNight = useNight(useClock());
  const parts = useMemo(
    () => ({ ...PARTS, rail: isPopOut ? <PopOutRail /> : <Rail />, isNight, phone }),
    [isPopOut, isNight, phone],
  );
  return <FramePartsContext value={parts}>{children}</FramePartsContext>;
}

const useClock = (): number => useWindow((s) => s.info?.clockMin ?? 0);

function TableLight() {
  return <TableLighting minutes={useClock()} />;
}

function LightingButton() {
  const [isOn, setOn] = useLighting();
  return (
    <IconButton
      look="bar"
      icon={Lamp}
      label="Lighting: day and night"
      pressed={isOn}
      onClick={() => setOn(!isOn)}
    />
  );
}

function Clock() {
  const clockMin = useClock();
  useWindow((s) => s.calendar); // names the months
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" className="clock" title="Set the clock" onClick={() => setOpen(true)}>
        <ClockText text={dateTimeText(clockMin)} />
      </button>
      <ClockDialog open={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}
