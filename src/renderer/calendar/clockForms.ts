interface ClockForms {
  long: string;
  middle: string;
  short: string;
}

/** "12 March 1491 DR · 09:00", "12 Mar 1491 · 09:00" and "12 Mar · 09:00". */
export function clockForms(text: string): ClockForms {
  const [date = '', time] = text.split(' · ');
  const { middle, short } = shorterDates(date);
  const withTime = (shorter: string) => (time ? `${shorter} · ${time}` : shorter);
  return { long: text, middle: withTime(middle), short: withTime(short) };
}

function shorterDates(date: string): { middle: string; short: string } {
  const ofMonth = /^(\d+) (.+) (-?\d+)\b/.exec(date);
  if (ofMonth) {
    const [, day, month, year] = ofMonth;
    const short = `${day} ${month!.slice(0, 3)}`;
    return { middle: `${short} ${year}`, short };
  }
  // A festival between two months keeps its name; "Day 3" is all there is without a calendar.
  const festival = /^(?!Day \d+$)(\D+) -?\d+/.exec(date);
  return festival ? { middle: festival[0], short: festival[1]! } : { middle: date, short: date };
}
