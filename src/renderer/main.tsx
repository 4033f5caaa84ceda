import './styles';
import { createRoot } from 'react-dom/client';
import { declaredScreens } from './shell/screens';
import { PhoneBackChip } from './shell/site/PhoneBackChip';
import { SignInGate } from './shell/site/SignInGate';
import { installScreenStyle } from './shell/styles/screenStyle';
import { startPage } from './shell/windows/page';
import { ScreenRouter } from './shell/windows/ScreenRouter';
import { watchLeftAlone } from './store/leftAlone';
import { applyPhoneLayout, phoneLayout } from './store/phoneLayout';
import { startLook } from './store/preferences/startLook';
import { setScreens } from './store/screens';
import { IS_WEB } from './store/site';

setScreens(declaredScreens);
applyPhoneLayout();
startLook();
watchLeftAlone();
installScreenStyle();
startPage();
const root = createRoot(document.getElementById('root')!);
if (IS_WEB) void showFromSite();
else root.render(<ScreenRouter />);

/** The screens have a door before them, and on a phone a form of their own. */
async function showFromSite(): Promise<void> {
  const phone = phoneLayout ? await import('./phone/startPhone') : undefined;
  phone?.startPhone();
  root.render(
    <SignInGate>
      <ScreenRouter phone={phone?.phoneParts} />
      <PhoneBackChip />
    </SignInGate>,
  );
}
