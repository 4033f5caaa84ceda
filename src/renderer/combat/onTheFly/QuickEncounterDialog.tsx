import { Dialog, Icon, IconButton } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';
import { X } from 'lucide-react';
import { rememberRoll } from '../rollTables/recentRolls';
import { QUICK_KINDS, type QuickKind, rollTold, type Told } from './quickKinds';
import { forgetQuick, setQuick, setTold, useQuick } from './quickNow';
import { RolledFight } from './RolledFight';
import { ToldEncounter } from './ToldEncounter';
import { useRolledFight } from './useRolledFight';

function rollFor(kind: Told['kind'], shown: Told['entry'] = null): void {
  const told = rollTold(kind, shown);
  const text = [told.entry?.title, told.text].filter(Boolean).join(': ');
  rememberRoll({ name: 'Quick encounter', text });
  setTold(told);
}

function rollAgain(told: Told): void {
  rollFor(told.kind, told.entry);
  if (!told.isEdited) return;
  const action = { label: 'Bring it back', run: () => setTold(told) };
  say('What you wrote was put aside', false, action);
}

/** Something for the table to meet now: looked at, rolled again, used. */
export function QuickEncounterDialog({ onClose }: { onClose: () => void }) {
  const fight = useRolledFight();
  const quick = useQuick();
  const told = quick.kind === 'fight' ? undefined : quick.told[quick.kind];
  const show = (kind: QuickKind) => {
    if (kind === 'fight' || quick.told[kind]) setQuick({ kind });
    else rollFor(kind);
  };
  const finish = () => {
    forgetQuick(quick.kind);
    onClose();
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
              onClick={() => show(id)}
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
            onRoll={() => rollAgain(told)}
            onDone={finish}
          />
        ) : (
          <RolledFight fight={fight} onDone={finish} />
        )}
      </article>
    </Dialog>
  );
}
