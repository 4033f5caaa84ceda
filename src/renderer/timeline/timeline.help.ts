import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 40,
  title: 'Timeline and storylines',
  otherWords: 'plot arc plans consequences',
  lines: [
    'Acts happen at their times unless the party interferes: when the time of an act is up, the outcome marked **Default if ignored** comes about.',
    'Nothing changes until you approve it: click an act and choose **This happened**, or **Say how it ended…** in your own words. **Preview what-if** shows first what would follow.',
    'Every storyline has a painted banner. Click its name and choose another one under **Banner**, or **None**.',
  ],
};
