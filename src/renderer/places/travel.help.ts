import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 70,
  title: 'Travels: the party on the road',
  lines: [
    'On the map, drag the party token to where they go. A window tells how far it is and how long they take: choose their **Pace**, or type the hours. **Draw path** takes the way they really go, click by click.',
    '**Confirm travel** sends them off, and they walk as the clock moves. **Arrive now** moves the clock on to their arrival, **Stop here** ends the trip where they are. **Teleport** takes no time at all. While they rest they stay where they lie down, and arrive later.',
    'Every four hours on the road bring a check: **Roll check 1** tells what they meet, and **Log it** writes it into the session log.',
    '**Travel log** lists every trip. Click one to see its stops on the map, and drag a stop to move it. Deleting the trip under way takes the party back to where they set out.',
    '**+ Token** adds others who travel, such as refugees or half of the party. Their trips never wait for the clock.',
  ],
};
