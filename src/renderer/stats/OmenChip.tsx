import { ContextMenu, type MenuItem } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { OmenState } from '@shared/stats/omen';
import type { OmenAction } from '@shared/stats/requests';
import { type MouseEvent, useState } from 'react';

interface OmenChipProps {
  cardId: string;
  /** The character's. */
  name: string;
  omen: OmenState;
  big?: boolean;
}

const KINDS = {
  weal: { word: 'Weal', sign: '☀', does: 'add 1d6 to' },
  woe: { word: 'Woe', sign: '☾', does: 'subtract 1d6 from' },
};

/** A druid's Cosmic Omen: a click rolls it, then uses it up; a right-click has the rest. */
export function OmenChip({ cardId, name, omen, big = false }: OmenChipProps) {
  const [menuAt, setMenuAt] = useState<{ x: number; y: number } | null>(null);
  const { used, max } = omen;
  const kind = omen.kind && KINDS[omen.kind];
  const left = max - used;
  const send = (action: OmenAction) => void act('party:omen', { entityId: cardId, action });

  const openMenu = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    setMenuAt({ x: event.clientX, y: event.clientY });
  };
  const onClick = (event: MouseEvent) => {
    event.stopPropagation(); // the row under it is not meant
    if (event.detail > 1) return; // a double click rolls, and uses none up
    if (!kind) send('roll');
    else if (left > 0) send('use');
    else openMenu(event);
  };
  const menu: MenuItem[] = [
    { label: 'Weal', checked: omen.kind === 'weal', onClick: () => send('weal') },
    { label: 'Woe', checked: omen.kind === 'woe', onClick: () => send('woe') },
    { label: 'Roll again', onClick: () => send('roll') },
    'separator',
    { label: 'Use one', disabled: !kind || left === 0, onClick: () => send('use') },
    { label: 'Give one back', disabled: used === 0, onClick: () => send('unuse') },
    { label: 'Clear until a long rest', disabled: !kind, onClick: () => send('clear') },
    'separator',
    {
      label: 'Hide Cosmic Omen',
      hint: 'Show it again on the character sheet',
      onClick: () => send('off'),
    },
  ];

  const looks = ['omen-chip', omen.kind ? `is-${omen.kind}` : 'is-unrolled', big && 'is-big'];
  if (kind && left === 0) looks.push('is-spent');
  return (
    <>
      <button
        type="button"
        className={looks.filter(Boolean).join(' ')}
        title={
          kind
            ? `${kind.word}: as a Reaction, ${kind.does} a roll of a creature ${name} can see within 30 ft. ${left} of ${max} left until a long rest. Click to use one; right-click for more.`
            : 'Cosmic Omen: roll after a long rest (even Weal, odd Woe). Right-click for more.'
        }
        aria-label={
          kind ? `${name}: ${kind.word}, ${left} of ${max} left` : `${name}: roll the omen`
        }
        onClick={onClick}
        onContextMenu={openMenu}
      >
        {kind ? `${kind.sign} ${kind.word} ${left}/${max}` : 'Roll omen'}
      </button>
      {menuAt && (
        <ContextMenu {...menuAt} label="Cosmic Omen" items={menu} onClose={() => setMenuAt(null)} />
      )}
    </>
  );
}
