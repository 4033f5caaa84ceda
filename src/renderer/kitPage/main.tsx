import '../styles/index.css';
import '../styles/kitPage.css';
import { applyZoom, readTextSize } from '@renderer/shell/look/textSize';
import { createRoot } from 'react-dom/client';
import { KitPage } from './KitPage';
import { startSampleCore } from './sampleCore';

startSampleCore();
applyZoom(readTextSize());
createRoot(document.getElementById('root')!).render(<KitPage />);
