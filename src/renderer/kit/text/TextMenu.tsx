import { shortened } from '@shared/basics/shortened';
import { useContext, useState } from 'react';
import { ContextMenu } from '../menus/ContextMenu';
import type { MenuItem } from '../menus/MenuItem';
import { CardLinkPicker } from '../pickers/CardLinkPicker';
import { clipboardItems } from './clipboardItems';
import { DateWordsContext, sentenceAround } from './dateWords';
import type { WordLink } from './findLinkedWords';
import type { Touched } from './MarkedTextArea';
import { SecretsFromContext, secretItems } from './secretsFrom';
import type { LinkMark, TextMark } from './useTextMarks';
import { WordLinksContext } from './wordLinks';

interface TextMenuProps {
  /** Where the menu was asked for; null while it is closed. */
  touched: Touched<TextMark> | null;
  /** The label of the field. */
  field: string;
  onOpen: (mark: TextMark) => void;
  onClose: () => void;
}

/** Words that are about to be linked to a card. */
interface Linking {
  words: string;
  area: HTMLTextAreaElement;
  instead?: WordLink;
}

/** The menu of a linked word, or of words that the game master selected. */
export function TextMenu({ touched, field, onOpen, onClose }: TextMenuProps) {
  const wordLinks = useContext(WordLinksContext);
  const dates = useContext(DateWordsContext);
  const secretsFrom = useContext(SecretsFromContext);
  const [linking, setLinking] = useState<Linking | null>(null);

  const link = (entityId: string) => {
    const { words, instead, area } = linking!;
    const kept = wordLinks!.links.filter((other) => other !== instead || other.auto);
    wordLinks!.setLinks([...kept, { text: words, entityId, exact: false, auto: false }]);
    // Who types on writes after the words, not over them.
    area.setSelectionRange(area.selectionEnd, area.selectionEnd);
    setLinking(null);
  };

  const itemsOf = ({ field: area, selected, mark }: Touched<TextMark>): MenuItem[] => {
    if (mark?.kind === 'link') return linkItems(mark, area.value.slice(mark.from, mark.to), area);
    if (mark) {
      const label = mark.date.added ? 'Open the event' : addToCalendar(mark.date.phrase);
      return [{ label, onClick: () => onOpen(mark) }];
    }
    const words = area.value.slice(selected!.from, selected!.to);
    const place = { sentence: sentenceAround(area.value, selected!), field };
    return [
      {
        label: `Link “${shortened(words.trim(), MOST_SHOWN)}” to a card…`,
        hidden: !wordLinks || words.trim().length > MOST_LINKED,
        onClick: () => setLinking({ words: words.trim(), area }),
      },
      {
        label: addToCalendar(words),
        hidden: !dates,
        onClick: () => dates!.add(words, place),
      },
      ...(secretsFrom ? secretItems(words, 'this', secretsFrom) : []),
      'separator',
      ...clipboardItems(area, selected!),
    ];
  };

  const linkItems = (mark: LinkMark, words: string, area: HTMLTextAreaElement): MenuItem[] => [
    { label: `Open ${mark.card.name}`, onClick: () => onOpen(mark) },
    {
      label: 'Link to another card…',
      onClick: () => setLinking({ words, area, instead: mark.link }),
    },
    'separator',
    {
      label: mark.link.auto
        ? `Stop linking “${mark.card.name}” by itself`
        : `Stop linking “${shortened(words, MOST_SHOWN)}” everywhere`,
      hint: mark.link.auto
        ? 'Every note and text box (unticks it on the card)'
        : 'Every note and text box',
      onClick: () => wordLinks!.setLinks(wordLinks!.links.filter((other) => other !== mark.link)),
    },
  ];

  return (
    <>
      {touched && (
        <ContextMenu x={touched.x} y={touched.y} items={itemsOf(touched)} onClose={onClose} />
      )}
      {linking && (
        <CardLinkPicker
          words={linking.words}
          cards={wordLinks!.cards}
          onPick={link}
          onClose={() => setLinking(null)}
        />
      )}
    </>
  );
}

const MOST_LINKED = 200;
const MOST_SHOWN = 30;

function addToCalendar(words: string): string {
  return `Add “${shortened(words, MOST_SHOWN)}” to the calendar…`;
}
