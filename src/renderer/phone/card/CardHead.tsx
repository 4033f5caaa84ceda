import { TypeBadge } from '@renderer/cards/sheet/identity';
import { Button, CardPicture, pictureOf, TypeEmblem, useOnce } from '@renderer/kit';
import { logMeeting } from '@renderer/sessions/live/QuickLog';
import { act, useWindow } from '@renderer/store/useWindow';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';

/** Who or what it is, at a glance. */
export function CardHead({ sheet: { entity, partyKnows } }: { sheet: SheetView }) {
  const { id, type, name, attributes } = entity;
  const isPerson = type === 'NPC';
  const isLive = useWindow((s) => !!s.info?.recording);
  const [meet, isBusy] = useOnce(() =>
    isLive ? logMeeting(id) : act('knowledge:set', { entityId: id, field: 'met', known: true }),
  );
  return (
    <header className="phone-card-head">
      {pictureOf(entity) ? (
        <CardPicture card={entity} width={256} />
      ) : (
        <TypeEmblem type={type} size={64} />
      )}
      <div>
        <p>
          <TypeBadge card={entity} />
          {isPerson && (partyKnows.met ? 'Met' : 'Not met')}
          {isPerson && !partyKnows.met && (
            <Button look="link" disabled={isBusy} onClick={() => void meet()}>
              They meet
            </Button>
          )}
        </p>
        <h2>{name}</h2>
        <p>{textOf(attributes, 'occupation') || textOf(attributes, 'summary')}</p>
      </div>
    </header>
  );
}
