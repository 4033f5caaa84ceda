import { type ChangeEvent, useState } from 'react';

/**
 * A text that the program begins and the game master goes on with. What the program says in it follows
 * the game, but never under the hands: it waits until the field is left, or the text is stored.
 */
export function useBegunText(begun: string) {
  const [written, setWritten] = useState<{ text: string; begun: string } | null>(null);
  const [isTyping, setTyping] = useState(false);
  const newest = written ? written.text.replace(written.begun, () => begun) : begun;
  return {
    /** To be stored. */
    newest,
    /** For the textarea. */
    control: {
      value: isTyping && written ? written.text : newest,
      onChange: ({ target }: ChangeEvent<HTMLTextAreaElement>) => {
        setWritten({ text: target.value, begun: isTyping && written ? written.begun : begun });
        setTyping(true);
      },
      onBlur: () => setTyping(false),
    },
  };
}
