import { Dialog, Select, SettingsForm, Slider } from '@renderer/kit';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import {
  changedTokenSettings,
  TOKEN_BORDERS,
  TOKEN_SIZE_MAX,
  TOKEN_SIZE_MIN,
  TOKEN_TYPES,
  TOKEN_WIDTH_MAX,
  TOKEN_WIDTH_MIN,
  type TokenSettings,
  type TokenSettingsPatch,
  type TokenType,
} from '@shared/store/tokens';
import { useState } from 'react';
import { ColourChoice } from './ColourChoice';
import { BORDER_LABELS, FIRST_TINT } from './tokenWords';

const DRAGS = [
  { value: 'token', label: 'Its token' },
  { value: 'picture', label: 'The picture itself' },
] as const;
const BORDERS = TOKEN_BORDERS.map((value) => ({ value, label: BORDER_LABELS[value] }));

/** How the tokens of all cards look that have no look of their own. */
export function TokenSettingsDialog({ onClose }: { onClose: () => void }) {
  const stored = useWindow((s) => s.info!.tokens);
  // What another window changes meanwhile stays.
  const [patch, setPatch] = useState<TokenSettingsPatch>({});
  const settings = changedTokenSettings(stored, patch);
  const change = (part: TokenSettingsPatch) => setPatch({ ...patch, ...part });
  const changeType = (type: TokenType, part: Partial<TokenSettings['types'][TokenType]>) =>
    change({ types: { ...patch.types, [type]: { ...patch.types?.[type], ...part } } });
  const save = async () => {
    const saved = await act('campaign:update', { tokens: patch });
    if (saved !== undefined) say('Token settings saved');
    return saved;
  };
  return (
    <Dialog open title="Token settings" kind="token-settings" onClose={onClose}>
      <SettingsForm canSave onSave={save} onClose={onClose}>
        <Select
          id="token-drag"
          label="Dragging a picture out of Corvane gives"
          hint="Of a player character, an NPC or a monster."
          value={settings.drag}
          options={DRAGS}
          onChange={(drag) => change({ drag })}
        />
        <div className="field-pair">
          <Slider
            id="tokens-size"
            label={`Size of new tokens: ${settings.size} px`}
            min={TOKEN_SIZE_MIN}
            max={TOKEN_SIZE_MAX}
            step={64}
            value={settings.size}
            onChange={(size) => change({ size })}
          />
          <Slider
            id="tokens-width"
            label={`Their border: ${settings.width}%`}
            min={TOKEN_WIDTH_MIN}
            max={TOKEN_WIDTH_MAX}
            step={0.5}
            value={settings.width}
            onChange={(width) => change({ width })}
          />
        </div>
        {TOKEN_TYPES.map((type) => (
          <div key={type} className="field-pair">
            <Select
              id={`token-border-${type}`}
              label={`${TYPE_LABELS[type]} border`}
              value={settings.types[type].border}
              options={BORDERS}
              onChange={(border) => changeType(type, { border })}
            />
            <ColourChoice
              label={`${TYPE_LABELS[type]} tint`}
              value={settings.types[type].tint}
              none="None"
              first={FIRST_TINT}
              disabled={settings.types[type].border === 'none'}
              onChange={(tint) => changeType(type, { tint })}
            />
          </div>
        ))}
        <p className="hint">A card whose token you edited keeps its own look.</p>
      </SettingsForm>
    </Dialog>
  );
}
