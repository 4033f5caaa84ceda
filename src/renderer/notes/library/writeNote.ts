import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { writingId } from '../writing/writingId';
import { openBlankDoc } from './useOpenNotes';

/** Opens a note that `make` makes, to write on its page at once; answers its id. */
export function writeNote(make: () => Promise<string | undefined>): Promise<string | undefined> {
  const making = make();
  void typeIntoNew(async () => {
    const id = await making;
    if (!id) return undefined;
    // The dialog that asked for its name holds the focus until it has closed.
    await new Promise((done) => setTimeout(done));
    openBlankDoc(id);
    return writingId(id);
  });
  return making;
}
