import './styles/index.css';
import { createRoot } from 'react-dom/client';
import { startLook } from './shell/look/startLook';
import { installScreenStyle } from './shell/styles/screenStyle';
import { startPage } from './shell/windows/page';
import { ScreenRouter } from './shell/windows/ScreenRouter';

startLook();
installScreenStyle();
startPage();
createRoot(document.getElementById('root')!).render(<ScreenRouter />);
