import { glide, Icon } from '@renderer/kit';
import type { PrepView } from '@shared/sessions/prep';
import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { isFilled, PREP_SECTIONS, usePrepSectionOrder } from './prepSections';

/** The way through the page, and how much of it is filled. */
export function Steps({ prep }: { prep: PrepView }) {
  const order = usePrepSectionOrder();
  const filled = order.filter((section) => isFilled(section, prep));
  const part = `${(filled.length / order.length) * 100}%`;
  return (
    <nav className="prep-steps" aria-label="Your one page">
      <h2>Your one page</h2>
      {order.map((section, at) => (
        <button key={section} type="button" onClick={() => goToSection(`prep-${section}`)}>
          {filled.includes(section) ? <Icon icon={Check} /> : <i>{at + 1}</i>}
          {PREP_SECTIONS[section].name}
        </button>
      ))}
      <div className="progress" style={{ '--v': part } as CSSProperties} aria-hidden="true" />
      <p>
        {filled.length} of {order.length} sections filled
      </p>
      <OnePageTest />
    </nav>
  );
}

const FIRST_FIELD = '.prep-add, .select, textarea';

/** Ready to write there, or to add the next line. */
function goToSection(id: string): void {
  const heading = document.getElementById(id);
  heading?.scrollIntoView({ behavior: glide(), block: 'start' });
  const section = heading?.closest('section');
  section?.querySelector<HTMLElement>(FIRST_FIELD)?.focus({ preventScroll: true });
}

export function OnePageTest() {
  return (
    <div
      className="one-page"
      title="If yes, it belongs on the session page. If no, it may still be valuable worldbuilding, but it probably belongs in the world bible, not the table prep. Prep for possibilities, not player decisions. The clues, NPCs, tensions and loose threads give you enough to respond whichever way the players go."
    >
      <b>The one-page test</b>
      Can I use this in <em>the three seconds</em> between a player asking me something and me
      answering?
    </div>
  );
}
