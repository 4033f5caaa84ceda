import { CheckBox } from '@renderer/kit';
import { textOf } from '@shared/cards/cards';
import { FACTION_LINK_TYPE, tabFields, traitsTabLabel } from '@shared/stats/cardFields';
import { type EntityType, metWord } from '@shared/store/cardTypes';
import { FactionChips } from '../links/FactionChips';
import { useSheet } from '../useSheet';
import { AttributeField } from './AttributeField';
import { EmptyFields, useShownFields } from './emptyFields';
import { GLANCE_FIELDS, GLANCE_ONLY_KEYS, LocationGlance } from './LocationGlance';
import { Panel } from './Panel';

/** Among four columns, a text of more characters takes two: in one it would be all lines. */
const MOST_NARROW = 60;

/** What a card tells of itself. */
export function TraitsPanel() {
  const { type, attributes } = useSheet().card;
  const isPlace = type === 'LOCATION';
  const fields = tabFields(type).filter(({ key }) => !isPlace || !GLANCE_ONLY_KEYS.includes(key));
  const { isShown, hidden, open } = useShownFields(
    isPlace ? [...GLANCE_FIELDS, ...fields] : fields,
  );
  const shown = fields.filter(isShown);
  return (
    <Panel
      title={traitsTabLabel(type)}
      isNamedByTab
      isEmpty={!isPlace && shown.length === 0}
      end={<PartyMetBox />}
    >
      {isPlace && <LocationGlance isShown={isShown} />}
      {!isPlace && FACTION_LINK_TYPE[type] && <FactionChips />}
      <div className="traits">
        {shown.map((field) => (
          <AttributeField
            key={field.key}
            field={field}
            className={
              field.long
                ? 'wide'
                : textOf(attributes, field.key).length > MOST_NARROW
                  ? 'broad'
                  : ''
            }
          />
        ))}
      </div>
      <EmptyFields fields={hidden} onOpen={open} />
    </Panel>
  );
}

const CAN_BE_MET: readonly EntityType[] = ['NPC', 'MONSTER', 'FACTION', 'LOCATION'];

/** Whether the panel has the tick for "Met": the list of what the party knows then leaves it out. */
export const hasMetBox = (type: EntityType): boolean => CAN_BE_MET.includes(type);

function PartyMetBox() {
  const { sheet, card, act } = useSheet();
  if (!hasMetBox(card.type)) return null;
  const word = metWord(card.type);
  const state = word === 'Visited' ? 'has been here' : 'has met them';
  return (
    <CheckBox
      checked={sheet.partyKnows.met}
      title={`The party ${state}: shows on What they know and in the session notes`}
      onChange={(known) => void act('knowledge:set', { entityId: card.id, field: 'met', known })}
    >
      {word}
    </CheckBox>
  );
}
