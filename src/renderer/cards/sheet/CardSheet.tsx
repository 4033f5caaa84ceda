import { CardTextContext } from '@renderer/calendar/dateWords/CardTextContext';
import { Button, ScreenHeader, SecretsFromContext, Tabs } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import type { SheetView } from '@shared/cards/sheet';
import type { EntityType } from '@shared/store/cardTypes';
import { Sparkles } from 'lucide-react';
import { useId, useMemo, useState } from 'react';
import { TypeSelect } from '../TypeSelect';
import { AroundBuilding, BuildingSign, LocationSign } from './AroundBuilding';
import { CompactTop } from './CompactTop';
import { fillEntry } from './fillEntry';
import { CardMarks, CardNameField, StateMarks, TypeBadge } from './identity';
import { MoreButton } from './MoreButton';
import { PicturePanel } from './panels/PicturePanel';
import { firstTab, sheetTabs, tabsOf } from './tabs/sheetTabs';
import { useCompact } from './useCompact';
import { useReading } from './useReading';
import { SheetContext, sheetId } from './useSheet';

interface CardSheetProps {
  sheet: SheetView;
  /** Inside another window or panel, without a top bar of its own. */
  embedded?: boolean;
}

/** Everything about one card. Draw it with the card's id as its key: the open tab belongs to the card. */
export function CardSheet({ sheet, embedded = false }: CardSheetProps) {
  const { id: cardId, type } = sheet.entity;
  const instance = useId();
  const id = embedded ? sheetId(cardId) + instance : sheetId(cardId);
  const open = useMemo(() => ({ sheet, id }), [sheet, id]);
  const { page, isCompact } = useCompact(embedded);
  useReading(page, embedded);

  // A card that becomes another type opens anew, and where it was when that is undone.
  const [chosen, setChosen] = useState<{ type: EntityType; tab: string | null }>(() => ({
    type,
    tab: embedded ? null : useWindow.getState().sheetTab,
  }));
  const choices = tabsOf(sheet);
  const again = chosen.type === type && choices.find(({ value }) => value === chosen.tab);
  const tab = again ? again.value : firstTab(sheet);
  const choose = (tab: string) => {
    setChosen({ type, tab });
    if (!embedded) useWindow.setState({ sheetTab: tab }); // Back leads to it
  };
  const tabs = (
    <Tabs
      label="Sheet sections"
      className="sheet-tabs"
      value={tab}
      choices={choices}
      onChange={choose}
    />
  );

  const fill = fillEntry(sheet.entity);
  const { Body, Beside } = sheetTabs[tab]!;
  // The row is as high for every tab, so nothing jumps.
  const hasRoomBeside = choices.some(({ value }) => sheetTabs[value]!.Beside);
  const Page = embedded ? 'section' : 'main';
  return (
    <SheetContext.Provider value={open}>
      <AroundBuilding>
        {!embedded && (
          <ScreenHeader
            title={
              <>
                <TypeBadge card={sheet.entity} />
                <h1 className="screen-title">{sheet.entity.name}</h1>
              </>
            }
          >
            <Button
              look="bar"
              icon={Sparkles}
              aria-label={fill.label}
              title={fill.hint}
              onClick={fill.onClick}
            >
              <span className="fill-words">{fill.label}</span>
            </Button>
            <MoreButton />
          </ScreenHeader>
        )}
        <Page
          ref={page}
          className="sheet-page parchment-sheet"
          aria-label={sheet.entity.name}
          data-compact={isCompact || undefined}
        >
          {type === 'BUILDING' && <BuildingSign marks={!embedded && <StateMarks />} />}
          {type === 'LOCATION' && <LocationSign marks={!embedded && <StateMarks />} />}
          {type !== 'BUILDING' && type !== 'LOCATION' && (
            <div className="identity">
              <TypeSelect
                id={`${id}-type`}
                card={sheet.entity}
                label={<span className="sr">Card type</span>}
              />
              <CardNameField className="name" />
              {!embedded && <StateMarks />}
            </div>
          )}
          {isCompact && <CompactTop tabs={tabs} />}
          {!isCompact && embedded && (
            <div className="sheet-bar">
              <CardMarks />
              {tabs}
              <MoreButton embedded />
            </div>
          )}
          {!isCompact && !embedded && !hasRoomBeside && tabs}
          {(Beside || (hasRoomBeside && !isCompact && !embedded)) && (
            <div className="tabs-beside">
              {!isCompact && !embedded && tabs}
              {Beside && <Beside />}
            </div>
          )}
          <CardTextContext entityId={cardId} entityName={sheet.entity.name}>
            <SecretsFromContext value={type === 'HANDOUT' ? sheet.entity : undefined}>
              <Body picture={!isCompact && <PicturePanel />} openTab={choose} />
            </SecretsFromContext>
          </CardTextContext>
        </Page>
      </AroundBuilding>
    </SheetContext.Provider>
  );
}
