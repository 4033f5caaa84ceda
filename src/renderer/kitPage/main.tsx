import '../styles/index.css';
import '../styles/kitPage.css';
import { selectKeys } from '@renderer/kit/fields/selectKeys';
import { handOnFocus } from '@renderer/kit/handOnFocus';
import { textareaKeys } from '@renderer/kit/text/textareaKeys';
import { declaredScreens } from '@renderer/shell/screens';
import { applyZoom, readTextSize } from '@renderer/store/preferences/textSize';
import { setScreens } from '@renderer/store/screens';
import { createRoot } from 'react-dom/client';
import { KitPage } from './KitPage';
import { startSampleCore } from './sampleCore';

setScreens(declaredScreens);
startSampleCore();
handOnFocus();
document.addEventListener('keydown', textareaKeys);
document.addEventListener('keydown', selectKeys);
applyZoom(readTextSize());
createRoot(document.getElementById('root')!).render(<KitPage />);
