import type { TimerSound } from './timerRun';

type Tone = [wave: OscillatorType, hertz: number, at: number, seconds: number, loudest: number];

const strike = (at: number): Tone[] => [
  ['sine', 1320, at, 1.4, 0.25],
  ['sine', 2640, at, 0.6, 0.08],
  ['sine', 3960, at, 0.3, 0.04],
];
const SOUNDS: Record<TimerSound, Tone[]> = {
  off: [],
  chime: [
    ['sine', 880, 0, 0.9, 0.3],
    ['sine', 660, 0.35, 1.2, 0.3],
  ],
  bell: [...strike(0), ...strike(0.5)],
  beeper: [0, 0.22, 0.44, 0.9, 1.12, 1.34].map((at) => ['square', 1760, at, 0.14, 0.08]),
};
const SILENT = 0.0001;

let timerAudio: AudioContext | undefined;

/** Without loudspeakers nothing is heard, and nothing else goes wrong. */
export function playTimerSound(sound: TimerSound): void {
  if (sound === 'off') return;
  try {
    timerAudio ??= new AudioContext();
    // A browser puts it to sleep while nobody has pressed anything on the page.
    void timerAudio.resume().catch(() => undefined);
    for (const tone of SOUNDS[sound]) playTone(timerAudio, tone);
  } catch {
    // The window says by itself that the time is up.
  }
}

function playTone(audio: AudioContext, [wave, hertz, at, seconds, loudest]: Tone): void {
  const start = audio.currentTime + at;
  const tone = audio.createOscillator();
  const volume = audio.createGain();
  tone.type = wave;
  tone.frequency.value = hertz;
  volume.gain.setValueAtTime(SILENT, start);
  volume.gain.exponentialRampToValueAtTime(loudest, start + 0.01);
  volume.gain.exponentialRampToValueAtTime(SILENT, start + seconds);
  tone.connect(volume).connect(audio.destination);
  tone.start(start);
  tone.stop(start + seconds + 0.05);
}
