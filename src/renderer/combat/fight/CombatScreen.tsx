import {
  Button,
  openDialog,
  ScreenFrame,
  ScreenHeader,
  TitleField,
  useSidePanel,
} from '@renderer/kit';
import { useSecondClick } from '@renderer/kit/useSecondClick';
import { IS_WEB } from '@renderer/store/site';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { CombatState } from '@shared/combat/fight/state';
import { turnKey } from '@shared/combat/fight/turns';
import { useEffect, useLayoutEffect, useState } from 'react';
import { logFight } from '../encounters/encounterActions';
import { useFightNow } from './changeFight';
import { Effects } from './Effects';
import { EndFightDialog } from './EndFightDialog';
import { FighterMore } from './FighterMore';
import { Hand } from './Hand';
import { Order } from './Order';
import { beginPicks, usePicks } from './picks';
import { TurnLine } from './TurnLine';
import { TurnPage } from './TurnPage';
import { useFightKeys } from './useFightKeys';
import { useHeard } from './useHeard';

/** One fight at the table. */
export function CombatScreen() {
  const id = useWindow((s) => s.combatId);
  return <ScreenFrame>{id ? <OpenFight key={id} id={id} /> : <NoFight />}</ScreenFrame>;
}

function OpenFight({ id }: { id: string }) {
  const fight = useAnswer('combat:view', { id });
  if (fight) return <Fight stored={fight} />;
  return fight === null ? <NoFight /> : <Empty>Drawing steel…</Empty>;
}

/** Taking back its start ends a fight, too: then the screen before is the place to be. */
function NoFight() {
  useEffect(() => {
    useWindow.setState({ combatId: null });
    void useWindow.getState().goBack();
  }, []);
  return <Empty>That fight is no longer here</Empty>;
}

function Empty({ children }: { children: string }) {
  return (
    <>
      <ScreenHeader title="Fight" />
      <main className="run-fight" aria-label="Run encounter">
        <p className="fight-gone">{children}</p>
      </main>
    </>
  );
}

function Fight({ stored }: { stored: CombatView }) {
  const fight = useFightNow(stored);
  const { id, state, status, encounterId, encounterName } = fight;
  const { combatants, turn } = state;
  const turnOf = turnKey(state);
  useLayoutEffect(() => beginPicks(id, turnOf), [id, turnOf]);
  const current = combatants[turn];
  const picked = usePicks((s) => (s.picked?.turnOf === turnOf ? s.picked.id : undefined));
  const selected = combatants.find((one) => one.id === picked) ?? current;
  const aimed = usePicks((s) => (s.aimed?.turnOf === turnOf ? s.aimed.id : undefined));
  const target = combatants.find((one) => one.id === aimed) ?? selected;
  const [next, nextPlayer] = whoIsNext(state);
  useFightKeys(fight, selected?.id, target?.id);
  useHeard(state.log, picked || aimed ? target : undefined);
  const side = useSidePanel('combat-side', 'right', 404, 340, 620);
  const [isPageOpen, setPageOpen] = useState(false);
  const [moreId, setMoreId] = useState<string | null>(null);
  const more = combatants.find((one) => one.id === moreId);
  const keepSecondClick = useSecondClick();
  return (
    <>
      <ScreenHeader
        title={
          <>
            <h1 className="sr">Fight</h1>
            <TitleField
              className="screen-title"
              label="Encounter name"
              value={encounterName}
              onCommit={(name) => act('encounter:update', { id: encounterId, patch: { name } })}
            />
          </>
        }
      >
        <Button
          look="bar"
          title={
            IS_WEB
              ? 'Download the encounter’s pictures and maps folder (.zip)'
              : 'The encounter’s pictures and maps folder'
          }
          onClick={() => void act('encounter:openFolder', { id: encounterId })}
        >
          Pictures and maps
        </Button>
        {status === 'active' ? (
          <Button
            look="bar"
            onClick={() => openDialog((close) => <EndFightDialog fight={fight} onClose={close} />)}
          >
            End combat…
          </Button>
        ) : (
          fight.canLog && (
            <Button
              look="bar"
              onClick={() => void logFight({ id: encounterId, name: encounterName })}
            >
              Log it in the session
            </Button>
          )
        )}
      </ScreenHeader>
      <main className="run-fight" aria-label="Run encounter" onClickCapture={keepSecondClick}>
        <section className="order" aria-label="Combatants">
          <TurnLine fight={fight} next={next} nextPlayer={nextPlayer} />
          <Effects fight={fight} />
          <Order fight={fight} selectedId={target?.id} nextId={next?.id} onMore={setMoreId} />
          {status === 'active' && <HowTo encounterId={encounterId} />}
        </section>
        {selected && (
          <aside
            className={isPageOpen ? 'side turn is-open' : 'side turn'}
            style={side.style}
            aria-label={selected.name}
          >
            {side.grip}
            <TurnPage fight={fight} one={selected} onMore={setMoreId} />
            {status === 'active' ? (
              <Hand
                fight={fight}
                selected={target ?? selected}
                next={next}
                isPageOpen={isPageOpen}
                onPage={() => setPageOpen(!isPageOpen)}
              />
            ) : (
              <Button
                look="link"
                className="page-opener"
                aria-expanded={isPageOpen}
                onClick={() => setPageOpen(!isPageOpen)}
              >
                {selected.name}
              </Button>
            )}
          </aside>
        )}
        {more && (
          <FighterMore
            one={more}
            card={fight.info[more.entityId ?? '']}
            round={state.round}
            isOver={status === 'ended'}
            onClose={() => setMoreId(null)}
          />
        )}
      </main>
    </>
  );
}

function HowTo({ encounterId }: { encounterId: string }) {
  const open = () => void useWindow.getState().openEncounter(encounterId);
  return (
    <p className="how">
      <span>Click a row to see its turn on the right. </span>
      To add creatures, add them to{' '}
      <Button look="link" onClick={open}>
        the encounter
      </Button>
      : the fight follows it.
    </p>
  );
}

/** The next one who is still in the fight, and the next of the party. */
export function whoIsNext({ combatants, turn }: CombatState) {
  const after = [...combatants.slice(turn + 1), ...combatants.slice(0, turn + 1)];
  const standing = after.filter(({ out }) => !out);
  return [standing[0], standing.find(({ side }) => side === 'party')] as const;
}
