import { campaignStore } from '@renderer/store/stores';
import type { BattleMapWords } from '@shared/battleMaps/words';

type Choices = Omit<BattleMapWords, 'cols' | 'rows' | 'buildings'>;

/** What was typed and chosen for a map. What comes by itself is left out until it is changed. */
export interface MapForm extends Partial<Choices> {
  name?: string;
  /** The plan goes along, and every wall stays where it is. */
  usesPlan: boolean;
  writesLabels: boolean;
  showsStarts: boolean;
  gridShown: boolean;
}

const EMPTY: MapForm = {
  usesPlan: true,
  writesLabels: false,
  showsStarts: false,
  gridShown: true,
};

const useForms = campaignStore<Record<string, MapForm>>(() => ({}));

/** They outlive the dialog: Esc takes no word away. */
export function useMapForm(key: string) {
  const form = useForms((forms) => forms[key]) ?? EMPTY;
  return {
    form,
    /** `undefined`: as it comes by itself. */
    setForm: (patch: { [Field in keyof MapForm]?: MapForm[Field] | undefined }) =>
      useForms.setState((forms) => {
        const changed = Object.entries({ ...(forms[key] ?? EMPTY), ...patch });
        const chosen = changed.filter(([, value]) => value !== undefined);
        return { [key]: Object.fromEntries(chosen) as unknown as MapForm };
      }),
    clearForm: () => useForms.setState({ [key]: EMPTY }),
  };
}
