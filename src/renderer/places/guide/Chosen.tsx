import { Button, IconButton } from '@renderer/kit/buttons/Button';
import { pictureOf } from '@renderer/kit/cards/CardPicture';
import { useMenu } from '@renderer/kit/menus/useMenu';
import { LinkedText } from '@renderer/kit/text/LinkedText';
import { isBuilt } from '@renderer/store/screens';
import { act, useWindow } from '@renderer/store/useWindow';
import { SECRET_KIND_LABELS } from '@shared/places/building';
import type { GuideEntry } from '@shared/places/locationGuide';
import { Ellipsis } from 'lucide-react';
import { useEffect } from 'react';
import { placeBannerUrl } from '../placeBannerUrl';
import { View } from './looks';

interface ChosenProps {
  entry: GuideEntry;
  onGone: () => void;
}

/** The place or person that was clicked: everything to say aloud, beside the list. */
export function Chosen({ entry, onGone }: ChosenProps) {
  const { id, cardId, cat, name, tag, where, line, facts, listTitle, list, onMap } = entry;
  const { secret, secretKind = 'secret' } = entry;
  const { openSheet, showOnMap } = useWindow.getState();
  const hasCard = id === cardId;
  // In a narrow window this lies over the lower part of the list.
  useEffect(() => {
    document.querySelector('.guide .go[aria-pressed="true"]')?.scrollIntoView({ block: 'nearest' });
  }, []);
  const makeCard = async () => {
    const patronId = id.slice(cardId.length + 1);
    const made = await act('building:patronCard', { buildingId: cardId, patronId, type: 'NPC' });
    if (made) await openSheet(made);
  };
  const more = useMenu(`More about ${name}`, () => [
    {
      label: 'Move to History',
      danger: true,
      onClick: async () => {
        const moved = await act('entity:setStatus', { id: cardId, status: 'defunct' });
        if (moved !== undefined) onGone();
      },
    },
  ]);
  const hasView =
    pictureOf({ attributes: entry.picture }) || (entry.banner && placeBannerUrl(entry.banner));
  return (
    <>
      {hasView && <View entry={entry} width={680} />}
      <div className="chosen-body">
        <header>
          <p className="what">{[tag, where].filter(Boolean).join(' · ')}</p>
          <h2>{name}</h2>
          {line && (
            <p className="line">
              <LinkedText text={line} />
            </p>
          )}
        </header>
        {facts.length > 0 && (
          <dl className="known-facts">
            {facts.map(([label, value]) => (
              <div key={label}>
                <dt>{label}</dt>
                <dd>
                  <LinkedText text={value} />
                </dd>
              </div>
            ))}
          </dl>
        )}
        {list.length > 0 && (
          <section aria-label={listTitle}>
            <h3 className="section">{listTitle}</h3>
            {cat === 'sight' ? (
              <p className="guide-prose">
                <LinkedText text={list.join('\n')} />
              </p>
            ) : (
              <ul className="for-sale">
                {list.map((row) => {
                  const comma = row.lastIndexOf(', ');
                  return (
                    <li key={row}>
                      {row.slice(0, comma)}
                      <b>{row.slice(comma + 2)}</b>
                    </li>
                  );
                })}
              </ul>
            )}
          </section>
        )}
        {secret && (
          <div>
            <span className="field-label">{SECRET_KIND_LABELS[secretKind]}</span>
            <p className="secret">
              <LinkedText text={secret} />
            </p>
          </div>
        )}
        <div className="btn-row chosen-foot">
          {!hasCard && (
            <Button look="main" onClick={() => void makeCard()}>
              Make NPC card
            </Button>
          )}
          <Button look={hasCard ? 'main' : 'plain'} onClick={() => void openSheet(cardId)}>
            {hasCard ? 'Open sheet' : 'Open building sheet'}
          </Button>
          {onMap && isBuilt('map') && (
            <Button onClick={() => void showOnMap(onMap)}>Show on map</Button>
          )}
          {hasCard && (
            <>
              <IconButton {...more.button} icon={Ellipsis} label={`More about ${name}`} />
              {more.menu}
            </>
          )}
        </div>
      </div>
    </>
  );
}
