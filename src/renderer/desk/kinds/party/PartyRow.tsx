import { CardPicture, ContextMenu, useHoverCard } from '@renderer/kit';
import { OmenChip } from '@renderer/stats/OmenChip';
import { woundClass } from '@renderer/stats/wounds';
import { assetUrl } from '@renderer/store/assetUrl';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { PartyMember } from '@shared/desk/deskView';
import { type MouseEvent, useRef, useState } from 'react';
import { Conditions, conditionItems, TypedConditions } from './Conditions';
import { extrasOf, nearsLevel } from './extras';
import { HitPoints } from './HitPoints';
import { PcHoverCard } from './PcHoverCard';
import { PARTY_SHOW } from './partyFields';
import { fittingName } from './partyNames';
import { partyTip } from './partyTips';
import { type RowDrag, useRowDrag } from './useRowDrag';

interface PartyRowProps {
  member: PartyMember;
  show?: typeof PARTY_SHOW;
  /** What the row calls the character. */
  name?: string;
  openInNotes: () => void;
  /** Without it the row stays in its place. */
  drag?: RowDrag;
}

/** A player character with what is asked for all evening. */
export function PartyRow({
  member,
  show = PARTY_SHOW,
  name = member.name,
  openInNotes,
  drag,
}: PartyRowProps) {
  const { id, ac, currentHp, maxHp, passivePerception, omen } = member;
  const about = useRef<HTMLDivElement>(null);
  const card = useHoverCard();
  const [isTyping, setTyping] = useState(false);
  const [menuAt, setMenuAt] = useState<{ x: number; y: number } | null>(null);
  const dragging = useRowDrag(id, drag, card.close);

  const items = () => conditionItems(member, { type: () => setTyping(true), openInNotes });
  const openMenu = (event: MouseEvent) => {
    if (!show.conditions || (event.target as Element).matches('input')) return;
    event.preventDefault();
    setMenuAt({ x: event.clientX, y: event.clientY });
  };
  const { full, short } = fittingName(name);
  return (
    <li
      className={`pc pointable ${woundClass(currentHp, maxHp)}`}
      onContextMenu={openMenu}
      {...dragging}
    >
      {show.avatar && <MemberFace member={member} />}
      <div ref={about} className="pc-name">
        <div>
          {isTyping ? (
            <TypedConditions member={member} onLeave={() => setTyping(false)} />
          ) : (
            show.conditions && <Conditions member={member} items={items} />
          )}
          <button
            type="button"
            className="pc-n"
            aria-haspopup="dialog"
            aria-expanded={card.at !== null}
            onPointerEnter={(event) => {
              if (event.pointerType === 'mouse') card.show(event.currentTarget);
            }}
            onPointerLeave={card.hide}
            onClick={(event) => card.toggle(event.currentTarget)}
          >
            <span className={full === short ? undefined : 'pc-full'}>{full}</span>
            {full !== short && <span className="pc-short">{short}</span>}
          </button>
          {omen && <OmenChip cardId={id} name={member.name} omen={omen} />}
        </div>
        <Extras member={member} show={show} onAsk={card.toggle} />
      </div>
      {show.ac && ac && (
        <span className="stat" data-field="ac" title={partyTip('ac')}>
          <i>AC</i>
          <b>{ac}</b>
        </span>
      )}
      {show.hp && <HitPoints member={member} />}
      {show.pp && passivePerception !== null && (
        <span className="stat pp" data-field="pp" title={partyTip('pp')}>
          <i>PP</i>
          <b>{passivePerception}</b>
        </span>
      )}
      <button
        type="button"
        className="icon-btn"
        title="Open the character sheet"
        aria-label={`Open ${member.name}’s character sheet`}
        onClick={() => void useWindow.getState().openSheet(id)}
      >
        ⧉
      </button>
      {card.at && (
        <PcHoverCard
          key={card.at.title}
          member={member}
          hover={card}
          at={card.at}
          opener={about.current}
          openInNotes={openInNotes}
        />
      )}
      {menuAt && (
        <ContextMenu
          {...menuAt}
          label={`${member.name}’s conditions`}
          items={items()}
          onClose={() => setMenuAt(null)}
        />
      )}
    </li>
  );
}

interface ExtrasProps {
  member: PartyMember;
  show: typeof PARTY_SHOW;
  /** Shows more of the character beside what was pressed. */
  onAsk: (element: HTMLElement) => void;
}

/** The line under the name. */
function Extras({ member, show, onAsk }: ExtrasProps) {
  const extras = extrasOf(member, show);
  if (extras.length === 0) return null;
  return (
    <span
      className={show.xp && nearsLevel(member) ? 'pc-ex is-level' : 'pc-ex'}
      title={extras.map(({ text }) => text).join(' · ')}
    >
      {extras.map(({ field, text, tip }) =>
        tip ? (
          <button
            key={text}
            type="button"
            data-field={field}
            title={tip}
            onClick={(event) => onAsk(event.currentTarget)}
          >
            {text}
          </button>
        ) : (
          <span
            key={text}
            data-field={field}
            className={field === 'summary' ? 'pc-sum' : undefined}
          >
            {text}
          </span>
        ),
      )}
    </span>
  );
}

function MemberFace({ member: { id, name, picture, pictureFrame } }: { member: PartyMember }) {
  const token = useAnswer('token:list')?.find(({ entityId }) => entityId === id);
  if (token?.exists) {
    return (
      <img className="pc-face is-token" src={assetUrl(token.file, 96)} alt="" draggable={false} />
    );
  }
  if (!picture) return <span className="pc-face">{[...name][0]}</span>;
  const card = { attributes: { picture, picture_frame: pictureFrame } };
  return <CardPicture card={card} width={96} className="pc-face" />;
}
