import '../styles/index.css';
import '../styles/kitPage.css';
import { createRoot } from 'react-dom/client';
import { KitPage } from './KitPage';

createRoot(document.getElementById('root')!).render(<KitPage />);
