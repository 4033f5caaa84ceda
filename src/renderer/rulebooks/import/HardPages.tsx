import { useOnce } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import type { AiAskedView } from '@shared/ai/requests';
import { listed } from '@shared/basics/listed';
import { PAGE_PICTURE } from '@shared/rulebooks/readCosts';
import { countOf } from './kinds';
import { PricedButton } from './PricedButton';
import { lookAgain } from './useImportView';

interface HardPagesProps {
  path: string;
  pages: readonly number[];
  asked: AiAskedView | null;
}

const MOST_NAMED = 12;

/** The pages of a scanned book that this computer could hardly read, and what it costs to have them read. */
export function HardPages({ path, pages, asked }: HardPagesProps) {
  const [read, isBusy] = useOnce(async () => {
    await query('homebrew:readPages', { path, pages: [...pages] });
    await lookAgain();
  });
  const { sent, received } = PAGE_PICTURE;
  const size = { sent: sent * pages.length, received: received * pages.length };
  const named = pages.slice(0, MOST_NAMED).map(String);
  const more = pages.length - named.length;
  return (
    <li>
      <div>
        <b>{countOf(pages.length, 'page')} hard to read</b>
        <p>
          {pages.length === 1 ? 'Page' : 'Pages'}{' '}
          {listed(more > 0 ? [...named, `${more} more`] : named)}: faded print, small type or
          stains.
        </p>
      </div>
      <PricedButton
        title="The AI reads them from their pictures, and its text takes the place of what was read here."
        size={size}
        asked={asked}
        disabled={isBusy}
        onClick={read}
      >
        Read with AI
      </PricedButton>
    </li>
  );
}
