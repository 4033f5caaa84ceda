import { Button, ShortField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { textOf } from '@shared/cards/cards';
import { blockInitiative } from '@shared/stats/initiative';
import { omenOf } from '@shared/stats/omen';
import type { ReactNode } from 'react';
import { OmenChip } from '../OmenChip';
import { signed, typedNumber } from '../signed';
import { useCreature } from './useCreature';

/** Proficiency, speed and initiative; for a player character Heroic Inspiration and the omen, too. */
export function Figures() {
  const { isPc } = useCreature();
  return (
    <section className="figs" aria-label="Proficiency, speed, initiative">
      <ProficiencyBox />
      <SpeedBox />
      <InitiativeBox />
      {isPc && <InspirationToggle />}
      {isPc && <OmenBox />}
    </section>
  );
}

function Figure({ label, note, children }: { label: string; note: string; children: ReactNode }) {
  return (
    <div className="fig">
      <span>{label}</span>
      {children}
      <i>{note}</i>
    </div>
  );
}

function ProficiencyBox() {
  const { isPc, prof, set } = useCreature();
  const isOwn = prof.own !== null;
  return (
    <Figure label="Proficiency" note={isOwn ? 'bonus (yours)' : 'bonus'}>
      <ShortField
        label="Proficiency"
        placeholder="—"
        title={
          isOwn
            ? 'Custom value. Clear it to use the level or challenge rating.'
            : isPc
              ? 'From the level; type your own'
              : 'From the challenge rating; type your own'
        }
        value={prof.prof === null ? '' : signed(prof.prof)}
        accept={(text) => {
          const own = typedNumber(text);
          return own === null ? '' : signed(Math.min(20, Math.max(0, own)));
        }}
        onCommit={(text) => set('proficiency bonus', { prof_bonus: typedNumber(text) })}
      />
    </Figure>
  );
}

const SPEED = /\d+\s*((?:ft|m)\b\.?)/i;

function SpeedBox() {
  const { block, setBlock } = useCreature();
  const [walking = block.speed, unit = 'ft.'] = SPEED.exec(block.speed) ?? [];
  return (
    <Figure label="Walking" note="speed">
      <ShortField
        label="Walking"
        placeholder="—"
        title={block.speed || 'Such as: 30 ft.'}
        maxLength={60}
        value={walking}
        accept={(text) => {
          // "fly 60 ft." alone would be read as walking.
          if (!text && walking !== block.speed) return null;
          return /^\d+$/.test(text) ? `${text} ${unit}` : text;
        }}
        onCommit={(text) =>
          setBlock('speed', ({ speed }) => ({
            speed: SPEED.test(speed) ? speed.replace(SPEED, () => text) : text,
          }))
        }
      />
    </Figure>
  );
}

function InitiativeBox() {
  const { card, block, set } = useCreature();
  const own = textOf(card.attributes, 'initiative');
  const usual = blockInitiative(block).replace('-', '−');
  const source = block.initiative ? 'the stat block' : 'Dexterity';
  return (
    <Figure label="Initiative" note={own ? 'yours' : `from ${source}`}>
      <ShortField
        label="Initiative"
        maxLength={20}
        title={own ? `Custom value. Clear it to use ${source}.` : `From ${source}; type your own`}
        value={own || usual}
        accept={(text) => (text.replace('-', '−') === usual ? usual : text || usual)}
        onCommit={(text) => set('initiative', { initiative: text === usual ? null : text })}
      />
    </Figure>
  );
}

function InspirationToggle() {
  const { card, change } = useCreature();
  const isOn = card.attributes.inspiration === true;
  const toggle = () =>
    change(({ name, attributes }) => {
      const inspiration = attributes.inspiration !== true;
      const label = `${name} ${inspiration ? 'has' : 'spent'} Heroic Inspiration`;
      return { attributes: { inspiration }, label };
    });
  return (
    <button
      type="button"
      className="fig insp"
      aria-pressed={isOn}
      title={isOn ? 'Has Heroic Inspiration: click when spent' : 'Click to give Heroic Inspiration'}
      onClick={() => void toggle()}
    >
      <b>{isOn ? '★' : '☆'}</b>
      <span>Heroic inspiration</span>
    </button>
  );
}

/** The druid's omen; a way to show it again where the game master has hidden it. */
function OmenBox() {
  const { card, block } = useCreature();
  const omen = omenOf(card.attributes, block.wis);
  if (!omen && Object(card.attributes.omen).on !== false) return null;
  const show = () => act('party:omen', { entityId: card.id, action: 'on' });
  return (
    <div className="fig omen">
      <span>Cosmic Omen</span>
      {omen ? (
        <OmenChip cardId={card.id} name={card.name} omen={omen} big />
      ) : (
        <Button look="link" onClick={() => void show()}>
          Show
        </Button>
      )}
    </div>
  );
}
