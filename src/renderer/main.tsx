import './styles/index.css';
import { createRoot } from 'react-dom/client';

createRoot(document.getElementById('root')!).render(<main className="start">Corvane</main>);
