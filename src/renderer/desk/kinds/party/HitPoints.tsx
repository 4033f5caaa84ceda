import { NumField } from '@renderer/kit';
import { typedNumber } from '@renderer/stats/signed';
import { WoundDrop } from '@renderer/stats/wounds';
import { useBoard } from '@renderer/store/useBoard';
import type { PartyMember } from '@shared/desk/deskView';
import { partyTip } from './partyTips';

const MOST_HP = 100_000;

const isChange = (text: string): boolean => /^\s*[+−-]/.test(text);

/** "31" for what they have now; "-7" and "+7" for damage and healing. */
export function typedHp(text: string, maxHp: number | null): string | null {
  const number = typedNumber(text);
  if (number === null) return null;
  const held = Math.min(MOST_HP, Math.abs(number));
  if (!isChange(text)) return String(Math.min(maxHp ?? MOST_HP, held));
  return held === 0 ? null : `${number > 0 ? '+' : '-'}${held}`;
}

export function HitPoints({ member }: { member: PartyMember }) {
  const { id, name, currentHp, maxHp, tempHp } = member;
  return (
    <span
      className="stat hp"
      title={`${partyTip('hp')}\n\nType a number and press Enter: −7 is damage, +7 healing.`}
    >
      <i>HP</i>
      <NumField
        className="input"
        label={`${name} hit points now`}
        inputMode="numeric"
        maxLength={6}
        value={currentHp === null ? '' : String(currentHp)}
        accept={(text) => typedHp(text, maxHp)}
        onCommit={(text) => {
          const { act } = useBoard.getState();
          return isChange(text)
            ? act('party:changeHp', { entityId: id, by: Number(text) })
            : act('party:setHp', { entityId: id, hp: Number(text) });
        }}
      />
      <span>
        {maxHp !== null && `/${maxHp}`}
        {tempHp > 0 && <em> +{tempHp}</em>}
        <WoundDrop />
      </span>
    </span>
  );
}
