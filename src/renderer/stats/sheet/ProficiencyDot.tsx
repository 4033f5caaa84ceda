const TITLES = { none: 'Not proficient', proficient: 'Proficient', expertise: 'Expertise' };

interface ProficiencyDotProps {
  /** The save or skill. */
  label: string;
  state: keyof typeof TITLES;
  onClick: () => void;
}

/** Filled for proficiency, with a ring around it for expertise. */
export function ProficiencyDot({ label, state, onClick }: ProficiencyDotProps) {
  return (
    <button
      type="button"
      className={`prof is-${state}`}
      aria-label={`${label}: ${TITLES[state].toLowerCase()}`}
      aria-pressed={state !== 'none'}
      title={TITLES[state]}
      onClick={onClick}
    />
  );
}
