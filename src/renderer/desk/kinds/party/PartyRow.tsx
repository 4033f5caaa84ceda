import { CardPicture, NumField } from '@renderer/kit';
import { WoundDrop, woundClass } from '@renderer/stats/wounds';
import { useBoard } from '@renderer/store/useBoard';
import type { PartyMember } from '@shared/desk/deskView';
import { levelInfo } from '@shared/stats/levels';
import { useState } from 'react';
import { Conditions } from './Conditions';
import type { PartyField } from './partyFields';

interface PartyRowProps {
  member: PartyMember;
  shown: readonly PartyField[];
  drag: {
    isDragged: boolean;
    /** Another row is being dragged, and can be dropped here. */
    isTarget: boolean;
    onStart: () => void;
    onEnd: () => void;
    onDrop: () => void;
  };
}

/** A player character with what is asked for all evening. */
export function PartyRow({ member, shown, drag }: PartyRowProps) {
  const has = (field: PartyField) => shown.includes(field);
  const [isOver, setOver] = useState(false);
  const { id, name, ac, currentHp, maxHp, passivePerception } = member;
  return (
    <li
      className={`pc pointable ${woundClass(currentHp, maxHp)}`}
      data-drag={drag.isDragged ? 'dragged' : drag.isTarget && isOver ? 'over' : undefined}
      draggable
      onDragStart={(event) => {
        // In a field one marks text.
        if (
          document.activeElement?.matches('input') &&
          event.currentTarget.contains(document.activeElement)
        ) {
          event.preventDefault();
          return;
        }
        event.dataTransfer.effectAllowed = 'move';
        event.dataTransfer.setData('text/x-cv-pc', id);
        drag.onStart();
      }}
      onDragEnd={drag.onEnd}
      onDragOver={(event) => {
        if (!drag.isTarget) return;
        event.preventDefault();
        setOver(true);
      }}
      onDragLeave={() => setOver(false)}
      onDrop={(event) => {
        if (!drag.isTarget) return;
        event.preventDefault();
        setOver(false);
        drag.onDrop();
      }}
    >
      {has('avatar') && <Face member={member} />}
      <div className="pc-name">
        <div>
          {has('conditions') && <Conditions member={member} />}
          <button
            type="button"
            className="pc-n"
            title="Open the character sheet"
            onClick={() => void useBoard.getState().openSheet(id)}
          >
            {name}
          </button>
        </div>
        <About member={member} has={has} />
      </div>
      {has('ac') && ac && (
        <span className="stat" title="Armour class">
          <i>AC</i>
          <b>{ac}</b>
        </span>
      )}
      {has('hp') && <HitPoints member={member} />}
      {has('pp') && passivePerception !== null && (
        <span className="stat" title="Passive Perception">
          <i>PP</i>
          <b>{passivePerception}</b>
        </span>
      )}
    </li>
  );
}

/** What matters tonight, then who it is. */
function About({ member, has }: { member: PartyMember; has: (field: PartyField) => boolean }) {
  const { summary, inspiration, exhaustion, xp, level, slots, hitDice } = member;
  const { levelUp, xpLevel } = levelInfo(xp, level);
  const tellsLevel = has('summary') || has('xp') || has('level');
  return (
    <span className="pc-ex" title={summary}>
      {has('inspiration') && inspiration && <b title="Heroic Inspiration: reroll one die">★</b>}
      {has('exhaustion') && exhaustion > 0 && <b>Exhaustion {exhaustion}</b>}
      {tellsLevel && level > 0 && levelUp && <b className="is-level">Level {xpLevel} reached</b>}
      {has('level') && level > 0 && <span>Level {level}</span>}
      {has('xp') && <span>XP {xp.toLocaleString('en')}</span>}
      {has('slots') && slots && <span>Slots {slots}</span>}
      {has('hitDice') && hitDice && <span>Hit dice {hitDice}</span>}
      {has('summary') && summary && <span className="pc-sum">{summary}</span>}
    </span>
  );
}

function Face({ member: { name, picture, pictureFrame } }: { member: PartyMember }) {
  if (!picture) return <span className="pc-face">{[...name][0]}</span>;
  const card = { attributes: { picture, picture_frame: pictureFrame } };
  return <CardPicture card={card} width={96} className="pc-face" />;
}

const MOST_HP = 100_000;

function HitPoints({ member }: { member: PartyMember }) {
  const { id, name, currentHp, maxHp, tempHp } = member;
  return (
    <span className="stat hp" title="Hit points: type a number and press Enter">
      <i>HP</i>
      <NumField
        className="input"
        label={`${name} hit points now`}
        inputMode="numeric"
        maxLength={6}
        value={currentHp === null ? '' : String(currentHp)}
        accept={(text) => {
          const hp = Number.parseInt(text, 10);
          return Number.isNaN(hp) ? null : String(Math.min(MOST_HP, Math.max(0, hp)));
        }}
        onCommit={(hp) => useBoard.getState().act('party:setHp', { entityId: id, hp: Number(hp) })}
      />
      <span>
        {maxHp !== null && `/${maxHp}`}
        {tempHp > 0 && <em title="Temporary hit points"> +{tempHp}</em>}
        <WoundDrop />
      </span>
    </span>
  );
}
