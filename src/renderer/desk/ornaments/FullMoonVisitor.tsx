/** Somebody small who cannot bear a dark desk under a full moon. */
export function FullMoonVisitor() {
  return (
    <svg className="visitor" viewBox="0 0 60 90" width="68" height="102" aria-hidden="true">
      {/* the raised arm with its taper */}
      <path d="M20 44C14 40 11 35 10 29" stroke="#2f6b4f" strokeWidth="6" strokeLinecap="round" />
      <circle cx="10" cy="27" r="3.2" fill="#e9bd94" />
      <path d="M9.4 27V12" stroke="#f3e7cc" strokeWidth="2.6" strokeLinecap="round" />
      <path
        className="visitor-flame"
        d="M9.4 1C12 5 13 7 12.2 9.4a3 3 0 0 1-5.6 0C5.8 7 6.8 5 9.4 1z"
        fill="#ffc74d"
      />
      {/* breeches, and feet that never knew a shoe */}
      <path d="M23 62h7v16h-7zM32 62h7v16h-7z" fill="#6b4a2a" />
      <path
        d="M14 84c0-6 9-8 16-6v8H17c-2 0-3-1-3-2zM32 78c8-2 16 0 16 6 0 1-1 2-3 2H32z"
        fill="#e9bd94"
      />
      <path
        d="M19 79l-2-3M22 78l-1-3M25 77.5l0-3M37 77.5l0-3M40 78l1-3M43 79l2-3"
        stroke="#5a3a1e"
        strokeWidth="1.4"
        strokeLinecap="round"
      />
      <path d="M20 42c4-4 18-4 22 0l3 23c-8 3-20 3-28 0z" fill="#2f6b4f" />
      <path d="M31 40v26" stroke="#e2b45c" strokeWidth="2" />
      <path d="M41 44c5 4 6 9 5 15" stroke="#2f6b4f" strokeWidth="6" strokeLinecap="round" />
      <circle cx="46" cy="61" r="3" fill="#e9bd94" />
      <circle cx="31" cy="27" r="13" fill="#f0c9a0" />
      <path
        d="M18 27c-3-8 1-15 7-15 1-4 8-5 10-1 6-1 11 6 9 15-2-3-3-5-6-6-2 2-5 1-6-1-3 3-7 3-8 1-3 1-5 4-6 7z"
        fill="#5a3a1e"
      />
      <circle cx="26.5" cy="28" r="1.5" fill="#2a180c" />
      <circle cx="35.5" cy="28" r="1.5" fill="#2a180c" />
      <path
        d="M27 33c2 2.6 6 2.6 8 0"
        fill="none"
        stroke="#8f4a2a"
        strokeWidth="1.5"
        strokeLinecap="round"
      />
    </svg>
  );
}
