import { copy } from '@renderer/store/clipboard';
import { useBoard } from '@renderer/store/useBoard';
import { askConfirm } from './AskBox';

/** Texts that could not be stored and have no field any more, until the game master has answered. */
let homeless: readonly string[] = [];

/** The last way to keep such a text: the question shows it, with those that are waiting already. */
export async function askToCopy(text: string): Promise<void> {
  const asked = [...homeless, text];
  homeless = asked;
  const shown = asked.join('\n\n');
  const isWanted = await askConfirm('This could not be stored', shown, 'Copy it');
  if (homeless !== asked) return; // a newer question shows these as well
  homeless = [];
  if (!isWanted) return;
  await copy({ text: shown }).catch((failure: Error) => {
    useBoard.getState().say(failure.message, true);
    return askToCopy(shown);
  });
}
