import { CardLinkPicker, openDialog, useOnce } from '@renderer/kit';
import { addCopy } from '@renderer/rulebooks/addCopy';
import { srdMonsters, useRulesList } from '@renderer/store/rulesLists';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { type ComponentProps, useMemo } from 'react';

export interface CardQuestion {
  title: string;
  /** What a new card is called at first. */
  words?: string;
  isOffered?: (card: CardBrief) => boolean;
  /** Notes that can be picked as well: "note:" and an id. "all": they are asked for while one types. */
  notes?: readonly { id: string; title: string }[] | 'all';
  /** Creatures of the rules can be picked as well: each becomes a card. */
  withRules?: boolean;
  /** A note comes with its title. */
  onPick: (id: string, title?: string) => void;
  /** Told what was searched for. */
  onCancel?: (searched: string) => void;
}

/** Lets the game master pick a card, or make one. */
export function askForCard({
  title,
  words = '',
  isOffered = () => true,
  notes,
  withRules = false,
  onPick,
  onCancel,
}: CardQuestion): void {
  const cards = (useWindow.getState().wordLinks?.cards ?? []).filter(isOffered);
  const Picker =
    notes === 'all' ? PickerWithNotes : withRules ? PickerWithCreatures : CardLinkPicker;
  openDialog((onClose) => (
    <Picker
      title={title}
      words={words}
      cards={cards}
      notes={notes === 'all' ? undefined : notes}
      onClose={(searched) => {
        onClose();
        onCancel?.(searched);
      }}
      onPick={(id: string, title?: string) => {
        onClose();
        onPick(id, title);
      }}
    />
  ));
}

type PickerProps = Omit<ComponentProps<typeof CardLinkPicker>, 'onPick'> & {
  onPick: (id: string, title?: string) => void;
};

/** It opens at once: what is typed next is for its search. */
function PickerWithNotes({ onPick, ...props }: PickerProps) {
  const docs = useAnswer('notes:screen')?.docs;
  const titleOf = (id: string) => docs?.find((doc) => `note:${doc.id}` === id)?.title;
  return <CardLinkPicker {...props} notes={docs} onPick={(id) => onPick(id, titleOf(id))} />;
}

const OF_RULES = 'srd:';

/** Below the cards stand the creatures that have none yet. */
function PickerWithCreatures({ cards, onPick, ...props }: PickerProps) {
  const { list } = useRulesList(srdMonsters);
  const others = useMemo(() => {
    const names = new Set(cards.map(({ name }) => name));
    const creatures = (list ?? []).filter(({ name, bare }) => !bare && !names.has(name));
    const items = creatures.map(({ key, name, cr }) => ({
      value: OF_RULES + key,
      label: name,
      hint: `CR ${cr}`,
    }));
    return { title: 'In the rules', isCounted: true, items };
  }, [cards, list]);
  const [pick] = useOnce(async (id: string) => {
    if (!id.startsWith(OF_RULES)) return onPick(id);
    const name = others.items.find(({ value }) => value === id)!.label;
    const card = await addCopy(id.slice(OF_RULES.length), name);
    if (card) onPick(card.id);
  });
  return <CardLinkPicker {...props} cards={cards} others={others} onPick={(id) => void pick(id)} />;
}

export const hasPicture = ({ picture }: CardBrief): boolean => picture !== '';
export const isCreature = ({ type }: CardBrief): boolean =>
  type === 'MONSTER' || type === 'NPC' || type === 'PC';
export const isPlace = ({ type }: CardBrief): boolean => type === 'LOCATION' || type === 'BUILDING';
