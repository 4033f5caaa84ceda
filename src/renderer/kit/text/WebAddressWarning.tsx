import { hasWebAddress } from '@shared/basics/webAddress';

/** Stands under what the AI wrote, `of`, while that holds a web address. */
export function WebAddressWarning({ of }: { of: unknown }) {
  if (!hasWebAddress(JSON.stringify(of) ?? '')) return null;
  return (
    <p
      className="problem"
      role="alert"
      title="An AI can make an address up. Open only those you know."
    >
      There is a web address in this text. Do you know it?
    </p>
  );
}
