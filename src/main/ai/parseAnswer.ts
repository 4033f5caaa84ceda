/** Answers have some ten lists and objects within each other. Thousands would stop whoever reads them. */
const MOST_DEPTH = 100;

/** As `JSON.parse`, for what a service wrote. */
export function parseAnswer(json: string): ReturnType<typeof JSON.parse> {
  let depth = 0;
  for (let at = 0; at < json.length; at++) {
    const sign = json[at];
    if (sign === '"') at = endOfText(json, at);
    else if (sign === '[' || sign === '{') depth++;
    else if (sign === ']' || sign === '}') depth--;
    if (depth > MOST_DEPTH) throw new SyntaxError('Too many lists within each other');
  }
  return JSON.parse(json);
}

/** A picture is one text of millions of letters: they aren't looked at one by one. */
function endOfText(json: string, from: number): number {
  let end = from;
  let before: number;
  do {
    end = json.indexOf('"', end + 1);
    if (end < 0) return json.length;
    before = end;
    while (json[before - 1] === '\\') before--;
  } while ((end - before) % 2 === 1);
  return end;
}
