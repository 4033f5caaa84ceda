import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { D20Prop } from '@renderer/calendar/props';
import { Icon, Popover, useOnce } from '@renderer/kit';
import { campaignStore } from '@renderer/store/stores';
import { useBoard } from '@renderer/store/useBoard';
import type { GeneratedOf } from '@shared/combat/generatorRequests';
import { lazy, type ReactNode, Suspense, useState } from 'react';
import { rememberRoll } from '../rollTables/recentRolls';
import { keepMade } from './keepMade';
import { MadeSheet } from './MadeSheet';

/** It brings a hundred puzzles and more along. */
const QuickEncounterDialog = lazy(async () => ({
  default: (await import('./QuickEncounterDialog')).QuickEncounterDialog,
}));

export type MadeUp = GeneratedOf<'character' | 'tavern'>;

/** What was made up last. It waits while the game master looks something up on another screen. */
const useMade = campaignStore<{ made: MadeUp | null }>(() => ({ made: null }));
const setMade = (made: MadeUp | null) => useMade.setState({ made });

function dismiss(made: MadeUp): void {
  setMade(null);
  const action = { label: 'Bring it back', run: () => setMade(made) };
  useBoard.getState().say(`${made.payload.name} stays among the recent rolls`, false, action);
}

const TITLES = { character: 'Roll a character', tavern: 'Fill a tavern' };

/** In a line of the recent rolls. */
function inShort({ kind, payload }: MadeUp): string {
  if (kind === 'character') return `${payload.name}: ${payload.summary} Wants ${payload.wants}.`;
  const { name, keeper, patrons, rumour } = payload;
  const guests = [keeper, ...patrons].map((guest) => guest.name).join(', ');
  return `${name}: ${guests}. Rumour: ${rumour}`;
}

/** What the game master needs at once and hasn't prepared. Nothing is kept until it is wanted. */
export function OnTheFly() {
  const { made } = useMade();
  const [isQuickOpen, setQuickOpen] = useState(false);
  const [roll] = useOnce(async (kind: MadeUp['kind']) => {
    const { query } = useBoard.getState();
    const answer = await query(kind === 'tavern' ? 'generate:tavern' : 'generate:character');
    if (!answer) return;
    rememberRoll({ name: TITLES[kind], text: inShort(answer), made: answer });
    setMade(answer);
  });
  const [keep, isKeeping] = useOnce(async (stash: boolean) => {
    if (made && (await keepMade(made, stash))) setMade(null);
  });
  const putAside = () => made && dismiss(made);
  const sheetFor = (kind: MadeUp['kind']) =>
    made?.kind === kind && (
      <MadeSheet
        made={made}
        isKeeping={isKeeping}
        onRoll={() => void roll(kind)}
        onKeep={(stash) => void keep(stash)}
        onDismiss={putAside}
      />
    );

  return (
    <section className="fly" aria-label="On the fly">
      <FlyButton
        emblem={<Icon icon="emblem-npc" size={44} />}
        title={TITLES.character}
        hint="Name, species, job, attitude, a desire and a stat block from the rules"
        onClick={() => void roll('character')}
        onPutAside={putAside}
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
        title={TITLES.tavern}
        hint="A named tavern, its keeper and patrons, a rumour"
        onClick={() => void roll('tavern')}
        onPutAside={putAside}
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
  /** What it made hangs under it, until that is put aside. */
  children?: ReactNode;
  onPutAside?: () => void;
}

function FlyButton({
  emblem,
  title,
  hint,
  tooltip,
  onClick,
  children,
  onPutAside = () => {},
}: FlyButtonProps) {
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
        <Popover opener={button} staysOpen onClose={onPutAside} label={title}>
          {children}
        </Popover>
      )}
    </>
  );
}
