import { useUnits } from '@renderer/store/useWindow';
import { metricText } from '@shared/basics/units';
import { rulesBlocks } from '@shared/reference/rulesBlocks';
import { useMemo } from 'react';
import { RulesText } from './RulesText';

interface RulesPageProps {
  text: string;
  /** The title of what is shown. */
  self?: string;
}

/** Dice, DCs and distances: what is looked for in a rule, so it stands out and doesn't break. */
const FIGURES =
  /(?<!\*)\b(DC \d+|\d+d\d+(?: ?[+−-] ?\d+)?|\d[\d,.]*[ -](?:feet|foot|ft\.|miles?|km|m)(?![a-z]))/g;

/** A text of the rules as a page: paragraphs, headings and tables. */
export function RulesPage({ text, self }: RulesPageProps) {
  const units = useUnits();
  const blocks = useMemo(() => rulesBlocks(metricText(text, units)), [text, units]);
  return blocks.map((block, at) => {
    const key = at; // blocks have nothing but their place
    if (block.kind === 'head') return <h4 key={key}>{block.text}</h4>;
    if (block.kind === 'list') {
      return (
        <ul key={key}>
          {block.items.map((item) => (
            <li key={item}>
              <RulesText self={self}>{marked(item)}</RulesText>
            </li>
          ))}
        </ul>
      );
    }
    if (block.kind === 'table') return <RulesTable key={key} {...block} />;
    return (
      <p key={key} className={at === 0 && !block.lead ? 'lead' : undefined}>
        {block.lead && <b className="in">{block.lead}</b>}
        <RulesText self={self}>{marked(block.text)}</RulesText>
      </p>
    );
  });
}

const marked = (text: string) =>
  text
    .split(/(\*\*[^*]+\*\*)/)
    .map((part, at) => (at % 2 === 1 ? part : part.replace(FIGURES, '**$1**')))
    .join('');

/** Scrolls sideways by itself where it is wider than its window; its first column stays. */
function RulesTable({ heads, rows }: { heads: string[]; rows: string[][] }) {
  return (
    <div className="rules-table-box">
      <table className="table rules-table">
        <thead>
          <tr>
            {heads.map((head, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a table may have two empty heads
              <th key={at}>{head}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((cells, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: rows have nothing but their place
            <tr key={at}>
              {heads.map((_, at) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: as above
                <td key={at}>
                  <RulesText>{cells[at] ?? ''}</RulesText>
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
