import { AddByName, Empty } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';

export function NoStorylines() {
  const add = (title: string) => act('storyline:create', { title });
  return (
    <Empty
      emblem="story-wheel"
      title="No storylines yet"
      actions={
        <AddByName label="Storyline title" onAdd={add}>
          + Storyline
        </AddByName>
      }
    >
      Each gets a lane here for its acts, and a board of its own.
    </Empty>
  );
}
