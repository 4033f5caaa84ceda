import { askName } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';

interface NumberAsk {
  title: string;
  label: string;
  number: number;
  /** Answers `undefined` when it couldn't be stored. */
  onDone: (number: number) => Promise<unknown>;
}

/** Asks which session a prep sheet or a log is of. */
export const askSessionNumber = ({ title, label, number, onDone }: NumberAsk): void =>
  askName({
    title,
    label,
    value: String(number),
    maxLength: 6,
    onDone: async (typed) => {
      const next = Number(typed);
      if (Number.isInteger(next) && next >= 1 && next <= 100_000) return onDone(next);
      say('Type a whole number from 1 to 100000', true);
      return undefined;
    },
  });
