import { ShortField } from '@renderer/kit';
import { acceptHp, storeHp } from '@renderer/stats/typedHp';
import { WoundDrop } from '@renderer/stats/wounds';
import type { PartyMember } from '@shared/desk/deskView';
import { partyTip } from './partyTips';

export function HitPoints({ member }: { member: PartyMember }) {
  const { id, name, currentHp, maxHp, tempHp } = member;
  return (
    <span
      className="stat hp"
      data-field="hp"
      title={`${partyTip('hp')}\n\nType a number and press Enter: 12 is what is left, −4 takes away, +4 gives back.`}
    >
      <i>HP</i>
      <ShortField
        className="input"
        label={`${name} hit points now`}
        inputMode="numeric"
        maxLength={13}
        placeholder="HP"
        value={currentHp === null ? '' : String(currentHp)}
        accept={(text) => acceptHp(text, maxHp)}
        onCommit={(text) => storeHp(id, text)}
      />
      <span>
        /{maxHp ?? '–'}
        {tempHp > 0 && <em> +{tempHp}</em>}
        <WoundDrop />
      </span>
    </span>
  );
}
