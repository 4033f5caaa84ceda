import { act } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { linksByItself } from '@shared/notes/linkRules';
import { CheckBox } from '../fields/CheckBox';

/** Whether texts link this card's name; until it is ticked or unticked, its type decides. */
export function LinkNameCheckbox({
  entity: { id, type, attributes },
}: {
  entity: Pick<EntityView, 'id' | 'type' | 'attributes'>;
}) {
  const own = attributes.link_name;
  const linkName = typeof own === 'boolean' ? own : undefined;
  const choose = (link_name: boolean) =>
    void act('entity:update', { id, patch: { attributes: { link_name } } });
  return (
    <CheckBox checked={linksByItself({ type, linkName })} onChange={choose}>
      Link this name by itself in notes and text boxes
    </CheckBox>
  );
}
