import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { type Screen, type ScreenKey, screens, setScreens } from '@renderer/store/screens';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { useWindow } from '@renderer/store/useWindow';
import { hosts } from '../shell/hosts';
import { CardDrawer } from './card/CardDrawer';
import { MoreSheet } from './frame/MoreSheet';
import { PhoneFrame } from './frame/PhoneFrame';
import { PhoneHeader } from './frame/PhoneHeader';
import { followPhoneBack } from './phoneBack';

/** What a screen is on a phone, where it isn't just narrower. */
const OWN_FORM: Partial<Record<ScreenKey, Screen['load']>> = {
  desk: () => import('./desk/PhoneDesk').then((file) => file.PhoneDesk),
  live: () => import('./live/PhoneLive').then((file) => file.PhoneLive),
  combat: () => import('./fight/PhoneFight').then((file) => file.PhoneFight),
};

/** The parts of the frame that are others on a phone. */
export const phoneParts = { Frame: PhoneFrame, Header: PhoneHeader };

export function startPhone(): void {
  const forms = Object.entries(screens).map(([key, screen]) => {
    const load = OWN_FORM[key as ScreenKey] ?? screen.load;
    return [key, { ...screen, load }];
  });
  setScreens(Object.fromEntries(forms));
  hosts.inCampaign.push(CardDrawer, MoreSheet);
  useWindow.subscribe(({ screen, info }, before) => {
    if (screen !== before.screen || !info) usePhoneSheet.getState().close();
  });
  followPhoneBack();
  // A phone throws pages away without a word once they are out of sight.
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'hidden') void saveTypedTexts();
  });
}
