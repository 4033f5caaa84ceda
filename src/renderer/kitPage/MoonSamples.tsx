import { MoonLookDialog } from '@renderer/calendar/moons/MoonLookDialog';
import { MoonPicture } from '@renderer/calendar/moons/MoonPicture';
import { MoonSky } from '@renderer/calendar/moons/MoonSky';
import { MoonsDialog } from '@renderer/calendar/moons/MoonsDialog';
import { wearing } from '@renderer/calendar/moons/moonLookDraft';
import { Button } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { MOON_LOOKS } from '@shared/calendar/moonLooks';
import { useState } from 'react';
import { Section } from './Section';

const EIGHTHS = [0, 1, 2, 3, 4, 5, 6, 7];

export function MoonSamples() {
  const moon = useWindow((s) => s.calendar?.def.moons[0]);
  const [open, setOpen] = useState<'moons' | 'look' | null>(null);
  const close = () => setOpen(null);
  if (!moon) return null;
  return (
    <Section name="Moons">
      <div className="w-moons">
        <MoonSky w={620} h={150} />
        {EIGHTHS.map((eighth) => (
          <MoonPicture key={eighth} phase={eighth / 8} name={`Phase ${eighth} of 8`} />
        ))}
        {MOON_LOOKS.map((look) => (
          <MoonPicture key={look.id} phase={0.4} name={look.name} look={wearing(look)} />
        ))}
        <MoonPicture phase={0.5} name="Its own colour" colour="#d4523f" />
      </div>
      <div className="btn-row w-more">
        <Button onClick={() => setOpen('moons')}>Moons…</Button>
        <Button onClick={() => setOpen('look')}>{moon.name}’s look…</Button>
      </div>
      <MoonsDialog open={open === 'moons'} onClose={close} />
      {open === 'look' && <MoonLookDialog moonName={moon.name} onClose={close} />}
    </Section>
  );
}
