import { SelectedCard } from '@renderer/cards/sheet/SheetModule';
import { Button, Popover } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { type ReactNode, useRef, useState } from 'react';
import { useShallow } from 'zustand/shallow';
import type { DeskWindowProps } from '../deskKind';
import { WindowTabs } from '../WindowTabs';
import { CardPicker, type CardPickerProps } from './CardPicker';
import {
  type OpenCards,
  shownCard,
  tabsOf,
  withCard,
  withoutCard,
  withoutParty,
} from './openCards';
import { PartyLocationTab } from './PartyLocationTab';

/** The tab of the party's place among those of cards. */
const PARTY = 'party';

/** Where the party is, and the cards that are needed tonight, each in a tab. */
export function InspectorWindow({ fields: open, update }: DeskWindowProps<OpenCards>) {
  const shown = shownCard(open);
  const tabs = tabsOf(open);
  const show = (id: string) =>
    phoneLayout ? usePhoneSheet.getState().open(id, 'desk', 'half') : update(withCard(open, id));
  const names = useWindow(
    useShallow(({ wordLinks }) => tabs.map((id) => findById(wordLinks?.cards ?? [], id)?.name)),
  );
  const picker = {
    openIds: tabs,
    hasParty: !open.noParty,
    onPick: show,
    onPickParty: () => update({ noParty: false, cardId: '' }),
  };
  if (open.noParty && !shown) {
    return (
      <div className="nothing-open">
        <b>Nothing open</b>
        <span>Open a card, region, handout and more here for quick access.</span>
        <OpenButton {...picker}>+ Open</OpenButton>
      </div>
    );
  }
  const partyTab = {
    key: PARTY,
    name: 'Party location',
    title: 'Shows the party’s location and who is nearby',
    closeLabel: 'Close the Party location tab',
    closeTitle: 'Close this tab',
    onShow: () => update({ cardId: '' }),
    onClose: () => update(withoutParty(open)),
  };
  return (
    <div className="card-window">
      <WindowTabs
        label="Inspector tabs"
        shownKey={shown ?? PARTY}
        tabs={[
          ...(open.noParty ? [] : [partyTab]),
          ...tabs.map((id, at) => {
            const name = names[at] ?? 'Card';
            return {
              key: id,
              name,
              title: name,
              closeLabel: `Close the ${name} tab`,
              closeTitle: 'Close this tab (the card stays)',
              onShow: () => update({ cardId: id }),
              onClose: () => update(withoutCard(open, id)),
            };
          }),
        ]}
      >
        {!phoneLayout && (
          <OpenButton look="tab" {...picker}>
            +
          </OpenButton>
        )}
      </WindowTabs>
      {shown ? <SelectedCard key={shown} id={shown} /> : <PartyLocationTab show={show} />}
    </div>
  );
}

interface OpenButtonProps extends CardPickerProps {
  look?: 'tab';
  children: ReactNode;
}

function OpenButton({ look, children, onPick, onPickParty, ...open }: OpenButtonProps) {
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
            {...open}
            onPick={(id) => {
              setOpen(false);
              onPick(id);
            }}
            onPickParty={() => {
              setOpen(false);
              onPickParty?.();
            }}
          />
        </Popover>
      )}
    </>
  );
}
