import { SelectedCard } from '@renderer/cards/sheet/SheetModule';
import { Button, Popover } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { type ReactNode, useRef, useState } from 'react';
import type { DeskWindowProps } from '../deskKind';
import { CardPicker } from './CardPicker';
import { type OpenCards, shownCard, tabsOf, withCard, withoutCard } from './openCards';

/** The cards that are needed tonight, each in a tab. */
export function InspectorWindow({ fields: open, update }: DeskWindowProps<OpenCards>) {
  const shown = shownCard(open);
  const tabs = tabsOf(open);
  const add = (id: string) => update(withCard(open, id));
  if (!shown) {
    return (
      <div className="nothing-open">
        <b>Nothing open</b>
        <span>Open a card, region, handout and more here for quick access.</span>
        <OpenButton openIds={tabs} onPick={add}>
          + Open
        </OpenButton>
      </div>
    );
  }
  return (
    <div className="card-window">
      <div className="tabs dw-tabs">
        <div role="tablist" aria-label="Inspector tabs">
          {tabs.map((id) => (
            <CardTab
              key={id}
              id={id}
              isShown={id === shown}
              onShow={() => update({ cardId: id })}
              onClose={() => update(withoutCard(open, id))}
            />
          ))}
        </div>
        <OpenButton look="tab" openIds={tabs} onPick={add}>
          +
        </OpenButton>
      </div>
      <SelectedCard key={shown} id={shown} />
    </div>
  );
}

interface CardTabProps {
  id: string;
  isShown: boolean;
  onShow: () => void;
  onClose: () => void;
}

function CardTab({ id, isShown, onShow, onClose }: CardTabProps) {
  const name = useBoard((s) => s.wordLinks?.cards.find((card) => card.id === id)?.name) ?? 'Card';
  return (
    <span className="card-tab">
      <button
        type="button"
        role="tab"
        className="tab"
        title={name}
        aria-selected={isShown}
        onClick={onShow}
      >
        {name}
      </button>
      <button
        type="button"
        className="close-tab"
        aria-label={`Close the ${name} tab`}
        title="Close this tab (the card stays)"
        onClick={onClose}
      >
        ✕
      </button>
    </span>
  );
}

interface OpenButtonProps {
  look?: 'tab';
  openIds: readonly string[];
  onPick: (cardId: string) => void;
  children: ReactNode;
}

function OpenButton({ look, openIds, onPick, children }: OpenButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button
        ref={button}
        look={look ? 'bar' : 'plain'}
        aria-label={look && 'Open a card or region here'}
        title={look && 'Open a card or region here'}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {children}
      </Button>
      {isOpen && (
        <Popover opener={button.current!} onClose={() => setOpen(false)} label="Open here">
          <CardPicker
            openIds={openIds}
            onPick={(id) => {
              setOpen(false);
              onPick(id);
            }}
          />
        </Popover>
      )}
    </>
  );
}
