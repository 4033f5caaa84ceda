import { Tabs } from '@renderer/kit';
import { type ComponentType, useId, useState } from 'react';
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
import { ChangesContext, CreatureContext, type OpenCreature, useOpenCreature } from './useCreature';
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
export function CreatureSheet(open: OpenCreature) {
  const id = useId();
  const { creature, changes } = useOpenCreature(open);
  const { isPc } = creature;
  const [tab, setTab] = useState('Actions');
  const Tab = TABS[tab]!;
  return (
    <CreatureContext.Provider value={creature}>
      <ChangesContext.Provider value={changes}>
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
      </ChangesContext.Provider>
    </CreatureContext.Provider>
  );
}
