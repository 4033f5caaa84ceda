/** The steps of every clock, in minutes. */
const CLOCK_STEP = 15;
const CLOCK_HOUR_STEP = 60;

/** The step buttons around a time: two before it, two after. */
export const STEPS_BACK = [
  { deltaMin: -CLOCK_HOUR_STEP, label: '−1 h', name: 'Back one hour' },
  { deltaMin: -CLOCK_STEP, label: '−15 min', name: 'Back 15 minutes' },
];
export const STEPS_ON = [
  { deltaMin: CLOCK_STEP, label: '+15 min', name: 'On 15 minutes' },
  { deltaMin: CLOCK_HOUR_STEP, label: '+1 h', name: 'On one hour' },
];
