import { useContext, useState } from 'react';
import { Field } from '../fields/Field';
import type { TextFieldProps } from '../fields/PlainTextField';
import { useTextField } from '../fields/useTextField';
import { DateWordsContext, sentenceAround } from './dateWords';
import { MarkedTextArea, type Touched } from './MarkedTextArea';
import { TextMenu } from './TextMenu';
import { cardTip, type TextMark, useTextMarks } from './useTextMarks';
import { WordLinksContext } from './wordLinks';

interface LinkingTextFieldProps
  extends Omit<TextFieldProps, 'label' | 'multiline' | 'required' | 'mono'> {
  label: string;
}

/** A multi-line text in which the names of cards, and the dates of a card's texts, are links. */
export function LinkingTextField({
  id,
  label,
  mark,
  value,
  onCommit,
  rows = 3,
  placeholder,
  hint,
  className,
  maxLength,
  disabled,
  autoFocus,
}: LinkingTextFieldProps) {
  const { control, problem } = useTextField({
    id,
    value,
    onCommit,
    hint,
    multiline: true,
    maxLength,
  });
  const words = useContext(WordLinksContext);
  const dates = useContext(DateWordsContext);
  const marksOf = useTextMarks(label);
  const [menu, setMenu] = useState<Touched<TextMark> | null>(null);

  const open = (mark: TextMark) => {
    if (mark.kind === 'link') words?.show(mark.card.id);
    else dates?.open(mark.date, { sentence: sentenceAround(control.value, mark), field: label });
  };

  return (
    <Field id={id} label={label} mark={mark} hint={hint} problem={problem} className={className}>
      <MarkedTextArea
        control={{ ...control, placeholder, disabled, autoFocus }}
        rows={rows}
        marksOf={marksOf}
        tipOf={tipOf}
        onOpen={open}
        onMenu={setMenu}
      />
      <TextMenu touched={menu} field={label} onOpen={open} onClose={() => setMenu(null)} />
    </Field>
  );
}

function tipOf(mark: TextMark | undefined, marks: readonly TextMark[]): string {
  if (mark?.kind === 'link') return cardTip(mark.card);
  return marks.some(({ kind }) => kind === 'date')
    ? 'Blue dotted words are dates: click one to add it to the calendar'
    : '';
}
