/** What stands on the land takes on some of the hour's own light. */
export interface SceneColours {
  /** A fixed colour in that light. */
  tone: (colour: string) => string;
  stone: string;
  stoneLit: string;
  stoneDark: string;
  wall: string;
  back: string;
  roof: string;
  roofLit: string;
  slate: string;
  slateLit: string;
  flag: string;
  leaf: string;
  leafLit: string;
  /** The edge of roofs under snow. */
  snowEdge: { stroke: string; strokeWidth: number; strokeLinejoin: 'round' } | undefined;
}

interface TownProps {
  c: SceneColours;
  smoke: number;
}

const GOLD = '#f0c24e';
/** The ground on which the houses stand. */
const FOOT = 104;

const MERLONS = Array.from({ length: 29 }, (_, i) => `M${44 + i * 3.9} 93v-2.2h2.3V93z`).join('');
const STONES = Array.from(
  { length: 30 },
  (_, i) => `M${45.5 + i * 3.7} ${[95.6, 98.2, 100.8][(i * 7) % 3]}h${1.6 + (i % 3) * 0.5}`,
).join('');
const BUSHES = [
  [42.5, 3.8],
  [38.6, 2.7],
  [158.5, 3.8],
  [162.6, 2.7],
  [88.6, 1.9],
  [111.6, 1.9],
] as const;
/** Roofs behind roofs make a town of a few houses. */
const BACK_ROOFS = Array.from({ length: 17 }, (_, i) => {
  const x = 55 + i * 5.4;
  const top = 80 - ((i * 5) % 7) - (1 - Math.abs(x - 100) / 48) * 5;
  const half = 2.4 + ((i * 3) % 5) * 0.4;
  return `M${x} 100V${top}l${half} ${-3.4 - ((i * 4) % 3)}l${half} 4V100z`;
}).join('');

/** The walled town, drawn from its back to its gate. */
export function Town({ c, smoke }: TownProps) {
  return (
    <>
      <path d={BACK_ROOFS} fill={c.back} />
      <path
        d="M73.5 67q2.6-2.6.4-5.4t1.8-6.6M127.6 69q2.4-2.4.6-5t1.6-5.8"
        {...{ fill: 'none', stroke: '#e9e2d2', strokeLinecap: 'round', opacity: smoke }}
      />
      <House c={c} x={57} w={12} top={84} tip={75.5} slope={3} />
      <House c={c} x={131.5} w={11.5} top={83} tip={72.5} />
      <House c={c} x={67.5} w={11} top={79.5} tip={68} />
      <path d="M72.6 72v-4.6h1.9v5.5z" fill={c.stoneDark} />
      <House c={c} x={119} w={13} top={81} tip={72} slope={3.2} isSlate />
      <path d="M126.8 74v-4.4h1.8V74z" fill={c.stoneDark} />
      <Tower c={c} x={95.5} w={9} top={63} tip={42.5} />
      <path d="M94 74h12v1.3H94z" fill={c.stoneLit} opacity=".8" />
      <circle cx="100" cy="37.4" r="1.3" fill={GOLD} />
      <path
        d="M100 34.6v5.6M97.2 37.4h5.6M98 35.4l4 4M102 35.4l-4 4"
        stroke={GOLD}
        strokeWidth=".45"
      />
      <House c={c} x={82} w={36} top={87} tip={76.5} slope={5.5} eaves={1.3} />
      <path d="M89 82.8l2.2-2.6 2.2 2.6zM106.6 82.8l2.2-2.6 2.2 2.6z" fill={c.stoneLit} />
      <path d={`M44 105.5V93h112.5v12.5z${MERLONS}`} fill={c.wall} />
      <path d="M44 92.8h112.5v.8H44z" fill={c.stoneLit} opacity=".75" />
      <path d="M44 102.5h112.5v3H44z" fill={c.stoneDark} opacity=".45" />
      <path d={STONES} stroke={c.stoneDark} strokeWidth=".45" opacity=".55" />
      <Tower c={c} x={46} w={8} top={76} tip={63} />
      <Tower c={c} x={146.5} w={8} top={76} tip={63} />
      <path d="M50 60.4q3-1.1 4.5.2t3.7 0l-1.5 1.5 1.3 1.7q-2.3.8-3.9-.4t-4.1 0z" fill={c.flag} />
      <Gate c={c} />
      {BUSHES.map(([x, r]) => (
        <g key={x}>
          <path d={`M${x - r} 106a${r} ${r} 0 0 1 ${r * 2} 0z`} fill={c.leaf} />
          <path
            d={`M${x} ${106 - r * 0.95}a${r} ${r} 0 0 1 ${r * 0.95} ${r * 0.95}h${-r * 0.6}q0 ${-r * 0.6} ${-r * 0.35} ${-r * 0.95}z`}
            fill={c.leafLit}
            opacity=".55"
          />
        </g>
      ))}
    </>
  );
}

function Gate({ c }: { c: SceneColours }) {
  return (
    <>
      <path d="M92 105.5V88.5h16v17z" fill={c.stone} />
      <path d="M102.8 105.5V88.5h5.2v17z" fill={c.stoneLit} />
      <path d="M91.3 89v-3h2.5v1.4h2.5V86h2.5v1.4h2.4V86h2.5v1.4h2.5V86h2.5v3z" fill={c.stoneLit} />
      <path d="M96 105.5v-7.3a4 4.2 0 0 1 8 0v7.3z" fill="#15100c" />
      <path
        d="M97.7 105.5V95M100 105.5V94.2M102.3 105.5V95M96.1 98.2h7.8M96 101.5h8"
        stroke={c.stoneDark}
        strokeWidth=".45"
      />
    </>
  );
}

interface HouseProps {
  c: SceneColours;
  x: number;
  w: number;
  /** Of its walls. */
  top: number;
  /** Of its roof. */
  tip: number;
  /** How far the roof leans in at both ends; without it, one sees its gable. */
  slope?: number;
  eaves?: number;
  isSlate?: boolean;
}

/** Walls under a steep roof. Their right side faces the light. */
function House({ c, x, w, top, tip, slope, eaves = 0.9, isSlate }: HouseProps) {
  const right = x + w;
  const middle = x + w / 2;
  const [shade, light] = isSlate ? [c.slate, c.slateLit] : [c.roof, c.roofLit];
  const [left, end, low] = [x - eaves, right + eaves, top + 0.3];
  const [from, to] = slope ? [x + slope, right - slope] : [middle, middle];
  return (
    <>
      <path d={`M${x} ${FOOT}V${top}H${right}V${FOOT}z`} fill={c.stone} />
      <path d={`M${right - w * 0.36} ${FOOT}V${top}H${right}V${FOOT}z`} fill={c.stoneLit} />
      <path d={`M${x} ${top}H${right}v.9H${x}z`} fill={c.stoneDark} opacity=".7" />
      <path
        d={`M${left} ${low}L${from} ${tip}H${to}L${end} ${low}z`}
        fill={shade}
        {...c.snowEdge}
      />
      <path
        d={`M${to} ${tip}L${end} ${low}H${slope ? right - slope * 1.6 : middle + w * 0.06}z`}
        fill={light}
      />
    </>
  );
}

function Tower({ c, x, w, top, tip }: Omit<HouseProps, 'slope' | 'eaves' | 'isSlate'>) {
  const wide = `H${x + w + 0.7}`;
  return (
    <>
      <House c={c} x={x} w={w} top={top} tip={tip} eaves={1.1} isSlate />
      <path d={`M${x - 0.7} ${top + 0.2}${wide}v1.8H${x - 0.7}z`} fill={c.stoneLit} />
      <path d={`M${x - 0.7} ${top + 2}${wide}v.6H${x - 0.7}z`} fill={c.stoneDark} />
      <path d={`M${x + w / 2} ${tip}v-2.6`} stroke={c.stoneDark} strokeWidth=".5" />
    </>
  );
}
