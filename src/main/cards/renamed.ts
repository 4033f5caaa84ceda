import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { escapeRegExp } from '@shared/basics/escapeRegExp';
import { textOf } from '@shared/cards/cards';
import { placeKey } from '@shared/places/whereabouts';
import { PLACES } from './whereCard';

type Card = TableRows['entity'];

/**
 * A card gets another name, and all that calls it by the old one follows: who is at a place, where the party
 * believes them to be, the trips there, and what the program wrote into session logs. The game master's
 * own words stay. Answers what does that within the step of the new name.
 */
export function followName(campaign: Campaign, card: Card, name: string): (write: Writer) => void {
  const isOnlyPlace = PLACES.includes(card.type) && isAlone(campaign, card);
  const key = placeKey(card.name);
  const there = campaign
    .allRows('entity')
    .filter(
      ({ id, attributes }) =>
        isOnlyPlace && id !== card.id && placeKey(textOf(attributes, 'location')) === key,
    );
  return (write) => {
    if (isOnlyPlace) {
      for (const { id, attributes } of there) {
        write.update('entity', id, { attributes: { ...attributes, location: name } });
      }
      for (const { id, place } of campaign.rows('knowledge', 'place IS NOT NULL')) {
        if (placeKey(place!) === key) write.update('knowledge', id, { place: name });
      }
      for (const trip of campaign.rows('travel_trip', 'name = ?', `To ${card.name}`)) {
        write.update('travel_trip', trip.id, { name: `To ${name}` });
      }
    }
    retellLines(campaign, write, card, name, isOnlyPlace);
  };
}

function retellLines(
  campaign: Campaign,
  write: Writer,
  card: Card,
  name: string,
  isOnlyPlace: boolean,
): void {
  const whole = new RegExp(`(?<![\\p{L}\\p{N}])${escapeRegExp(card.name)}(?![\\p{L}\\p{N}])`, 'gu');
  const met = new RegExp(`(?<=[Mm]et )${whole.source}`, 'gu');
  const isTold = "kind NOT IN ('note', 'secret', 'session')";
  const isAbout = `entity_id = ? OR encounter_id = ?${isOnlyPlace ? " OR kind = 'travel'" : ''}`;
  for (const line of campaign.rows('log_entry', `${isTold} AND (${isAbout})`, card.id, card.id)) {
    const text = line.text.replace(whole, () => name);
    // The log itself tells a meeting with the name that the card has now.
    const isMeeting = line.kind === 'meeting' && line.entity_id === card.id;
    if (!write.update('log_entry', line.id, { text }) && !isMeeting) continue;
    // A recap that was begun from the log has the line as it was.
    const { recap, player_recap } = write.get('session', line.session_id)!;
    const retold = (recap: string) => {
      const told = line.text ? recap.replaceAll(line.text, () => text) : recap;
      return isMeeting ? told.replace(met, () => name) : told;
    };
    write.update('session', line.session_id, {
      recap: retold(recap),
      player_recap: retold(player_recap),
    });
  }
}

/** A name that another place bears, too, says nothing. */
const isAlone = (campaign: Campaign, { id, name }: Card): boolean =>
  placeKey(name) !== '' &&
  !campaign
    .allRows('entity')
    .some(
      (card) =>
        card.id !== id &&
        PLACES.includes(card.type) &&
        card.status !== 'defunct' &&
        placeKey(card.name) === placeKey(name),
    );
