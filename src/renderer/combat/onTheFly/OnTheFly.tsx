import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { D20Prop } from '@renderer/calendar/props';
import { Icon, Popover, useOnce } from '@renderer/kit';
import { campaignStore } from '@renderer/store/stores';
import { useBoard } from '@renderer/store/useBoard';
import { counted } from '@shared/basics/counted';
import type { Generated, GeneratedOf } from '@shared/combat/generatorRequests';
import { lazy, type ReactNode, Suspense, useState } from 'react';
import { MadeSheet } from './MadeSheet';

/** It brings a hundred puzzles and more along. */
const QuickEncounterDialog = lazy(async () => ({
  default: (await import('./QuickEncounterDialog')).QuickEncounterDialog,
}));

export type MadeUp = GeneratedOf<'character' | 'tavern'>;

/** What was made up last. It waits while the game master looks something up on another screen. */
const useMade = campaignStore<{ made: MadeUp | null }>(() => ({ made: null }));
const setMade = (made: MadeUp | null) => useMade.setState({ made });

/** What the game master needs at once and hasn't prepared. Nothing is kept until it is wanted. */
export function OnTheFly() {
  const { made } = useMade();
  const [isQuickOpen, setQuickOpen] = useState(false);
  const [roll] = useOnce(async (kind: MadeUp['kind']) => {
    const { query } = useBoard.getState();
    const answer = await query(kind === 'tavern' ? 'generate:tavern' : 'generate:character');
    if (answer) setMade(answer);
  });
  const [keep, isKeeping] = useOnce(async (stash: boolean) => {
    if (made && (await keepMade(made, stash))) setMade(null);
  });
  const sheetFor = (kind: MadeUp['kind']) =>
    made?.kind === kind && (
      <MadeSheet
        made={made}
        isKeeping={isKeeping}
        onRoll={() => void roll(kind)}
        onKeep={(stash) => void keep(stash)}
        onDismiss={() => setMade(null)}
      />
    );

  return (
    <section className="fly" aria-label="On the fly">
      <FlyButton
        emblem={<Icon icon="emblem-npc" size={44} />}
        title="Roll a character"
        hint="Name, species, job, attitude, a desire and a stat block from the rules"
        onClick={() => void roll('character')}
      >
        {sheetFor('character')}
      </FlyButton>
      <FlyButton
        emblem={<D20Prop />}
        title="Quick encounter"
        hint="A fight for where the party is, a puzzle, or something strange"
        tooltip="A fight, a puzzle or something strange: look, roll again, use it"
        onClick={() => setQuickOpen(true)}
      />
      <FlyButton
        emblem={<Icon icon="emblem-tankard" size={44} />}
        title="Fill a tavern"
        hint="A named tavern, its keeper and patrons, a rumour"
        onClick={() => void roll('tavern')}
      >
        {sheetFor('tavern')}
      </FlyButton>
      <FlyButton
        emblem={<Icon icon="emblem-location" size={44} />}
        title="Draw a battle map"
        hint="An AI draws it from a few words, or from your plan"
        onClick={() => openBattleMap({ kind: 'table' })}
      />
      {isQuickOpen && (
        <Suspense fallback={null}>
          <QuickEncounterDialog onClose={() => setQuickOpen(false)} />
        </Suspense>
      )}
    </section>
  );
}

interface FlyButtonProps {
  emblem: ReactNode;
  title: string;
  hint: string;
  tooltip?: string;
  onClick: () => void;
  /** What it made hangs under it. */
  children?: ReactNode;
}

function FlyButton({ emblem, title, hint, tooltip, onClick, children }: FlyButtonProps) {
  const [button, setButton] = useState<HTMLButtonElement | null>(null);
  return (
    <>
      <button ref={setButton} type="button" title={tooltip} onClick={onClick}>
        <span className="emblem">{emblem}</span>
        <span>
          <b>{title}</b>
          <i>{hint}</i>
        </span>
      </button>
      {button && children && (
        <Popover opener={button} staysOpen onClose={() => setMade(null)} label={title}>
          {children}
        </Popover>
      )}
    </>
  );
}

async function keepMade(made: Generated, stash: boolean): Promise<boolean> {
  const { act, say } = useBoard.getState();
  const ids = await act('generate:keep', { made, stash });
  if (!ids) return false;
  say(
    stash
      ? 'Saved for later: find it in the Library.'
      : `Put on the board: ${counted(ids.length, 'card')}.`,
  );
  return true;
}
