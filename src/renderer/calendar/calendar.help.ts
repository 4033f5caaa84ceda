import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 50,
  title: 'The calendar, events and weather',
  otherWords: 'reminder alarm holidays festival season',
  lines: [
    'The calendar shows what happens in your world, with or without your party, beside the moons and the weather of each day.',
    'Double-click a day or press **+ Add event**. An event can last for days, come again, and be linked to cards, secrets and storylines. When the clock gets there, a notice tells you on every screen; **Tell me before** reminds you earlier.',
    '- **Set the clock to this day** moves the clock to the day you have chosen.',
    '- **+ Change** gives the day other weather from an hour on, **Reroll** other hours.',
    '- **Show** hides what you don’t need.',
    '**Calendar settings**, beside it, offers eight calendars to start from. Every month, festival, moon and season can be changed; days that were played keep their dates and their weather. **Move dates…** gives Day 1 another date, and everything you leave ticked moves along.',
  ],
};
