import { useWindow } from '@renderer/store/useWindow';
import type { CalendarDef } from '@shared/calendar/definition';
import { presetCalendar } from '@shared/calendar/presets';
import { DEFAULT_LINK_RULES } from '@shared/notes/linkRules';
import type { RequestAnswer, RequestName } from '@shared/requests';
import type { CardBrief, WordLinksView } from '@shared/sessions/wordLinks';
import type { EntityType } from '@shared/store/cardTypes';
import { saveSampleSecret } from './SecretSamples';
import { sampleSheet } from './SheetSamples';

type Answers = { [Name in RequestName]?: (input: never) => Partial<RequestAnswer<Name>> };

const card = (name: string, type: EntityType, summary = ''): CardBrief => ({
  id: name,
  type,
  name,
  status: 'active',
  summary,
  picture: '',
  location: '',
  notes: '',
  flaws: '',
  created: '',
});

const PEOPLE = ['Mara', 'Tomas', 'Ysolde', 'Kesh', 'Ilvane', 'Brannoch', 'Tamsin', 'Aldric'];

/** As many names as a long campaign has, for the texts to link. */
let wordLinks: WordLinksView = {
  cards: [
    card('Dunstan Pell', 'NPC', 'Harbour clerk.'),
    card('Oriel', 'NPC', 'Keeper of the light.'),
    card('Gullhallow Light', 'LOCATION'),
    ...Array.from({ length: 2000 }, (_, at) => card(`${PEOPLE[at % 8]} of House ${at}`, 'NPC')),
  ],
  own: [],
  off: [],
  rules: DEFAULT_LINK_RULES,
};

function changeLinks(change: Partial<WordLinksView>): void {
  wordLinks = { ...wordLinks, ...change };
  useWindow.setState({ wordLinks });
}

/** What the widgets on this page ask the core, answered without one. */
const answers: Answers = {
  'places:list': () => [
    { id: 'vessary', name: 'Vessary', type: 'LOCATION', fromMap: true },
    { id: 'light', name: 'Gullhallow Light', type: 'LOCATION', fromMap: false },
    { id: 'oar', name: 'The Crooked Oar', type: 'BUILDING', fromMap: false },
  ],
  'links:set': ({ own, off }: Pick<WordLinksView, 'own' | 'off'>) => changeLinks({ own, off }),
  'entity:update': ({ id, patch }: { id: string; patch: { attributes: { link_name: boolean } } }) =>
    changeLinks({
      cards: wordLinks.cards.map((card) =>
        card.id === id ? { ...card, linkName: patch.attributes.link_name } : card,
      ),
    }),
  'entity:create': ({ name }: { name: string }) => ({ id: `new ${name}`, name }),
  'calendar:set': ({ calendar: def }: { calendar: CalendarDef }) =>
    useWindow.setState({ calendar: { ...useWindow.getState().calendar!, def } }),
  'sheet:view': sampleSheet,
  'secret:save': saveSampleSecret,
  'secret:freeLinks': () => [
    { id: 'free', sourceId: 'Oriel', type: 'LOCATED_AT', targetId: 'Gullhallow Light' },
  ],
};

export function startSampleCore(): void {
  const bridge = {
    async invoke(channel: RequestName, input: never) {
      const answer = answers[channel];
      return answer
        ? { ok: true, value: answer(input) }
        : { ok: false, error: 'There is no campaign behind this page.' };
    },
    setZoom(factor: number) {
      document.documentElement.style.zoom = String(factor);
    },
  };
  Object.assign(window, { corvane: bridge });
  useWindow.setState({
    info: {
      globalBoardId: 'board',
      boards: { stringTypes: [], typeColours: {} },
    } as unknown as RequestAnswer<'campaign:info'>,
    wordLinks,
    calendar: {
      def: presetCalendar('harptos')!,
      isPlayed: false,
      events: [],
      weather: {},
      dateWordsOff: {},
      acts: [],
      cards: [],
      secrets: [],
      storylines: [],
    },
  });
}
