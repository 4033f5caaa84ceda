import { Badge, Button, CardPicture, IconButton, useTypeColour } from '@renderer/kit';
import { RulesPage } from '@renderer/reference/RulesPage';
import { SpellBody } from '@renderer/reference/SpellBody';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import { runEncounter } from '@renderer/store/runEncounter';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { compareNames } from '@shared/basics/byName';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { RulesTerm } from '@shared/reference/rulesTerms';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { statBlockOf } from '@shared/store/statBlock';
import { X } from 'lucide-react';
import { AddToEncounter } from './AddToEncounter';
import { houseFacts } from './houseFacts';
import type { NoteWords } from './noteWords';

interface NotePeekProps {
  /** A card's id, or "term:Prone". */
  target: string;
  words: NoteWords;
  onClose: () => void;
}

/** Who or what a linked name is, beside the page that names it. */
export function NotePeek({ target, words, onClose }: NotePeekProps) {
  const card = words.cards.get(target);
  const term = words.terms.get(target.replace(/^term:/, ''));
  return (
    <section className="note-peek" aria-label={card?.name ?? term?.title ?? 'Gone'}>
      <IconButton icon={X} label="Close" onClick={onClose} />
      {card ? (
        <CardPeek card={card} words={words} />
      ) : term ? (
        <TermPeek term={term} />
      ) : (
        <p className="hint">That card is gone (History brings it back).</p>
      )}
    </section>
  );
}

/** All of a spell; of a rule its short form. */
function TermPeek({ term: { title, about, kind, short } }: { term: RulesTerm }) {
  const { list } = useRulesList(srdAttacks, kind === 'spell');
  const spell = kind === 'spell' && list?.spells.find(({ name }) => name === title);
  return (
    <>
      <h2>{title}</h2>
      <p className="hint">{about}</p>
      {spell ? <SpellBody spell={spell} /> : <RulesPage text={short} self={title} />}
    </>
  );
}

function CardPeek({ card, words }: { card: CardBrief; words: NoteWords }) {
  const { id } = card;
  const { answer: sheet, failure } = useAnswerOrFailure('sheet:view', { entityId: id });
  const colourOf = useTypeColour();
  const { openSheet, showOnBoard, showOnMap, openEncounter } = useWindow.getState();
  return (
    <>
      <header>
        {sheet && <CardPicture card={sheet.entity} width={256} />}
        <div>
          <h2>{card.name}</h2>
          <p className="hint">
            <Badge colour={colourOf(card.type)}>{TYPE_LABELS[card.type]}</Badge> {card.location}
          </p>
        </div>
      </header>
      <div className="btn-row">
        <Button onClick={() => void openSheet(id)}>Open sheet</Button>
        <Button onClick={() => void showOnBoard(id)}>Show on board</Button>
        {(card.type === 'LOCATION' || card.type === 'BUILDING') && (
          <Button onClick={() => void showOnMap(id)}>Show on map</Button>
        )}
        {card.encounter && (
          <>
            <Button onClick={() => void openEncounter(id)}>Open encounter</Button>
            <Button title="Opens the fight tracker" onClick={() => void runEncounter(card)}>
              Run encounter
            </Button>
          </>
        )}
        <AddToEncounter card={card} words={words} />
      </div>
      {card.summary && <p>{card.summary}</p>}
      {failure && <p className="error">{failure}</p>}
      {sheet && <PeekTexts sheet={sheet} />}
    </>
  );
}

const TEXTS = { motivation: 'Motivation', flaws: 'Flaws', description: 'Description' };

function PeekTexts({ sheet }: { sheet: SheetView }) {
  const { entity, abilities, secrets } = sheet;
  const { attributes, name } = entity;
  const campaignPct = useWindow((s) => s.info?.priceScale ?? 100);
  const statBlock = statBlockOf(entity);
  const notes = textOf(attributes, 'notes');
  // A sheet comes with all secrets of the campaign, to link them.
  const ofCard = secrets.filter(({ connections }) =>
    connections.some(({ sourceId, targetId }) => [sourceId, targetId].includes(entity.id)),
  );
  const here = [...(sheet.here?.people ?? []), ...(sheet.here?.things ?? [])]
    .map((one) => one.name)
    .sort(compareNames)
    .join(', ');
  const texts = Object.entries(TEXTS).map(([key, label]) => [label, textOf(attributes, key)]);
  return (
    <>
      <dl>
        {here && (
          <div>
            <dt>Here</dt>
            <dd>{here}</dd>
          </div>
        )}
        {[...texts, ...Object.entries(houseFacts(sheet, campaignPct))].map(
          ([label, text]) =>
            text && (
              <div key={label}>
                <dt>{label}</dt>
                <dd>{text}</dd>
              </div>
            ),
        )}
        {ofCard.map(({ id, text }) => (
          <div key={id}>
            <dt>Secret</dt>
            <dd className="secret">{text}</dd>
          </div>
        ))}
        {notes && (
          <div>
            <dt>DM notes</dt>
            <dd>{notes}</dd>
          </div>
        )}
      </dl>
      {statBlock && <StatBlockView name={name} statBlock={statBlock} abilities={abilities} />}
    </>
  );
}
