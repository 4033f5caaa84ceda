import { CardPicture, pictureOf, TypeEmblem } from '@renderer/kit';
import { WoundDrop, woundClass } from '@renderer/stats/wounds';
import type { LivePc } from '@shared/sessions/live';
import type { CSSProperties } from 'react';

/** A face in a ring that shows the hit points. */
export function HitPointRing({ pc: { hp, maxHp, portrait } }: { pc: LivePc }) {
  const share = maxHp ? Math.min(100, (hp / maxHp) * 100) : 0;
  return (
    <span
      className={`phone-ring ${woundClass(hp, maxHp)}`}
      style={{ '--v': `${share}%` } as CSSProperties}
    >
      {pictureOf(portrait) ? (
        <CardPicture card={portrait} width={128} />
      ) : (
        <TypeEmblem type="PC" size={40} />
      )}
    </span>
  );
}

/** Hit points as they are read at arm's length. */
export const PhoneHp = ({ pc: { hp, maxHp } }: { pc: Pick<LivePc, 'hp' | 'maxHp'> }) => (
  <span className={`phone-hp ${woundClass(hp, maxHp)}`}>
    <WoundDrop />
    <span className="sr">HP </span>
    {maxHp ? hp : '–'}
  </span>
);
