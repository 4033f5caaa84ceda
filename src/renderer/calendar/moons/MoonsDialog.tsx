import { Dialog, SettingsForm } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { withChangedRows } from '@shared/basics/withChanges';
import type { CalendarDef } from '@shared/calendar/definition';
import { useState } from 'react';
import { MoonRows } from './MoonRows';
import { moonProblem } from './moonEdits';

interface MoonsDialogProps {
  open: boolean;
  onClose: () => void;
}

/** The moons of the campaign's calendar. */
export function MoonsDialog({ open, onClose }: MoonsDialogProps) {
  const def = useWindow((s) => s.calendar?.def);
  return (
    <Dialog kind="moons" title="Moons" open={open} onClose={onClose}>
      {def && <MoonsEditor def={def} onClose={onClose} />}
    </Dialog>
  );
}

function MoonsEditor({ def, onClose }: { def: CalendarDef; onClose: () => void }) {
  const [opened] = useState(def.moons);
  const [moons, setMoons] = useState(opened);
  const problem = moonProblem(moons);
  const save = () =>
    act('calendar:set', {
      calendar: { ...def, moons: withChangedRows(def.moons, opened, moons) },
      label: 'Changed the moons',
    });
  return (
    <SettingsForm canSave={!problem} whyNot={problem} onSave={save} onClose={onClose}>
      <MoonRows def={def} moons={moons} onChange={setMoons} />
    </SettingsForm>
  );
}
