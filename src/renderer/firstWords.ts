import './styles/shared.css';
import './styles/screens/start.css';

/** Reading the screens keeps the page busy, so the main window draws its first words before. */
const hasFirstWords = document.documentElement.dataset.window === 'main' && !document.hidden;
if (hasFirstWords) requestAnimationFrame(() => setTimeout(readScreens));
else void readScreens();

function readScreens() {
  return import('./main');
}
