import { clockForms } from './clockForms';

/** A clock text in three lengths; the bar it stands in shows the one that it has room for. */
export function ClockText({ text }: { text: string }) {
  const { long, middle, short } = clockForms(text);
  return (
    <>
      <span className="ct-long">{long}</span>
      <span className="ct-middle">{middle}</span>
      <span className="ct-short">{short}</span>
    </>
  );
}
