import { WindowTools } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import type { SurroundingSetting } from '@shared/calendar/surroundings/settings';
import type { DeskWindowProps } from '../deskKind';
import { LocationMenu, RerollMenu } from './SurroundingsMenus';
import { SurroundingsText } from './SurroundingsText';

interface SurroundingsFields {
  setting: SurroundingSetting | null;
  settingAt: string;
  another: number;
  tempRoll: number;
}

/** What the party sees, hears, smells and should wear. */
export function SurroundingsWindow({ fields, update }: DeskWindowProps<SurroundingsFields>) {
  const party = useAnswer('desk:partyPlace');
  if (!party) return null;
  const { land, locationId } = party;
  const { another, tempRoll } = fields;
  // A choice counts only in the place it was made for.
  const kept = fields.settingAt === locationId ? fields.setting : null;
  return (
    <>
      <WindowTools>
        <LocationMenu
          kept={kept}
          land={land}
          onChoose={(setting) => update({ setting, settingAt: setting ? locationId : '' })}
        />
        <RerollMenu
          onReroll={({ lines, weather }) =>
            update({ another: another + Number(lines), tempRoll: tempRoll + Number(weather) })
          }
        />
      </WindowTools>
      <SurroundingsText
        setting={kept ?? land?.setting ?? 'countryside'}
        another={another}
        roll={tempRoll}
      />
    </>
  );
}
