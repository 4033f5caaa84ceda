import { Empty } from '@renderer/kit';

export function NoStorylines() {
  return (
    <Empty emblem="story-wheel" title="No storylines yet">
      Add a storyline on the desk or the board, then give it acts here.
    </Empty>
  );
}
