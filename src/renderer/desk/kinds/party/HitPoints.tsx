import { NumField } from '@renderer/kit';
import { typedNumber } from '@renderer/stats/signed';
import { WoundDrop } from '@renderer/stats/wounds';
import { useBoard } from '@renderer/store/useBoard';
import type { PartyMember } from '@shared/desk/deskView';
import { partyTip } from './partyTips';

const MOST_HP = 100_000;

export function HitPoints({ member }: { member: PartyMember }) {
  const { id, name, currentHp, maxHp, tempHp } = member;
  return (
    <span className="stat hp" title={`${partyTip('hp')}\n\nType a number and press Enter.`}>
      <i>HP</i>
      <NumField
        className="input"
        label={`${name} hit points now`}
        inputMode="numeric"
        maxLength={6}
        value={currentHp === null ? '' : String(currentHp)}
        accept={(text) => {
          const hp = typedNumber(text);
          return hp === null ? null : String(Math.min(maxHp ?? MOST_HP, Math.max(0, hp)));
        }}
        onCommit={(hp) => useBoard.getState().act('party:setHp', { entityId: id, hp: Number(hp) })}
      />
      <span>
        {maxHp !== null && `/${maxHp}`}
        {tempHp > 0 && <em> +{tempHp}</em>}
        <WoundDrop />
      </span>
    </span>
  );
}
