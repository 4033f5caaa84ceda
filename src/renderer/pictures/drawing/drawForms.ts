import { campaignStore } from '@renderer/store/stores';
import type { PromptFields } from '@shared/pictures/promptFields';
import type { CompositionId, FROM_EXAMPLES } from './compositions';
import type { Stroke } from './strokes';

/** What the game master has typed and chosen for a drawing, as far as it isn't stored with the card. */
export interface DrawForm {
  include: string;
  /** Those that were changed by hand. */
  fields: Partial<PromptFields>;
  /** The whole words, once they were changed by hand. */
  prompt: string | null;
  /** Ids of style examples; null: the usual one. */
  ticked: readonly string[] | null;
  /** Sends the pictures of the ticked examples along, not their words alone. */
  sendsExamples: boolean;
  smaller: boolean;
  /** Null: as usual for the card's type. */
  composition: CompositionId | typeof FROM_EXAMPLES | null;
  usesOutline: boolean;

  /** What is to be changed about the picture, and where. */
  change: string;
  marks: Stroke[];
  /** What the marks of a colour mean. */
  meanings: Record<string, string>;
}

const EMPTY: DrawForm = {
  include: '',
  fields: {},
  prompt: null,
  ticked: null,
  sendsExamples: false,
  smaller: false,
  composition: null,
  usesOutline: true,
  change: '',
  marks: [],
  meanings: {},
};

const useForms = campaignStore<Record<string, DrawForm>>(() => ({}));

/** They outlive the dialog: Esc takes no word away. `clear` forgets them once the picture is decided on. */
export function useDrawForm(key: string) {
  const form = useForms((forms) => forms[key]) ?? EMPTY;
  return {
    form,
    set: (patch: Partial<DrawForm>) =>
      useForms.setState((forms) => ({ [key]: { ...(forms[key] ?? EMPTY), ...patch } })),
    clear: () => useForms.setState({ [key]: EMPTY }),
  };
}
