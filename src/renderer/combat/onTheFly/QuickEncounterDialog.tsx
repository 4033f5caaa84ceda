import { Dialog, Icon, IconButton } from '@renderer/kit';
import { X } from 'lucide-react';
import { useState } from 'react';
import { QUICK_KINDS, type QuickKind, rollTold, type Told } from './quickKinds';
import { RolledFight } from './RolledFight';
import { ToldEncounter } from './ToldEncounter';
import { useRolledFight } from './useRolledFight';

/** Something for the table to meet now: looked at, rolled again, used. */
export function QuickEncounterDialog({ onClose }: { onClose: () => void }) {
  const fight = useRolledFight();
  /** Null while it is a fight. */
  const [told, setTold] = useState<Told | null>(null);
  const roll = (kind: QuickKind) => {
    if (kind !== 'fight') return setTold(rollTold(kind, told?.entry ?? null));
    setTold(null);
    void fight.roll(fight.difficulty);
  };
  return (
    <Dialog title="Quick encounter" kind="quick" bare open onClose={onClose}>
      <article className="made">
        {/* biome-ignore lint/a11y/useSemanticElements: a choice of views, no fields */}
        <div className="kinds" role="group" aria-label="What kind">
          {QUICK_KINDS.map(({ id, label, short, emblem }) => (
            <button
              key={id}
              type="button"
              aria-label={label}
              title={label}
              aria-pressed={id === (told?.kind ?? 'fight')}
              onClick={() => roll(id)}
            >
              <Icon icon={emblem} size={34} className="emblem" />
              {short}
            </button>
          ))}
          <IconButton icon={X} label="Cancel" onClick={onClose} />
        </div>
        {told ? (
          <ToldEncounter
            told={told}
            onChange={setTold}
            onRoll={() => roll(told.kind)}
            onDone={onClose}
          />
        ) : (
          <RolledFight fight={fight} onDone={onClose} />
        )}
      </article>
    </Dialog>
  );
}
