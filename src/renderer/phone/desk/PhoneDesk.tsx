import { DeskWindowAlone } from '@renderer/desk/DeskWindowAlone';
import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { splitConditions } from '@shared/stats/conditions';
import { useEffect } from 'react';
import { HitPointRing, PhoneHp } from '../PhoneFace';

/** The table in one column: who they are, where they are, and the rules. */
export function PhoneDesk() {
  useAskedCard();
  const name = useWindow((s) => s.info?.name ?? '');
  return (
    <ScreenFrame>
      <ScreenHeader title={name} />
      <main className="phone-body phone-desk" aria-label="DM desk">
        <Party />
        <DeskWindowAlone kind="card" />
        <DeskWindowAlone kind="rules" />
      </main>
    </ScreenFrame>
  );
}

/** What other screens show on the desk: here a card has its own sheet. */
function useAskedCard(): void {
  const asked = useWindow((s) => s.deskAsked);
  useEffect(() => {
    if (!asked) return;
    const { cardId } = asked.patch;
    if (asked.kind === 'card') usePhoneSheet.getState().open(String(cardId), 'desk', 'half');
    useWindow.setState({ deskAsked: null });
  }, [asked]);
}

function Party() {
  const live = useAnswer('live:view');
  if (!live) return <p className="live-loading">Laying out the desk…</p>;
  return (
    <section className="dw-win phone-party" aria-label="The party">
      <header className="dw-bar">
        <h2 className="dw-title">The party</h2>
        <span>AC</span>
        <span>HP</span>
      </header>
      <ul>
        {live.party.map((pc) => (
          <li key={pc.id}>
            <button
              type="button"
              onClick={() => usePhoneSheet.getState().open(pc.id, 'desk', 'half')}
            >
              <HitPointRing pc={pc} />
              <span>
                <b>{pc.name}</b>
                <small>{splitConditions(pc.conditions).join(', ')}</small>
              </span>
              <i>
                <span className="sr">AC </span>
                {pc.ac}
              </i>
              <PhoneHp pc={pc} />
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
