import { useFrameParts } from '@renderer/kit/frame/frameParts';
import { screens } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import type { ReactNode } from 'react';
import { FightOn } from './FightOn';
import { PhoneTabs } from './PhoneTabs';

/** A screen on a phone: what is read lies above, what is pressed below. */
export function PhoneFrame({ children }: { children: ReactNode }) {
  const screen = useWindow((s) => s.screen);
  const { isNight } = useFrameParts();
  return (
    <div className="desk-screen phone-frame" data-screen={screen} data-night={isNight || undefined}>
      {/* biome-ignore lint/a11y/useSemanticElements: a name to be read out on arrival, no fields */}
      <div className="frame-col" role="group" aria-label={screens[screen].title}>
        {children}
      </div>
      {screen !== 'combat' && <FightOn />}
      <PhoneTabs />
    </div>
  );
}
