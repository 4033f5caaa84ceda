import { copy } from '@renderer/store/clipboard';
import { windowStore } from '@renderer/store/stores';
import { say } from '@renderer/store/useWindow';
import { Button } from '../buttons/Button';
import { Dialog, DialogFoot } from '../layers/Dialog';

/** Texts that could not be stored and have no field any more, until the game master has answered. */
const useHomeless = windowStore<readonly string[]>(() => []);

/** The last way to keep such a text, whatever screen or campaign is open by then. */
export const askToCopy = (text: string): void =>
  useHomeless.setState((texts) => [...texts, text], true);

/** Shows them all in one question; mounted once in every window. */
export function HomelessTexts() {
  const texts = useHomeless();
  if (texts.length === 0) return null;
  const all = texts.join('\n\n');
  /** Further ones may have come while these were copied. */
  const close = () => useHomeless.setState((now) => now.slice(texts.length), true);
  const copyAll = () =>
    copy({ text: all }).then(close, (failure: Error) => say(failure.message, true));
  return (
    <Dialog open title="This could not be stored" kind="ask-box" onClose={close}>
      <p>{all}</p>
      <DialogFoot>
        <Button onClick={close}>Cancel</Button>
        <Button look="main" autoFocus onClick={() => void copyAll()}>
          Copy it
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
