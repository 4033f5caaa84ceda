import { useBoxSize } from '@renderer/kit/useBoxSize';
import type { CalMoon, MoonLook } from '@shared/calendar/definition';
import { memo } from 'react';
import { moonTint } from '../moons/MoonPicture';
import { TownScene } from './TownScene';
import type { SkyOver } from './useSkyOver';

/** The town at its hour, as wide and high as its place. */
export const TownUnder = memo(function TownUnder({
  sky,
  isOnRoad,
}: {
  sky: SkyOver;
  isOnRoad?: boolean;
}) {
  const { box, w, h } = useBoxSize();
  const [moon] = sky.moons;
  return (
    <div ref={box} className="town-place">
      {h > 0 && (
        <TownScene
          minutes={sky.minutes}
          weather={sky.weather}
          aspect={w / h}
          snowCm={sky.snowCm}
          isOnRoad={isOnRoad}
          moonPhase={moon?.state.phase ?? 0.5}
          moonLook={moon && (moon.look ?? ownLook(moon.moon))}
        />
      )}
    </div>
  );
});

/** A clearly coloured moon shines in its own colour. */
function ownLook({ colour }: CalMoon): MoonLook | undefined {
  const tint = moonTint(colour);
  if (!tint) return undefined;
  return { look: 'own', colour: tint, strength: 70, shape: 'round', from: 0, to: null };
}
