import { Icon, ShortField } from '@renderer/kit';
import { useSpoken } from '@renderer/kit/speak';
import { withMaximum } from '@shared/stats/sheetEdits';
import { Minus, Plus } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { typedNumber } from '../signed';
import { acceptHp, changeHp, storeHp } from '../typedHp';
import { WoundDrop, woundClass } from '../wounds';
import { WholeField } from './numbers';
import { useCreature } from './useCreature';

const MOST_HP = 100_000;

/** Hit points and armour: the largest numbers on the page. */
export function Vitals() {
  const { card, block, hp, set, setBlock } = useCreature();
  const share = hp.max ? Math.min(1, hp.current / hp.max) : 0;
  useSpoken(`${card.name}: ${hp.current} of ${hp.max ?? '?'} hit points`, card.id);
  const isNew = hp.max === null && typeof card.attributes.current_hp !== 'number';
  return (
    <section
      className={`vitals ${woundClass(hp.current, hp.max)}`}
      aria-label="Hit points"
      style={{ '--v': `${share * 100}%` } as CSSProperties}
    >
      <HpChangeBox />
      <div className="hp-now">
        <span>
          Hit points <WoundDrop />
        </span>
        <div>
          <ShortField
            className="hp-big"
            label="Current"
            title="Type what is left (8, or 8/17 with the maximum), or −4 and +4 for damage and healing"
            value={isNew && hp.current === 0 ? '' : String(hp.current)}
            accept={(text) => acceptHp(text, null)}
            onCommit={(text) => storeHp(card.id, text)}
          />
          <em>/</em>
          <ShortField
            className="hp-max"
            label="Max"
            maxLength={20}
            placeholder="–"
            value={String(hp.max ?? block.hp)}
            onCommit={(text) => setBlock('hit points', (block) => withMaximum(block, text))}
          />
          <p>
            Temp
            <WholeField
              className="hp-temp"
              label="Temp"
              value={hp.temp}
              min={0}
              max={MOST_HP}
              onCommit={(temp_hp) => set('temporary hit points', { temp_hp })}
            />
          </p>
        </div>
        <i className="hp-bar" />
      </div>
      <div className="armor">
        <span>Armor</span>
        <ShortField
          className="armor-class"
          label="Armor Class"
          maxLength={20}
          placeholder="–"
          value={block.ac}
          onCommit={(ac) => setBlock('Armor Class', { ac })}
        />
        <i>Class</i>
      </div>
    </section>
  );
}

/** An amount, and whether it hurts or heals. */
function HpChangeBox() {
  const { id } = useCreature().card;
  const [text, setText] = useState('');
  const amount = Math.max(0, typedNumber(text) ?? 0);

  const apply = async (heal: boolean) => {
    if (amount === 0) return;
    setText('');
    const stored = await changeHp(id, heal ? amount : -amount);
    if (stored === undefined) setText((now) => now || text);
  };
  return (
    <div className="hp-change">
      <button
        type="button"
        className="heal"
        disabled={amount === 0}
        onClick={() => void apply(true)}
      >
        <Icon icon={Plus} size={20} />
        Heal
      </button>
      <input
        className="input"
        inputMode="numeric"
        autoComplete="off"
        maxLength={6}
        aria-label="Heal or damage amount"
        placeholder="0"
        title="Enter: damage · Shift+Enter: heal"
        value={text}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Enter') return;
          event.preventDefault();
          void apply(event.shiftKey);
        }}
      />
      <button
        type="button"
        className="hurt"
        disabled={amount === 0}
        onClick={() => void apply(false)}
      >
        <Icon icon={Minus} size={20} />
        Damage
      </button>
    </div>
  );
}
