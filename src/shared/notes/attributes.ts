import { programValue } from '@shared/store/cardAttribute';
import { z } from 'zod';

/** What a card that was read from notes keeps of them. */
export const notesAttributes = {
  /** The places in the notes. */
  provenance: programValue(z.array(z.looseObject({}))),
  /** The import, with the service that read the notes. */
  imported: programValue(z.looseObject({})),
};
