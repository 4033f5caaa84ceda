import '../styles/index.css';
import '../styles/kitPage.css';
import { selectKeys } from '@renderer/kit/fields/selectKeys';
import { textareaKeys } from '@renderer/kit/text/textareaKeys';
import { applyZoom, readTextSize } from '@renderer/shell/look/textSize';
import { createRoot } from 'react-dom/client';
import { KitPage } from './KitPage';
import { startSampleCore } from './sampleCore';

startSampleCore();
document.addEventListener('keydown', textareaKeys);
document.addEventListener('keydown', selectKeys);
applyZoom(readTextSize());
createRoot(document.getElementById('root')!).render(<KitPage />);
