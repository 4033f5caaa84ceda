import type { CSSProperties, ReactNode } from 'react';

interface TarotCardProps {
  numeral?: string;
  art: ReactNode;
  title: string;
  subtitle?: string;
  footer?: string;
  /** What the card stands for is over. */
  dimmed?: boolean;
  /** A breath of this colour lies behind the art. */
  colour?: string;
  onClick?: () => void;
  /** What a click does, for a screen reader. */
  label?: string;
}

/** A playing card, laid on the table. */
export function TarotCard({
  numeral,
  art,
  title,
  subtitle,
  footer,
  dimmed,
  colour,
  onClick,
  label,
}: TarotCardProps) {
  const shared = {
    className: dimmed ? 'tarot is-dimmed' : 'tarot',
    style: { '--sc': colour } as CSSProperties,
  };
  const face = (
    <>
      {numeral && <span className="numeral">{numeral}</span>}
      {art}
      <b title={title}>{title}</b>
      {subtitle && <span>{subtitle}</span>}
      {footer && <i>{footer}</i>}
    </>
  );
  if (!onClick) return <div {...shared}>{face}</div>;
  return (
    <button type="button" {...shared} aria-label={label} onClick={onClick}>
      {face}
    </button>
  );
}
