import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 10,
  title: 'Live table',
  otherWords: 'improvise on the fly hp',
  lines: [
    '**Live** at the left is the one screen for the evening: the time and the record, the story, the party. **Start session** opens a log; **End session**, or **Stop** at the top of any screen, asks for your recap and leads to the review.',
    '- **−15 min**, **+1 h** and so on move the clock; press the time itself to set it.',
    '- Write what just happened and press **Log it** (**Ctrl Enter**). **They met…** logs a meeting; the counters below add or take off a fight, a meeting or a quest.',
    '- **−5** to **+5** change a character’s hit points; press the number to type another. **Short rest** and **Long rest** move the clock and heal everybody as the rules say, and one **Ctrl Z** takes it all back.',
    '- **Heading to** is where they want to go. Nobody moves before **Set out…** has asked how they travel; on the road, **Arrive now** moves the clock on to the end of their way.',
    '- In the middle stand tonight’s scenes, secrets and loose threads to tick off, who is where the party is, and the text you read aloud. The tabs lead down the page.',
    '- **Draft with AI** writes that text, and **Ask AI** finds somebody to meet, a rumour or a name for where the party is. What it answers counts once you keep it.',
  ],
};
