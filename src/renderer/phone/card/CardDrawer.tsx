import { SelectedCard } from '@renderer/cards/sheet/SheetModule';
import { IconButton, Tabs } from '@renderer/kit';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useWayBack } from '@renderer/store/wayBack';
import type { SheetView } from '@shared/cards/sheet';
import { readStatBlock } from '@shared/store/statBlock';
import { ArrowLeft, X } from 'lucide-react';
import { type ComponentType, useRef, useState } from 'react';
import { CardHead } from './CardHead';
import { CardHere, CardLinks } from './CardLinks';
import { CardStatBlock } from './CardStatBlock';
import { CardTexts } from './CardTexts';
import { useSheetDrag } from './useSheetDrag';

/** The sheet of a card over the screens of a phone. What is above it can still be read and touched. */
export function CardDrawer() {
  const id = usePhoneSheet((s) => s.id);
  return id && <Drawer id={id} />;
}

function Drawer({ id }: { id: string }) {
  const height = usePhoneSheet((s) => s.height);
  const hasTrail = usePhoneSheet((s) => s.trail.length > 0);
  const { answer: sheet, failure } = useAnswerOrFailure('sheet:view', { entityId: id });
  const panel = useRef<HTMLElement>(null);
  const drag = useSheetDrag(panel);
  const [chosen, setChosen] = useState<{ id: string; tab: Tab }>({ id, tab: 'texts' });
  const tabs = sheet ? tabsOf(sheet) : [];
  const tab = tabs.find(({ value }) => chosen.id === id && value === chosen.tab)?.value ?? 'texts';
  const Body = BODIES[tab];
  const { back, close, setHeight } = usePhoneSheet.getState();
  const goBack = hasTrail ? back : close;
  useWayBack('card', goBack);
  return (
    <div className="phone-over">
      <aside
        ref={panel}
        className="phone-sheet phone-card on-paper"
        aria-label={sheet?.entity.name ?? 'Card'}
        data-height={height}
      >
        {tab !== 'edit' && sheet && (
          <div className="phone-grip" {...drag}>
            <CardHead sheet={sheet} />
          </div>
        )}
        {!sheet && (
          <p className="phone-grip" {...drag}>
            {failure ? 'This card was moved to History or no longer exists.' : 'Loading…'}
          </p>
        )}
        <div key={`${id} ${tab}`} className="phone-say">
          {sheet && (tab === 'edit' ? <SelectedCard id={id} /> : <Body sheet={sheet} />)}
        </div>
        <footer className="phone-foot">
          <IconButton
            icon={hasTrail ? ArrowLeft : X}
            label={hasTrail ? 'Back to the card before' : 'Close'}
            onClick={goBack}
          />
          <Tabs
            label="Parts of the card"
            value={tab}
            choices={tabs}
            onChange={(tab) => {
              setChosen({ id, tab });
              // Beside a keyboard, half a sheet has no room for a field.
              if (tab === 'edit') setHeight('full');
            }}
          />
        </footer>
      </aside>
    </div>
  );
}

type Tab = 'texts' | 'numbers' | 'here' | 'links' | 'edit';

const BODIES: Record<Tab, ComponentType<{ sheet: SheetView }>> = {
  texts: CardTexts,
  numbers: CardStatBlock,
  here: CardHere,
  links: CardLinks,
  edit: () => null,
};

const WORDS: Partial<Record<SheetView['entity']['type'], string>> = {
  NPC: 'Person',
  PC: 'Person',
  LOCATION: 'Place',
  BUILDING: 'Place',
  MONSTER: 'Creature',
};

function tabsOf({ entity, connections, guide }: SheetView): { value: Tab; label: string }[] {
  const hasNumbers = readStatBlock(entity.attributes.statblock) !== null;
  return [
    { value: 'texts', label: WORDS[entity.type] ?? 'Card' },
    ...(hasNumbers ? [{ value: 'numbers' as const, label: 'Stat block' }] : []),
    ...(guide && guide.places.length + guide.people.length > 0
      ? [{ value: 'here' as const, label: `Here ${guide.places.length + guide.people.length}` }]
      : []),
    ...(connections.length > 0
      ? [{ value: 'links' as const, label: `Links ${connections.length}` }]
      : []),
    { value: 'edit', label: 'Edit' },
  ];
}
