import { CheckBox } from '@renderer/kit';
import { shortened } from '@shared/basics/shortened';
import { LINK_KIND_LABELS, linkKind } from '@shared/board/linkLabels';
import { linkWords, type RelationshipView } from '@shared/board/links';
import {
  HAS_STATBLOCK,
  KNOWLEDGE_FIELDS,
  type KnowledgeField,
  metWord,
} from '@shared/store/cardTypes';
import { useSheet } from '../useSheet';
import { Panel } from './Panel';
import { hasMetBox } from './TraitsPanel';

const KNOWLEDGE_LABELS: Record<Exclude<KnowledgeField, 'met'>, string> = {
  name: 'Name',
  location: 'Location',
  motivation: 'Motivation',
  statblock: 'Stat block',
  bio: 'Bio',
};

/** The text of a secret, else the kind of link. */
const aboutLink = ({ description, type }: RelationshipView): string =>
  shortened(description, 60) || linkWords(type);

/** Ticks for what the players have learned of the card and its links. */
export function PartyKnowsList() {
  const { sheet, card, act } = useSheet();
  const fields = KNOWLEDGE_FIELDS.filter((field) => {
    if (field === 'met') return !hasMetBox(card.type);
    return field !== 'statblock' || HAS_STATBLOCK.includes(card.type);
  });
  return (
    <Panel title="What the party knows">
      <ul className="knows">
        {fields.map((field) => (
          <li key={field}>
            <CheckBox
              checked={sheet.partyKnows[field]}
              onChange={(known) => void act('knowledge:set', { entityId: card.id, field, known })}
            >
              {field === 'met' ? metWord(card.type) : KNOWLEDGE_LABELS[field]}
            </CheckBox>
          </li>
        ))}
        {sheet.connections.map(({ relationship, other, partyKnows }) => (
          <li key={relationship.id} className="is-link">
            <CheckBox
              checked={partyKnows}
              onChange={(known) =>
                void act('knowledge:setString', { relationshipId: relationship.id, known })
              }
            >
              {LINK_KIND_LABELS[linkKind(relationship)]} · {other.name}: {aboutLink(relationship)}
            </CheckBox>
          </li>
        ))}
      </ul>
      <p className="hint">
        Knowledge is shared by the whole party and dated from the current campaign time. Ticked
        fields will appear in the players’ view.
      </p>
    </Panel>
  );
}
