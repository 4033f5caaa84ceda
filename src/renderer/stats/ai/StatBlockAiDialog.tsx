import { AiWait } from '@renderer/ai/AiSuggestion';
import { AskReceipt } from '@renderer/ai/AskReceipt';
import { ByAi } from '@renderer/ai/ByAi';
import { useAsking } from '@renderer/ai/useAsking';
import {
  Button,
  Dialog,
  DialogFoot,
  Field,
  type Option,
  Select,
  useOnce,
  WebAddressWarning,
} from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import { type EntityView, textOf } from '@shared/cards/cards';
import { MONSTER_ROLES, statsAiRequests } from '@shared/stats/aiRequests';
import { CR_STEPS } from '@shared/stats/challengeRatings';
import { readStatBlock } from '@shared/store/statBlock';
import { Sparkles } from 'lucide-react';
import { useId, useState } from 'react';
import { StatBlockView } from '../StatBlockView';

interface StatBlockAiDialogProps {
  entityId: string;
  onClose: () => void;
}

/** Has an AI service write a creature's numbers and actions. */
export function StatBlockAiDialog({ entityId, onClose }: StatBlockAiDialogProps) {
  const sheet = useAnswer('sheet:view', { entityId });
  return sheet ? <WriteStatBlock card={sheet.entity} onClose={onClose} /> : null;
}

const SIZES = ['Tiny', 'Small', 'Medium', 'Medium or Small', 'Large', 'Huge', 'Gargantuan'];

/** What the creature has now can be chosen, too, however it is written. */
function choicesOf(usual: readonly string[], now: string): Option<string>[] {
  const all = now && !usual.includes(now) ? [now, ...usual] : usual;
  return [
    { value: '', label: 'AI chooses' },
    ...all.map((choice) => ({ value: choice, label: choice })),
  ];
}

function WriteStatBlock({ card, onClose }: { card: EntityView; onClose: () => void }) {
  const id = useId();
  const [now] = useState(() => readStatBlock(card.attributes.statblock));
  const [wishes, setWishes] = useState({
    description: textOf(card.attributes, 'summary').slice(0, 4000),
    cr: now?.cr ?? '',
    size: now?.size ?? '',
    creatureType: now?.creatureType ?? '',
    role: '',
  });
  const wish = (changed: Partial<typeof wishes>) => setWishes({ ...wishes, ...changed });
  const asking = useAsking(statsAiRequests, 'ai:statblock', {
    key: card.id,
    input: () => ({ entityId: card.id, ...wishes }),
  });
  const { answer, isBusy } = asking;
  const [use, isUsing] = useOnce(async () => {
    if (!answer) return;
    const { statblock, actions, source } = answer;
    const used = await act('entity:applyStatBlock', {
      entityId: card.id,
      statblock,
      actions,
      source,
    });
    if (used === undefined) return;
    onClose();
    await asking.discard();
  });
  return (
    <Dialog
      open
      wide
      kind="ai-statblock"
      title={`AI stat block for ${card.name}`}
      busy={isBusy}
      onClose={onClose}
    >
      <Field id={`${id}-description`} label="Describe it">
        <textarea
          id={`${id}-description`}
          className="area"
          rows={3}
          maxLength={4000}
          placeholder="A pirate captain who fights with two cutlasses and a parrot that pecks eyes…"
          value={wishes.description}
          onChange={({ target }) => wish({ description: target.value })}
        />
      </Field>
      <div className="creature-wishes">
        <Select
          id={`${id}-cr`}
          label="Challenge rating"
          value={wishes.cr}
          options={choicesOf(CR_STEPS, now?.cr ?? '')}
          onChange={(cr) => wish({ cr })}
        />
        <Select
          id={`${id}-size`}
          label="Size"
          value={wishes.size}
          options={choicesOf(SIZES, now?.size ?? '')}
          onChange={(size) => wish({ size })}
        />
        <Field id={`${id}-type`} label="Creature type">
          <input
            id={`${id}-type`}
            className="input"
            maxLength={80}
            placeholder="humanoid, undead…"
            value={wishes.creatureType}
            onChange={({ target }) => wish({ creatureType: target.value })}
          />
        </Field>
        <Select
          id={`${id}-role`}
          label="Role in a fight"
          value={wishes.role}
          options={choicesOf(MONSTER_ROLES, '')}
          onChange={(role) => wish({ role })}
        />
      </div>
      <AskReceipt
        what="this card’s texts and numbers, and what you describe here"
        size={asking.size}
      />
      <AiWait asking={asking} />
      {answer && (
        <section className="ai-suggestion" aria-label="AI suggestion">
          <ByAi source={answer.source}>
            Using it replaces the stat block and moves the old actions to History.
          </ByAi>
          <WebAddressWarning of={answer} />
          <StatBlockView name={card.name} statBlock={answer.statblock} abilities={answer.actions} />
        </section>
      )}
      <DialogFoot
        left={
          answer && (
            <Button look="link" disabled={isUsing} onClick={() => void asking.discard()}>
              Discard
            </Button>
          )
        }
      >
        <Button onClick={onClose}>Cancel</Button>
        <Button
          look={answer ? 'plain' : 'main'}
          icon={Sparkles}
          disabled={asking.cannotAsk || isUsing}
          onClick={() => void asking.ask()}
        >
          {isBusy ? 'Writing…' : answer ? 'Write another' : 'Write stat block'}
        </Button>
        {answer && (
          <Button look="main" disabled={isUsing} onClick={() => void use()}>
            Use this stat block
          </Button>
        )}
      </DialogFoot>
    </Dialog>
  );
}
