import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 20,
  title: 'Running a fight',
  otherWords: 'initiative order hp battle combat concentration experience xp',
  lines: [
    '**Run encounter** opens the fight. The flame marks whose turn it is, a blue edge who is picked; the page on the right is about that one.',
    '- **N** is the next turn, **P** the one before. **↑** and **↓** pick someone, **Esc** goes back to whose turn it is.',
    '- Set the order before the first turn has passed: drag the rows, or move who is picked with **Alt ↑** and **Alt ↓**. Whoever stands first begins.',
    '- Type a number and press **Enter**: that is damage for the one who is picked. **Shift Enter** heals. Every row has a field of its own for whoever else is hit.',
    '- A creature’s turn: press the damage in its attack and **Enter**, then **N**. It is for the one named under “Likely”, until you press another name there.',
    '- Hold **Shift** or **Ctrl** and click several to damage them together, or press **Shift ↓** or **Space**; tick those who made their save.',
    '- Whoever is hit while concentrating, or ends a turn under a spell such as Hold Person, has the save in the row: press **✓** or **✗** once it is rolled. Damage to somebody at 0 hit points has a **Crit** for a hit from within 5 feet.',
    '- Some hits go on: poison, fire, the inside of a behir. Below such an action stands who can have it; a press there, and on each turn when it comes the damage waits in the row.',
    '- A troll or a zombie at 0 hit points isn’t down yet: its row says why, and asks when that is decided.',
    '- Choose a damage type and resistance, immunity and vulnerability are counted. The hatched part of the bar shows what will be lost.',
    '- A blow that slashes and burns is one hit: type **20+6** and give the 6 its own type. A press on the damage of an attack fills in both.',
    '- **›** at the end of a row shows reactions, legendary actions and other uses.',
    '- **Cast a spell…** says what the rules have against it, takes each target’s roll and spends the slot. Type a roll and press **Enter** for the next; one **Ctrl Z** takes the whole cast back.',
    '- Below stand what a creature would likely do, whose side may break, and the battle planner: whom clever foes go for. Click a spell’s name to read it.',
    '- **Ask AI** says what the one whose page is open would do now. Go on playing meanwhile: the answer waits on that page.',
    'The fight follows its encounter: creatures that are added there join at the end, a character’s companion as an ally. Hit points and conditions of characters are those of their sheets. **End combat…** tells what it was worth.',
  ],
};
