import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { D20Prop } from '@renderer/calendar/props';
import { Icon, Popover, useOnce } from '@renderer/kit';
import { type ReactNode, useState } from 'react';
import { keepMade } from './keepMade';
import { MadeSheet } from './MadeSheet';
import { dismiss, MADE_TITLES, type MadeUp, makeUp, setMade, useMade } from './madeUp';
import { openQuickEncounter } from './openQuickEncounter';

/** What the game master needs at once and hasn't prepared. Nothing is kept until it is wanted. */
export function OnTheFly() {
  const { made } = useMade();
  const [roll] = useOnce(makeUp);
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
        title={MADE_TITLES.character}
        hint="Name, species, job, attitude, a desire and a stat block"
        onClick={() => void roll('character')}
        onPutAside={putAside}
      >
        {sheetFor('character')}
      </FlyButton>
      <FlyButton
        emblem={<D20Prop />}
        title="Quick encounter"
        hint="A fight, a puzzle or something strange"
        tooltip="A fight, a puzzle or something strange: look, roll again, use it"
        onClick={openQuickEncounter}
      />
      <FlyButton
        emblem={<Icon icon="emblem-tankard" size={44} />}
        title={MADE_TITLES.tavern}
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
