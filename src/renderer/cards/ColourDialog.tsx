import {
  CheckBox,
  ColourInput,
  cardColour,
  Dialog,
  Field,
  openDialog,
  SettingsForm,
  useTypeColour,
} from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { TYPE_COLOURS, TYPE_LABELS } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { type ReactNode, useId, useState } from 'react';

/** Lets the game master choose the colour of one card or of several. */
export const chooseCardColour = (cards: readonly EntityView[]): void =>
  openDialog((onClose) => <CardColourDialog cards={cards} onClose={onClose} />);

/** Lets the game master choose the colour of every card of a type. */
export const chooseTypeColour = (type: EntityType): void =>
  openDialog((onClose) => <TypeColourDialog type={type} onClose={onClose} />);

const hasOwnColour = ({ attributes }: EntityView): boolean => typeof attributes.colour === 'string';

interface CardColourDialogProps {
  cards: readonly EntityView[];
  onClose: () => void;
}

function CardColourDialog({ cards, onClose }: CardColourDialogProps) {
  const colourOf = useTypeColour();
  const [first, ...others] = cards as [EntityView, ...EntityView[]];
  const isOne = others.length === 0;
  const store = (colour: string | null) => {
    if (isOne) return act('entity:update', { id: first.id, patch: { attributes: { colour } } });
    return act('board:many', {
      label: `Coloured ${cards.length} cards`,
      ops: cards.map(({ id }) => ({ op: 'colour', id, colour })),
    });
  };
  return (
    <ColourDialog
      title={isOne ? `Colour of ${first.name}` : `Colour of ${cards.length} cards`}
      colour={cardColour(first, colourOf)}
      resetLabel={
        isOne ? `Use the ${TYPE_LABELS[first.type]} colour` : 'Use each card’s type colour'
      }
      canReset={cards.some(hasOwnColour)}
      onStore={store}
      onClose={onClose}
    />
  );
}

function TypeColourDialog({ type, onClose }: { type: EntityType; onClose: () => void }) {
  const colour = useTypeColour()(type);
  const cards = useWindow((s) => s.view!.entities);
  const [clears, setClears] = useState(true);
  const label = TYPE_LABELS[type];
  const own = cards.filter((card) => card.type === type && hasOwnColour(card));
  const clearOwn = clears && own.length > 0;
  const owners = own.length === 1 ? `${label} card given its` : `${label} cards given their`;
  return (
    <ColourDialog
      title={`Colour of every ${label} card`}
      colour={colour}
      resetLabel="Standard colour"
      canReset={clearOwn || colour !== TYPE_COLOURS[type]}
      onStore={(colour) => act('entityType:setColour', { type, colour, clearOwn })}
      onClose={onClose}
    >
      {own.length > 0 && (
        <CheckBox checked={clears} onChange={setClears}>
          Also the {own.length} {owners} own colour
        </CheckBox>
      )}
    </ColourDialog>
  );
}

interface ColourDialogProps {
  title: string;
  /** What it starts with. */
  colour: string;
  resetLabel: string;
  canReset: boolean;
  /** Null takes the chosen colour away. */
  onStore: (colour: string | null) => Promise<unknown>;
  onClose: () => void;
  children?: ReactNode;
}

function ColourDialog({ title, resetLabel, canReset, onStore, ...props }: ColourDialogProps) {
  const id = useId();
  const [colour, setColour] = useState(props.colour);
  return (
    <Dialog open title={title} onClose={props.onClose}>
      <SettingsForm
        canSave
        onSave={() => onStore(colour)}
        reset={{ label: resetLabel, disabled: !canReset, run: () => onStore(null) }}
        onClose={props.onClose}
      >
        <Field id={id} label="Colour">
          <ColourInput id={id} value={colour} onCommit={setColour} autoFocus />
        </Field>
        {props.children}
      </SettingsForm>
    </Dialog>
  );
}
