import type { HelpTopic } from '@renderer/store/helpTopic';
import { phoneLayout } from '@renderer/store/phoneLayout';

export const help: HelpTopic = {
  group: 'Getting started',
  order: 40,
  title: 'Text size',
  otherWords: 'font zoom letters',
  lines: phoneLayout
    ? [
        'Your browser’s settings make all text bigger or smaller; two fingers enlarge a part of the screen.',
      ]
    : [
        'Makes everything on the screen bigger or smaller together: **Ctrl +** and **Ctrl −**. **Ctrl 0** goes back to 100%.',
        'In Corvane’s own window the size also stands under **Setup** › **Text size**, and on the desk under **Options**. It is kept on this computer and holds in every window, for all your campaigns.',
      ],
};
