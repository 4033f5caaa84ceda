import { Button, NumField } from '@renderer/kit';
import { acceptHp, storeHp } from '@renderer/stats/typedHp';
import { WoundDrop } from '@renderer/stats/wounds';
import { useBoard } from '@renderer/store/useBoard';
import type { PartyMember } from '@shared/desk/deskView';
import { partyTip } from './partyTips';

export function HitPoints({ member }: { member: PartyMember }) {
  const { id, name, currentHp, maxHp, tempHp } = member;
  if (maxHp === null) {
    const openSheet = () => void useBoard.getState().openSheet(id);
    return (
      <Button look="link" title="Set hit points on the sheet" data-field="hp" onClick={openSheet}>
        Set HP
      </Button>
    );
  }
  return (
    <span
      className="stat hp"
      data-field="hp"
      title={`${partyTip('hp')}\n\nType a number and press Enter: 12 is what is left, −4 takes away, +4 gives back.`}
    >
      <i>HP</i>
      <NumField
        className="input"
        label={`${name} hit points now`}
        inputMode="numeric"
        maxLength={13}
        value={currentHp === null ? '' : String(currentHp)}
        accept={(text) => acceptHp(text, maxHp)}
        onCommit={(text) => storeHp(id, text)}
      />
      <span>
        /{maxHp}
        {tempHp > 0 && <em> +{tempHp}</em>}
        <WoundDrop />
      </span>
    </span>
  );
}
