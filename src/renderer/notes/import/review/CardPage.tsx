import {
  IconButton,
  InlineField,
  Segments,
  TitleField,
  useTypeColour,
  WebAddressWarning,
} from '@renderer/kit';
import { cardAttributes } from '@shared/attributes';
import { upperFirst } from '@shared/basics/upperFirst';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { type CardProposal, IMPORT_CARD_TYPES, MOST } from '@shared/notes/import/draft';
import type { ExistingCard } from '@shared/notes/import/requests';
import type { EntityType } from '@shared/store/cardTypes';
import { X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { BasisMark } from './BasisMark';
import { Clips } from './Clips';
import { LinksOf } from './Links';
import { PageFoot } from './PageFoot';
import { besideCard, type FieldBeside } from './proposals';
import { QuestionsAbout } from './Questions';
import { changeItem, useReview } from './reviewStore';
import { useExistingCard } from './useExisting';

/** One proposed card: what becomes of it, what will stand on it, and the lines it was found in. */
export function CardPage({ id }: { id: string }) {
  const card = useReview((s) => s.draft?.cards.find((card) => card.id === id));
  const isEditable = useReview((s) => s.draft?.status === 'open');
  const existing = useExistingCard(card?.duplicateOf?.id);
  if (!card) return null;
  const merged = card.decision === 'merge' ? existing : null;
  return (
    <>
      <CardHead card={card} />
      <div className="import-body">
        {/* What was created is only to be read. */}
        <fieldset className="import-main" disabled={!isEditable}>
          <WebAddressWarning of={[card.summary, card.details]} />
          {card.duplicateOf && <AboutDuplicate card={card} isGone={existing === null} />}
          {merged ? <Merge card={card} existing={merged} /> : <NewCard card={card} />}
          <LinksOf id={id} />
          <QuestionsAbout id={id} />
        </fieldset>
        <Clips sources={card.sources} name={card.name} />
      </div>
      <PageFoot keys={card.duplicateOf ? 'NML' : 'NL'} />
    </>
  );
}

function CardHead({ card }: { card: CardProposal }) {
  const { id, name, type, basis, decision, duplicateOf } = card;
  const isEditable = useReview((s) => s.draft?.status === 'open');
  const colourOf = useTypeColour();
  const change = (patch: Partial<CardProposal>) => changeItem('cards', id, patch);
  return (
    <fieldset className="import-page-head" disabled={!isEditable}>
      <div className="import-who">
        <TitleField label="Name" value={name} onCommit={(name) => change({ name })} />
        <select
          className="select"
          aria-label="Card type"
          value={type}
          style={{ '--tc': colourOf(type) } as CSSProperties}
          onChange={({ target }) => change({ type: target.value as EntityType })}
        >
          {IMPORT_CARD_TYPES.map((one) => (
            <option key={one} value={one}>
              {TYPE_LABELS[one]}
            </option>
          ))}
        </select>
        <BasisMark basis={basis} />
      </div>
      <Segments
        className="import-do"
        label={`What to do with ${name}`}
        value={decision}
        choices={[
          { value: 'create', label: 'New card' },
          ...(duplicateOf
            ? [{ value: 'merge' as const, label: `Merge into your ${duplicateOf.name}` }]
            : []),
          { value: 'skip', label: 'Leave out' },
        ]}
        onChange={(decision) => change({ decision })}
      />
    </fieldset>
  );
}

function AboutDuplicate({ card, isGone }: { card: CardProposal; isGone: boolean }) {
  const { name, type, exact } = card.duplicateOf!;
  if (isGone) {
    return (
      <p className="hint">“{name}” has gone to History, so this would become a card of its own.</p>
    );
  }
  const label = TYPE_LABELS[type as EntityType] ?? type;
  const kind = type === 'NPC' || type === 'PC' ? label : label.toLowerCase();
  return (
    <p className="import-like">
      {exact ? 'Already exists in this campaign' : 'Looks like'}: “{name}” ({kind}).
      {card.decision === 'merge' && ' What is empty there is filled; the rest is your choice.'}
    </p>
  );
}

/** A text of a card: what stands above its field on the sheet. */
const labelOf = (key: string): string =>
  cardAttributes.get(key)?.label ?? upperFirst(key.replaceAll('_', ' '));

/** Changes a text from the newest state of its card; null takes the text away. */
function changeText(id: string, name: string, text: string | null): void {
  changeItem('cards', id, ({ details }) => {
    if (name === 'summary') return { summary: text ?? '' };
    const { [name]: _, ...others } = details;
    return { details: text === null ? others : { ...details, [name]: text } };
  });
}

function NewCard({ card }: { card: CardProposal }) {
  return (
    <section className="import-fields" data-tab-leads-on>
      {Object.entries({ summary: card.summary, ...card.details }).map(([key, text]) => (
        <TextOf key={key} card={card} name={key} text={text} />
      ))}
    </section>
  );
}

function TextOf({ card, name, text }: { card: CardProposal; name: string; text: string }) {
  const label = labelOf(name);
  const isSummary = name === 'summary';
  return (
    <div className="import-field">
      <InlineField
        id={`${card.id}-${name}`}
        label={label}
        value={text}
        placeholder={isSummary ? 'One line' : undefined}
        multiline={!isSummary && text.length > 90}
        maxLength={isSummary ? MOST.summary : MOST.detail}
        onCommit={(text) => changeText(card.id, name, text)}
      />
      {!isSummary && (
        <IconButton
          icon={X}
          label={`Leave out ${label}`}
          onClick={() => changeText(card.id, name, null)}
        />
      )}
    </div>
  );
}

function Merge({ card, existing }: { card: CardProposal; existing: ExistingCard }) {
  const { twice, fresh } = besideCard(card, existing.attributes);
  return (
    <>
      {twice.length > 0 && (
        <section>
          <div className="import-sec">
            <h3 className="section">Told twice</h3>
            <span>Yours stays unless you pick the other.</span>
          </div>
          <div className="import-heads">
            <span>On your card</span>
            <span>✦ From the notes</span>
          </div>
          {twice.map((field) => (
            <Pair key={field.name} card={card} {...field} />
          ))}
        </section>
      )}
      {fresh.length > 0 && (
        <section className="import-fields" data-tab-leads-on>
          <div className="import-sec">
            <h3 className="section">New on the card</h3>
            <span>These fields were empty.</span>
          </div>
          {fresh.map(({ name, said }) => (
            <TextOf key={name} card={card} name={name} text={said} />
          ))}
        </section>
      )}
    </>
  );
}

/** Both say something: one of them will stand on the card. What is taken from the notes can be changed. */
function Pair({
  card: { id, overwrite = [] },
  name,
  now,
  said,
}: FieldBeside & { card: CardProposal }) {
  const label = labelOf(name);
  const isReplaced = overwrite.includes(name);
  const pick = (isReplaced: boolean) =>
    changeItem('cards', id, ({ overwrite = [] }) => {
      const others = overwrite.filter((other) => other !== name);
      return { overwrite: isReplaced ? [...others, name] : others };
    });
  return (
    <div className="import-pair" role="radiogroup" aria-label={label}>
      <span className="field-label">{label}</span>
      <Pick isPicked={!isReplaced} onPick={() => pick(false)}>
        {now}
      </Pick>
      <Pick isPicked={isReplaced} onPick={() => pick(true)}>
        {said}
      </Pick>
      {isReplaced && (
        <InlineField
          id={`${id}-${name}`}
          className="import-reword"
          label={`${label}, as it will stand on the card`}
          value={said}
          multiline={said.length > 90}
          maxLength={name === 'summary' ? MOST.summary : MOST.detail}
          onCommit={(text) => changeText(id, name, text)}
        />
      )}
    </div>
  );
}

interface PickProps {
  isPicked: boolean;
  onPick: () => void;
  children: string;
}

function Pick({ isPicked, onPick, children }: PickProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole text is the button
    <button type="button" role="radio" aria-checked={isPicked} onClick={onPick}>
      {children}
    </button>
  );
}
