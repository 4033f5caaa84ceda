import { Dialog, SettingsForm } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import type { CalendarDef, CalMoon, MoonLook } from '@shared/calendar/definition';
import { lookName, putLook } from '@shared/calendar/moonLooks';
import { activeMoons } from '@shared/calendar/moons';
import { useState } from 'react';
import { useToday } from '../useToday';
import { MoonLookEditor } from './MoonLookEditor';
import { newMoonLook, PLAIN_LOOK } from './moonLookDraft';

interface MoonLookDialogProps {
  moonName: string;
  onClose: () => void;
}

/** Gives one moon a look for some nights, stored at once. */
export function MoonLookDialog({ moonName, onClose }: MoonLookDialogProps) {
  const def = useWindow((s) => s.calendar?.def);
  const moon = def && activeMoons(def).find(({ name }) => name === moonName);
  return (
    <Dialog open kind="moon-look" title={`${moonName}’s look`} onClose={onClose}>
      {moon && <LookForm def={def} moon={moon} onClose={onClose} />}
    </Dialog>
  );
}

interface LookFormProps {
  def: CalendarDef;
  moon: CalMoon;
  onClose: () => void;
}

function LookForm({ def, moon, onClose }: LookFormProps) {
  const today = useToday();
  const looks = moon.looks ?? [];
  const current = looks.findLast(({ from, to }) => from <= today && (to === null || to >= today));
  const [draft, setDraft] = useState(() => newMoonLook(today, current));
  const store = (look: MoonLook, label: string) => {
    const moons = def.moons.with(def.moons.indexOf(moon), { ...moon, looks: putLook(looks, look) });
    return act('calendar:set', { calendar: { ...def, moons }, label });
  };
  return (
    <SettingsForm
      canSave
      needsButton
      onSave={() => store(draft, `${moon.name}: ${lookName(draft)}`)}
      reset={
        current && {
          label: 'Back to normal',
          disabled: false,
          run: () => store({ ...draft, ...PLAIN_LOOK }, `${moon.name} back to normal`),
        }
      }
      onClose={onClose}
    >
      <MoonLookEditor def={def} moon={moon} draft={draft} onChange={setDraft} idp="moon-look" />
    </SettingsForm>
  );
}
