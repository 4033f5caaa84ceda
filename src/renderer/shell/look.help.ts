import type { HelpTopic } from '@renderer/store/helpTopic';
import { IS_WEB } from '@renderer/store/site';

export const help: HelpTopic = {
  group: 'Getting started',
  order: 35,
  title: 'Candlelight, day and night, and the look',
  notOnPhones: true,
  otherWords: 'dark mode theme skin lamp lighting colours gm game master dungeon master',
  lines: [
    'The lamp in the top bar, **Lighting: day and night**, has the screens follow the clock of your campaign: after dusk they lie in candlelight. Press it again, and it is day at every hour.',
    'The candle on the desk can also be lit and put out by a click.',
    `**Setup** › **Look** chooses between a dark frame with parchment and a wooden table. Both are kept ${IS_WEB ? 'in this browser' : 'on this computer'}, for all your campaigns.`,
  ],
};
