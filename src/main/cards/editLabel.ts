import { cardTexts } from '@shared/cards/attributes';
import type { EntityView } from '@shared/cards/cards';
import type { CardPatch } from '@shared/cards/requests';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { placeTexts } from '@shared/places/attributes';
import type { EntityType } from '@shared/store/cardTypes';

const texts: Record<string, { label: string }> = { ...cardTexts, ...placeTexts };

/** More than these would hide which card it was. */
const MOST_NAMED = 3;

/** How History calls the making of a card. One that waits for its name is called after its type. */
export function addedLabel(type: EntityType, name: string): string {
  const word = lowerFirst(TYPE_LABELS[type]);
  const isUnnamed = name === `New ${TYPE_LABELS[type]}`;
  return isUnnamed ? `Added a new ${word}` : `Added ${word} ${name}`;
}

/** How History calls an edit: with what was edited, so that those of one card are told apart. */
export function editLabel(card: Pick<EntityView, 'name' | 'attributes'>, patch: CardPatch): string {
  const { name = card.name, attributes = {} } = patch;
  const keys = Object.keys(attributes).filter((key) => attributes[key] !== card.attributes[key]);
  const isRenamed = name !== card.name;
  if (isRenamed && keys.length === 0) return `Renamed ${card.name} to ${name}`;
  const edited = [
    isRenamed && 'name',
    patch.type !== undefined && 'type',
    patch.tags !== undefined && 'tags',
    ...keys.map((key) => texts[key] && lowerFirst(texts[key].label)),
  ].filter((what) => what !== false);
  const isTold = edited.length > 0 && edited.length <= MOST_NAMED && edited.every(Boolean);
  return isTold ? `Edited ${name}: ${edited.join(', ')}` : `Edited ${name}`;
}

/** "Motivation" within a sentence; "DM notes" stays. */
const lowerFirst = (text: string): string =>
  text.replace(/^[A-Z](?=[a-z-])/, (letter) => letter.toLowerCase());
