import type { CombatView } from '@shared/combat/fight/fightView';
import { combatHints } from '@shared/combat/fight/morale';
import { useMemo } from 'react';
import { SpellLinkedText } from '../../spells/SpellLinkedText';

/** How the foes hold together by now. */
export function Morale({ fight: { state, info } }: { fight: CombatView }) {
  const hints = useMemo(() => combatHints(state, info), [state, info]);
  return (
    <section>
      <h3 className="section">Morale (everyone)</h3>
      {hints.length === 0 && <p className="muted">Nothing to watch for yet.</p>}
      <ul className="morale">
        {hints.map(({ level, text }) => (
          <li key={text} className={level === 'warn' ? 'is-warn' : undefined}>
            <SpellLinkedText text={text} />
          </li>
        ))}
      </ul>
    </section>
  );
}
