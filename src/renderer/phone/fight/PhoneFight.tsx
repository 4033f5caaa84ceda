import { Auras } from '@renderer/combat/fight/Auras';
import { useFightNow } from '@renderer/combat/fight/changeFight';
import { DeathSaves } from '@renderer/combat/fight/DeathSaves';
import { EndFightDialog } from '@renderer/combat/fight/EndFightDialog';
import { Leavings } from '@renderer/combat/fight/Leavings';
import { OwedSaves } from '@renderer/combat/fight/OwedSaves';
import { beginPicks, mark, pick, setHalved, usePicks } from '@renderer/combat/fight/picks';
import { Button, openDialog, ScreenFrame, ScreenHeader } from '@renderer/kit';
import { useSecondClick } from '@renderer/kit/useSecondClick';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import { effectStrikes } from '@shared/combat/fight/strikes';
import { turnKey } from '@shared/combat/fight/turns';
import { useEffect, useLayoutEffect, useState } from 'react';
import { FighterSheet } from './FighterSheet';
import { HitPanel } from './HitPanel';
import { PassTurn } from './PassTurn';
import { TurnOrder } from './TurnOrder';
import { TurnSlip } from './TurnSlip';

/** A fight with one thumb: touch a row, press the digits, press Damage. */
export function PhoneFight() {
  const id = useWindow((s) => s.combatId);
  const fight = useAnswer('combat:view', { id: id ?? '' });
  const isGone = !id || fight === null;
  useEffect(() => {
    if (!isGone) return;
    useWindow.setState({ combatId: null });
    void useWindow.getState().goTo('live');
  }, [isGone]);
  return (
    <ScreenFrame>
      {fight ? <Fight key={id} stored={fight} /> : <ScreenHeader title="Fight" />}
    </ScreenFrame>
  );
}

/** Touches pick one, or each adds one to those who are hit together: once more for half, and off again. */
function touch(id: string, hitId: string | undefined): void {
  const { group, halved } = usePicks.getState();
  if (group.length === 0) pick(id === hitId ? null : id);
  else if (group.includes(id) && !halved.includes(id)) setHalved(id, true);
  else mark(id);
}

function Fight({ stored }: { stored: CombatView }) {
  const fight = useFightNow(stored);
  const { id, state, status, encounterName } = fight;
  const { combatants, round, turn } = state;
  const turnOf = turnKey(state);
  useLayoutEffect(() => beginPicks(id, turnOf), [id, turnOf]);
  const hitId = usePicks(
    ({ group, aimed, picked }) =>
      group[0] ?? [aimed, picked].find((one) => one?.turnOf === turnOf)?.id,
  );
  const [openId, setOpenId] = useState<string | null>(null);
  const current = combatants[turn];
  const hit = combatants.find((one) => one.id === hitId);
  const open = combatants.find((one) => one.id === openId);
  const keepSecondClick = useSecondClick();
  const isOver = status === 'ended';
  return (
    <>
      <ScreenHeader title={isOver ? encounterName : `Round ${round}`}>
        {!isOver && (
          <Button
            look="bar"
            aria-haspopup="dialog"
            onClick={() => openDialog((close) => <EndFightDialog fight={fight} onClose={close} />)}
          >
            End combat…
          </Button>
        )}
      </ScreenHeader>
      <main className="phone-fight" aria-label="Run encounter" onClickCapture={keepSecondClick}>
        {isOver && <p className="phone-turn on-paper">Fight over</p>}
        {current && !isOver && (
          <TurnSlip
            fight={fight}
            one={current}
            hitId={hit?.id}
            onOpen={() => setOpenId(current.id)}
          />
        )}
        <TurnOrder fight={fight} hitId={hitId} onPick={(id) => touch(id, hitId)} />
        {!isOver && (
          <div className="phone-hand on-paper">
            <div className="phone-owed">
              {combatants.map((one) => (
                <OwedSaves
                  key={one.id}
                  one={one}
                  card={fight.info[one.entityId ?? '']}
                  strikes={effectStrikes(one, fight.state.effects, fight.info[one.entityId ?? ''])}
                />
              ))}
              {current && !hit && <Auras fight={fight} one={current} />}
              {current && !hit && <Leavings fight={fight} one={current} />}
              {current && isDying(current) && <DeathSaves one={current} />}
            </div>
            {hit ? (
              <HitPanel fight={fight} one={hit} onOpen={() => setOpenId(hit.id)} />
            ) : (
              <PassTurn fight={fight} />
            )}
          </div>
        )}
      </main>
      {open && <FighterSheet fight={fight} one={open} onClose={() => setOpenId(null)} />}
    </>
  );
}
