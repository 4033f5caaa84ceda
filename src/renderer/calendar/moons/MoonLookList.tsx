import { Button } from '@renderer/kit';
import { formatDay } from '@shared/calendar/dates';
import type { CalendarDef, CalMoon, MoonLook } from '@shared/calendar/definition';
import { lookName, putLook } from '@shared/calendar/moonLooks';
import { useState } from 'react';
import { useToday } from '../useToday';
import { MoonLookEditor } from './MoonLookEditor';
import { newMoonLook } from './moonLookDraft';

interface MoonLookListProps {
  def: CalendarDef;
  moon: CalMoon;
  onChange: (looks: MoonLook[]) => void;
  idp: string;
}

const MOST_LOOKS = 100;

/** How a moon looks now and in nights to come. Past looks are kept and not shown. */
export function MoonLookList({ def, moon, onChange, idp }: MoonLookListProps) {
  const today = useToday();
  // The moon wears a look from its first stroke on: saved with the moon, it isn't lost half done.
  const [edited, setEdited] = useState<{ draft: MoonLook; before: MoonLook[] } | null>(null);
  const looks = edited?.before ?? moon.looks ?? [];
  const wear = (draft: MoonLook) => {
    setEdited({ draft, before: looks });
    onChange(putLook(looks, draft));
  };
  const coming = looks.filter(({ to }) => to === null || to >= today);
  return (
    <div className="field">
      <span className="field-label">Look</span>
      {coming.length === 0 && !edited && <span className="hint">Normal.</span>}
      {coming.map((look) => (
        <p key={look.from}>
          {lookName(look)} · {nightsText(def, look)}{' '}
          <Button
            look="link"
            disabled={edited !== null}
            onClick={() => onChange(looks.filter((other) => other !== look))}
          >
            Remove
          </Button>
        </p>
      ))}
      {edited ? (
        <div className="moon-draft">
          <MoonLookEditor def={def} moon={moon} draft={edited.draft} onChange={wear} idp={idp} />
          <div className="btn-row">
            <Button
              onClick={() => {
                onChange(edited.before);
                setEdited(null);
              }}
            >
              Cancel
            </Button>
            <Button look="main" onClick={() => setEdited(null)}>
              Add this look
            </Button>
          </div>
        </div>
      ) : (
        <Button
          className="moon-add"
          disabled={looks.length >= MOST_LOOKS}
          onClick={() => wear(newMoonLook(today))}
        >
          + Look…
        </Button>
      )}
    </div>
  );
}

function nightsText(def: CalendarDef, { from, to }: MoonLook): string {
  const first = formatDay(def, from, false);
  if (to === null) return `from ${first}, for good`;
  return to === from ? first : `${first} – ${formatDay(def, to, false)}`;
}
