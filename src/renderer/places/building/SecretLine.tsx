import { Button, InlineField, ShortField } from '@renderer/kit';
import {
  BUILDING_SECRET_KINDS,
  type BuildingSecret,
  type BuildingSecretKind,
  clampScore,
  SECRET_KIND_LABELS,
  withinScore,
} from '@shared/places/building';
import { CARD_TEXT_LENGTH } from '@shared/store/cardAttribute';
import { useRoll } from './openBuilding';

export const SecretKindTag = ({ kind }: { kind: BuildingSecretKind }) => (
  <span className={`secret-kind is-${kind}`}>{SECRET_KIND_LABELS[kind]}</span>
);

/** What is learned here, and how high the players must roll for it. */
export function SecretLine({ secret }: { secret: BuildingSecret }) {
  const isOpen = withinScore(secret, useRoll());
  const { score, kind, text, cardId } = secret;
  const look = [isOpen && 'is-open', cardId && 'has-card'].filter(Boolean).join(' ');
  return (
    <li className={`secret-line ${look}`}>
      <b className="num">{score}</b>
      <SecretKindTag kind={kind} />
      <p>
        {text}
        {cardId && <span className="own-card"> ◆ {SECRET_KIND_LABELS[kind]} card</span>}
      </p>
    </li>
  );
}

interface SecretFormProps {
  /** Of its text. */
  fieldId: string;
  secret: BuildingSecret;
  onChange: (patch: Partial<BuildingSecret>) => Promise<unknown>;
}

export function SecretForm({ fieldId, secret: { score, kind, text }, onChange }: SecretFormProps) {
  return (
    <li className="secret-form">
      <ShortField
        className="input"
        label="Score (1 to 20)"
        inputMode="numeric"
        maxLength={4}
        value={String(score)}
        accept={(typed) => (Number.isNaN(Number(typed)) ? null : String(clampScore(Number(typed))))}
        onCommit={(typed) => onChange({ score: Number(typed) })}
      />
      <select
        className="select"
        aria-label="Rumour, secret or clue"
        value={kind}
        onChange={({ target }) => void onChange({ kind: target.value as BuildingSecretKind })}
      >
        {BUILDING_SECRET_KINDS.map((kind) => (
          <option key={kind} value={kind}>
            {SECRET_KIND_LABELS[kind]}
          </option>
        ))}
      </select>
      <Button look="link" onClick={() => void onChange({ removed: true })}>
        Move to History
      </Button>
      <InlineField
        id={fieldId}
        label="Text"
        required
        multiline
        rows={2}
        maxLength={CARD_TEXT_LENGTH}
        value={text}
        onCommit={(text) => onChange({ text })}
      />
    </li>
  );
}
