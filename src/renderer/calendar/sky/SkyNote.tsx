/** A row of small words below a picture of the sky. The last ones go when there is no room for them. */
export function SkyNote({ parts }: { parts: readonly string[] }) {
  return (
    <p className="sky-note">
      {parts.map((part, at) => (
        <span key={part}>
          {at > 0 && <>&nbsp;· </>}
          {part}
        </span>
      ))}
    </p>
  );
}
