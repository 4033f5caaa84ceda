import { Tabs } from '@renderer/kit';
import { type ComponentType, useId, useMemo, useState } from 'react';
import { AttacksTable } from './AttacksTable';
import { Senses, Training } from './Background';
import { DefensesTab, DetailsTab } from './BlockFields';
import { Classes } from './Classes';
import { CompanionsTab } from './CompanionsTab';
import { FeaturesTab } from './FeaturesTab';
import { Figures } from './Figures';
import { Recovery } from './Recovery';
import { Scores } from './Scores';
import { Skills } from './Skills';
import { SpellSlots } from './SpellSlots';
import { SpellsTab } from './SpellsTab';
import { State } from './State';
import { CreatureContext, type OpenCreature } from './useCreature';
import { Vitals } from './Vitals';

const TABS: Record<string, ComponentType> = {
  Actions: AttacksTable,
  Spells: SpellsTab,
  'Features & traits': FeaturesTab,
  Extras: CompanionsTab,
  Defenses: DefensesTab,
  Details: DetailsTab,
};
const CHOICES = Object.keys(TABS).map((value) => ({ value, label: value }));

/**
 * Every number of a creature, each changed where it stands: the sheet of a player character, and the
 * editor of any other stat block. Left is looked up, right is played.
 */
export function CreatureSheet({ sheet, fieldId, updateFromNewest }: OpenCreature) {
  const id = useId();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the two ways to the card stay the same
  const open = useMemo(() => ({ sheet, fieldId, updateFromNewest }), [sheet]);
  const isPc = sheet.entity.type === 'PC';
  const [tab, setTab] = useState('Actions');
  const Tab = TABS[tab]!;
  return (
    <CreatureContext.Provider value={open}>
      <div className="play-host">
        <div className="play">
          <div className="look-up">
            {isPc && <Classes />}
            <Scores />
            <Figures />
            <Skills />
            <Senses />
            <Training />
            <SpellSlots />
          </div>
          <div className="in-play">
            <Vitals />
            {isPc && <Recovery />}
            <State />
            <section className="block tabbed" aria-labelledby={id}>
              <span id={id} className="sr">
                {tab}
              </span>
              <Tabs label="Stat block sections" value={tab} choices={CHOICES} onChange={setTab} />
              <Tab />
            </section>
          </div>
        </div>
      </div>
    </CreatureContext.Provider>
  );
}
