import type { RequestAnswer, RequestInput, RequestName } from '@shared/requests';

/** The input of a request; requests that take none are sent without. */
export type Input<Name extends RequestName> =
  undefined extends RequestInput<Name> ? [input?: RequestInput<Name>] : [input: RequestInput<Name>];

/** The value of an answer; `null` for a request that only does something. */
export type Answered<Name extends RequestName> =
  undefined extends RequestAnswer<Name> ? null : RequestAnswer<Name>;

/**
 * Sends one request to the core and gives the answer's value, or fails with its sentence. It shows
 * and reloads nothing: screens mostly want `act` or `query` of `useWindow`.
 */
export async function callChannel<Name extends RequestName>(
  channel: Name,
  ...[input]: Input<Name>
): Promise<Answered<Name>> {
  const answer = await window.corvane.invoke(channel, input);
  if (!answer.ok) throw new Error(answer.error);
  return (answer.value ?? null) as Answered<Name>;
}
