import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 20,
  title: 'Board',
  otherWords: 'duplicate factions strings relationships connections',
  lines: [
    'The board holds your world as cards, joined by links. **Card**, **Note** and **Image/map** at the left add something; right-click a card, a link or an empty spot for all you can do there.',
    'Turn the wheel to zoom and drag an empty spot to move. A board first shows everything it holds; after that it stays as you left it.',
    'By keys: **Tab** leads to a card and the arrow keys to the next one, **Enter** opens its sheet. **Ctrl** with an arrow goes on without letting go, **Space** adds a card to those selected or takes it out, **Shift** with an arrow moves them.',
    'The bar above the board leads to the board of each storyline. **Display ▾** chooses what is shown: types of cards, links, pictures, hidden cards.',
    'A map behind the cards shows your places; a card that is dropped on one can take it as its location. **Map view** puts the map with all its tools in place of the cards.',
    '**Links** lists the links: while it is open, every card has a round pin: drag it to another card to link them. On a board seen from afar, the selected card has one. A card that is dragged itself only moves. Its **View ▾** chooses what stays lit on the board.',
    '**Story** lists the storylines with their acts. **Focus** greys out the cards outside a storyline; drop a card on an act to mark that it takes part.',
  ],
};
