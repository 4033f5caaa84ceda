import { houses, windows } from './buildings';
import { clear, mix } from './colour';
import { HEIGHT, type Painting, WIDTH } from './Painting';
import { barrel, figure, lamp, person, sack } from './people';
import { grass, leafTree, pine, pines } from './plants';
import { snowcap } from './wilderness';

/* Places from outside: their doors, squares and roads. */

type Scene = (p: Painting) => void;

/** Somebody lives here: a pane of light with its bars. */
function pane(p: Painting, x: number, y: number, size = 1, light = '#ffd98a'): void {
  p.at(x, y, size, () => {
    p.glow(0, 0, 46, light, 0.5);
    p.shape('M-15 -18H15V18H-15Z', light);
    p.line('M0 -18V18M-15 -2H15', 3, '#3a2114');
    p.line('M-15 -18H15V18H-15Z', 4.4, '#3a2114');
  });
}

/** Plaster between dark beams, under a steep roof; `x` is its middle. */
function timbered(
  p: Painting,
  [x, y, size]: readonly [x: number, y: number, size: number],
  { plaster, roof, beam = '#3f2418' }: { plaster: string; roof: string; beam?: string },
): void {
  p.at(x, y, size, () => {
    p.shape('M-56 0V-84H56V0Z', plaster);
    p.shape('M-56 0V-84H-30V0Z', mix(plaster, '#1a1018', 0.3));
    p.shape('M-46 -84L0 -146L46 -84Z', mix(plaster, '#1a1018', 0.12));
    p.line(
      'M-54 0V-84H54V0M-54 -44H54M-18 -44V-84M18 -44V-84M-54 -6L-20 -42M54 -6L20 -42M-30 -84L0 -122L30 -84',
      5,
      beam,
    );
    p.line('M-66 -76L0 -152L66 -76', 10, roof);
    p.shape('M26 -118V-150H40V-102Z', mix(roof, '#000000', 0.2));
    pane(p, 0, -64, 0.62);
    pane(p, -36, -64, 0.5);
    pane(p, 36, -64, 0.5);
    pane(p, 0, -103, 0.42);
    pane(p, 32, -22, 0.56);
    p.shape('M-24 0V-26Q-12 -38 0 -26V0Z', '#6e3f24');
  });
}

function cobbles(
  p: Painting,
  top: number,
  colours: readonly [string, string],
  light: string,
): void {
  const fill = p.c.createLinearGradient(0, top, 0, HEIGHT);
  fill.addColorStop(0, colours[0]);
  fill.addColorStop(1, colours[1]);
  p.c.fillStyle = fill;
  p.c.fillRect(0, top, WIDTH, HEIGHT - top);
  for (let stone = 0; stone < 420; stone++) {
    const depth = p.random() ** 0.8;
    p.c.fillStyle = clear(light, p.random(0.05, 0.2));
    p.c.beginPath();
    p.c.ellipse(
      p.random(0, WIDTH),
      top + 3 + depth * (HEIGHT - top),
      3 + depth * 8,
      1 + depth * 2.4,
      0,
      0,
      Math.PI * 2,
    );
    p.c.fill();
  }
}

/** One can hear it from here. */
const tavernOutside: Scene = (p) => {
  p.sky(['#0f1730', '#1f3054', '#3f4f7a', '#6a6a90'], 210);
  p.stars(120, 150);
  p.c.fillStyle = '#f4eed6';
  p.crescent(560, 56, 19);
  const far = p.ridge({ y: 196, swing: 6, wave: 260, colour: '#1c2746', foot: '#273456' });
  houses(p, far, -10, 800, 34, { wall: '#1c2746', roof: '#151e3a', lit: '#ffd27a' });
  cobbles(p, 236, ['#33405e', '#141a2c'], '#c9d4f0');
  p.glow(1080, 214, 460, '#ffb050', 0.7);
  // The house: stone below, timber above, and a roof that has seen better summers.
  p.shape('M800 246V160H1360V246Z', '#6a5648');
  for (let y = 172; y < 246; y += 15)
    for (let x = 800 + (y % 2) * 14; x < 1350; x += p.random(26, 40))
      p.line(`M${x} ${y}h${p.random(12, 24)}`, 1.5, clear('#2a1d18', 0.5));
  p.shape('M784 166V74H1376V166Z', '#b99a70');
  p.line('M786 78H1374M784 162H1376M786 74V164M1374 74V164', 8, '#3a2216');
  for (let x = 846; x < 1370; x += 66) p.line(`M${x} 76V162`, 6, '#3a2216');
  for (const x of [786, 1308]) p.line(`M${x + 2} 160L${x + 60} 80`, 5, '#3a2216');
  p.shape('M752 82L842 -40H1318L1408 82Z', '#4a2c2a');
  for (let y = 6; y < 80; y += 13)
    p.line(`M${820 - y * 0.8} ${y}H${1340 + y * 0.8}`, 1.8, clear('#1a0f12', 0.6));
  for (const x of [880, 1012, 1144, 1276]) pane(p, x, 122, 0.95);
  for (const x of [866, 932, 1228, 1300]) pane(p, x, 204, 1.16);
  // The door is open.
  p.glow(1080, 210, 200, '#ffc76a', 1);
  p.shape('M1036 248V188Q1080 150 1124 188V248Z', '#3a2216');
  p.shape('M1045 248V193Q1080 163 1115 193V248Z', '#ffdf95');
  p.shape('M1045 248V193Q1054 184 1062 180V248Z', '#8a5230');
  figure(p, 1092, 247, 50, '#5a2f1e');
  p.shape('M1024 256H1136V247H1024Z', '#8a7a6a');
  // Its sign, for those who can't read.
  p.line('M1150 176H1206', 5, '#1a100d');
  p.line('M1162 176V186M1196 176V186', 2, '#1a100d');
  p.shape('M1152 186H1206V232H1152Z', '#7a3424');
  p.line('M1152 186H1206V232H1152Z', 3.4, '#e0b24a');
  p.shape('M1164 224V200H1186V224Z', '#f4e2b4');
  p.line('M1186 206Q1196 212 1186 219', 3.6, '#f4e2b4');
  p.shape('M1162 202Q1164 193 1170 197Q1175 190 1180 196Q1188 193 1188 202Z', '#ffffff');
  lamp(p, 1012, 166, 200, 0.66);
  barrel(p, 1330, 262, 0.94);
  barrel(p, 1374, 264, 0.94);
  barrel(p, 1352, 214, 0.86);
  // Two are on their way home, one is not.
  person(p, [742, 268, 0.78], {
    coat: '#7a4a34',
    hat: 'brim',
    arms: [
      [22, -76, 30, -98],
      [-20, -60, -24, -44],
    ],
  });
  person(p, [776, 268, 0.74], {
    coat: '#3f5f5a',
    hair: '#c9803f',
    arms: [
      [-22, -70, -32, -74],
      [18, -58, 18, -40],
    ],
  });
  person(p, [640, 266, 0.76], {
    coat: '#4a4468',
    hat: 'hood',
    hatColour: '#37324f',
    robe: true,
    arms: [
      [22, -60, 30, -66],
      [-18, -58, -17, -40],
    ],
  });
  lamp(p, 666, 214, 226, 0.42);
};

/** Whatever happens here is written down. */
const other: Scene = (p) => {
  p.sky(['#10182f', '#203054', '#3d4f78'], 220);
  p.stars(130, 170);
  const far = p.ridge({ y: 208, swing: 6, wave: 260, colour: '#1b2744', foot: '#26345a' });
  houses(p, far, -10, WIDTH + 10, 32, { wall: '#1b2744', roof: '#141d38', lit: '#ffd27a' });
  cobbles(p, 246, ['#37425e', '#161c2e'], '#c9d4f0');
  const stone = '#8d8a94';
  p.shape('M720 250V70H1280V250Z', stone);
  for (let y = 86; y < 250; y += 15)
    for (let x = 724 + (y % 2) * 12; x < 1268; x += p.random(30, 46))
      p.line(`M${x} ${y}h${p.random(14, 26)}`, 1.6, clear('#4a4a5c', 0.6));
  p.shape('M700 76V56H1300V76Z', '#aaa7b0');
  p.shape('M728 56L1000 -46L1272 56Z', '#77747f');
  p.shape('M786 50L1000 -30L1214 50Z', '#5f5d6a');
  p.c.fillStyle = '#d9b04f';
  p.dot(1000, 26, 19);
  p.c.fillStyle = '#f7ecd0';
  p.dot(1000, 26, 15);
  p.line('M1000 26V16M1000 26L1008 30', 2.4, '#2a1a16');
  for (const x of [760, 830, 1170, 1240]) {
    p.glow(x, 190, 70, '#ffd27a', 0.5);
    p.shape(`M${x - 19} 222V176Q${x} 152 ${x + 19} 176V222Z`, '#ffdc8f');
    p.line(`M${x} 164V222M${x - 19} 196H${x + 19}`, 3, '#4a4a5c');
    p.line(`M${x - 24} 225H${x + 24}`, 5, '#aaa7b0');
  }
  for (const x of [760, 830, 1170, 1240])
    p.shape(`M${x - 14} 132V98H${x + 14}V132Z`, x === 1170 ? '#ffdc8f' : '#46506e');
  for (const x of [912, 1088]) {
    p.shape(`M${x - 15} 250V84H${x + 15}V250Z`, '#b9b6be');
    p.shape(`M${x - 15} 250V84H${x - 4}V250Z`, '#85828e');
    p.shape(`M${x - 22} 254V242H${x + 22}V254ZM${x - 22} 92V80H${x + 22}V92Z`, '#c9c6cc');
  }
  p.glow(1000, 200, 240, '#ffc76a', 0.95);
  p.shape('M950 250V166Q1000 112 1050 166V250Z', '#55535f');
  p.shape('M958 250V170Q1000 124 1042 170V250Z', '#ffdf95');
  p.shape('M958 250V170Q968 156 982 148V250Z', '#7a4c30');
  p.shape('M920 262H1080V254H920ZM934 254H1066V247H934Z', '#b9b6be');
  person(p, [1016, 249, 0.78], {
    coat: '#7a3a34',
    hat: 'brim',
    arms: [
      [22, -60, 30, -72],
      [-18, -58, -17, -40],
    ],
  });
  p.shape('M1034 186h16v22h-16Z', '#f7ecd0');
  lamp(p, 894, 130, 168, 0.74);
  lamp(p, 1106, 130, 168, 0.74);
  // Somebody has a complaint, and a cart to go with it.
  person(
    p,
    [1150, 266, 0.8],
    {
      coat: '#4f6a52',
      hair: '#c9803f',
      arms: [
        [24, -74, 36, -90],
        [-18, -58, -17, -40],
      ],
    },
    -1,
  );
  p.at(1330, 262, 1, () => {
    p.shape('M-60 -22H58L48 -44H-52Z', '#7a4c2c');
    p.line('M58 -26L104 -8', 5, '#7a4c2c');
    for (const x of [-28, 26]) {
      p.c.strokeStyle = '#2a1810';
      p.c.lineWidth = 4;
      p.c.beginPath();
      p.c.arc(x, -13, 14, 0, Math.PI * 2);
      p.c.stroke();
      p.line(`M${x - 13} -13h26M${x} -26v26`, 2, '#2a1810');
    }
  });
  sack(p, 1300, 220, 0.8);
  sack(p, 1330, 220, 0.9, '#a3885c');
  sack(p, 1360, 220, 0.74);
};

const GOODS = ['#c4433a', '#f0b84a', '#6fa04a', '#d9803f', '#b07ad0', '#efe2c2'];

function stall(
  p: Painting,
  x: number,
  y: number,
  size: number,
  colours: readonly [string, string],
): void {
  p.at(x, y, size, () => {
    p.glow(0, -36, 90, '#ffd28a', 0.7);
    p.line('M-46 0V-66M46 0V-66', 4, '#3a2216');
    p.shape('M-50 0V-24H50V0Z', '#7a4c2c');
    p.line('M-25 0V-24M0 0V-24M25 0V-24', 2, '#3a2216');
    for (let good = 0; good < 34; good++) {
      p.c.fillStyle = GOODS[Math.floor((good % 17) / 3) % 6]!;
      p.dot(-45 + (good % 17) * 5.6, good < 17 ? -27 : -33, 3.7);
    }
    for (let stripe = 0; stripe < 8; stripe++) {
      const [a, b] = [-56 + stripe * 14, -42 + stripe * 14];
      p.shape(
        `M${a * 0.84} -82H${b * 0.84}L${b} -60Q${(a + b) / 2} -50 ${a} -60Z`,
        colours[stripe % 2],
      );
    }
  });
}

/** Market closes at dusk, or shortly after. */
const town: Scene = (p) => {
  p.sky(['#25244a', '#5f4270', '#b8647a', '#f0a06a'], 214);
  p.stars(50, 70);
  p.glow(940, 180, 320, '#ffd48a', 0.9);
  p.streaks(12, 16, 110, '#f0a08a', 0.45);
  const far = p.ridge({ y: 196, swing: 8, wave: 260, colour: '#4f3658', foot: '#6e4862' });
  houses(p, far, -10, WIDTH + 10, 24, { wall: '#4f3658', roof: '#43304e', lit: '#ffd27a' });
  p.shape('M866 204V96H896V204Z', '#4f3658');
  p.shape('M860 98L881 50L902 98Z', '#3a2844');
  windows(p, { x: 870, y: 104, width: 22, height: 40 }, '#ffd27a', 4, 0.9);
  cobbles(p, 240, ['#6a4a52', '#2f2030'], '#ffd9b0');
  const wall = { plaster: '#c09a78', roof: '#5a2f30' };
  for (const [x, size] of [
    [90, 1.02],
    [214, 0.88],
    [360, 1],
    [590, 1.06],
    [716, 0.9],
    [1130, 0.94],
    [1246, 1.08],
  ] as const)
    timbered(p, [x, 248, size], size > 0.95 ? wall : { plaster: '#a98a80', roof: '#4a3040' });
  // The gate is still open.
  p.shape('M1314 252V110H1440V252Z', '#4f4450');
  for (let x = 1310; x < 1440; x += 26) p.shape(`M${x} 112V94h15v18Z`, '#4f4450');
  for (let y = 124; y < 250; y += 15)
    for (let x = 1318 + (y % 2) * 10; x < 1440; x += 32)
      p.line(`M${x} ${y}h18`, 1.6, clear('#221a28', 0.6));
  p.glow(1384, 214, 110, '#ffc76a', 0.9);
  p.shape('M1342 252V196Q1384 154 1426 196V252Z', '#ffdca0');
  p.line(
    'M1356 180V196M1370 170V196M1384 166V196M1398 170V196M1412 180V196M1350 190H1418',
    3.4,
    '#2a1d28',
  );
  for (const x of [1364, 1402]) figure(p, x, 252, 42, '#3a2430');
  stall(p, 856, 256, 1.04, ['#c4433a', '#f4e6c4']);
  stall(p, 1010, 256, 1, ['#3f8a8a', '#f4e6c4']);
  // A lamp, and everybody who is late.
  p.line('M934 262V172', 6, '#1d1420');
  lamp(p, 934, 160, 160, 0.9);
  const crowd = [
    [776, 0.62, '#7a3a34', 1],
    [800, 0.56, '#4f6a5a', -1],
    [912, 0.62, '#3f5a7a', -1],
    [960, 0.58, '#8a5a30', 1],
    [1072, 0.62, '#6a3a5a', -1],
    [1096, 0.44, '#c9803f', -1],
    [1184, 0.6, '#3f4a5a', 1],
  ] as const;
  for (const [x, size, coat, facing] of crowd)
    person(
      p,
      [x, 267, size],
      {
        coat,
        hat: x % 3 === 0 ? 'brim' : undefined,
        robe: x % 5 === 0,
        arms: [
          [22, -60, 32, -62],
          [-17, -58, -15, -40],
        ],
      },
      facing,
    );
  barrel(p, 1190, 264, 0.5);
  barrel(p, 664, 264, 0.62);
  sack(p, 700, 266, 0.7);
};

/** A thatched cottage, its door at the left. */
function cottage(p: Painting, x: number, y: number, size: number, facing: 1 | -1 = 1): void {
  p.at(
    x,
    y,
    size,
    () => {
      p.shape('M-58 2V-38H58V2Z', '#efe0bd');
      p.shape('M-58 2V-38H-30V2Z', '#cdb78e');
      p.line('M-56 0V-38M56 0V-38M-18 0V-38M18 0V-38', 4, '#7a5432');
      p.shape('M-72 -32Q-60 -74 -36 -88H36Q60 -74 72 -32Q0 -44 -72 -32Z', '#c99a4a');
      p.shape('M-72 -32Q-60 -74 -36 -88H-14Q-34 -70 -40 -38Z', '#9a6f30');
      for (let straw = 0; straw < 34; straw++) {
        const at = p.random(-60, 60);
        p.line(`M${at * 0.62} -84L${at * 1.08} -38`, 1.2, clear('#7a5220', 0.4));
      }
      p.shape('M26 -82V-106H42V-78Z', '#9a8a7a');
      p.shape('M-48 2V-24Q-39 -32 -30 -24V2Z', '#6e3f24');
      p.shape('M-8 -10V-28H10V-10ZM30 -10V-28H48V-10Z', '#5a7a8a');
      p.line('M1 -28V-10M39 -28V-10', 2, '#efe0bd');
    },
    facing,
  );
}

/** Everybody knows whose geese they are. */
const village: Scene = (p) => {
  p.sky(['#7fb4c9', '#c4dccf', '#f7e9bf', '#fbdc9a'], 190);
  p.glow(1180, 96, 330, '#fff4cc', 1);
  p.c.fillStyle = '#fffbe8';
  p.dot(1180, 94, 17);
  p.streaks(8, 14, 80, '#fffaf0', 0.7);
  p.ridge({ y: 152, swing: 18, wave: 240, colour: '#a9c49a', foot: '#c9d29a', octaves: 2 });
  const back = p.ridge({
    y: 182,
    swing: 10,
    wave: 300,
    colour: '#8fb06a',
    foot: '#a9bf70',
    octaves: 2,
  });
  const green = { trunk: '#5a4630', leaves: '#4f7a3a', lit: '#86ab52' };
  for (let x = 20; x < WIDTH; x += p.random(50, 120))
    leafTree(p, x, back(x) + 4, p.random(34, 56), green);
  // The church keeps the hill.
  p.at(700, back(700) + 6, 1, () => {
    p.shape('M-10 0V-40H52V0Z', '#d9cdb4');
    p.shape('M-16 -38L21 -64L58 -38Z', '#8a5a44');
    p.shape('M-34 0V-66H-8V0Z', '#efe4cc');
    p.shape('M-40 -64L-21 -104L-2 -64Z', '#7a4c3a');
    p.shape(
      'M-26 -44V-54Q-21 -59 -16 -54V-44ZM4 -10V-24Q9 -29 14 -24V-10ZM28 -10V-24Q33 -29 38 -24V-10Z',
      '#5a6a7a',
    );
  });
  const near = p.ridge({
    y: 232,
    swing: 4,
    wave: 420,
    colour: '#7fa552',
    foot: '#5f8a40',
    octaves: 2,
  });
  p.shape(
    'M560 270Q760 232 1010 240Q1200 246 1440 226V240Q1220 262 1040 256Q840 250 720 270Z',
    '#e0c995',
  );
  for (const [x, size, facing] of [
    [150, 1, 1],
    [380, 0.88, -1],
    [820, 1.06, 1],
    [1100, 0.94, -1],
    [1330, 1.14, -1],
  ] as const) {
    cottage(p, x, near(x) + 6, size, facing);
    for (let puff = 0; puff < 22; puff++) {
      const up = puff / 22;
      p.c.fillStyle = clear('#ffffff', 0.3 * (1 - up));
      p.dot(x + facing * 34 * size + up * up * 50, near(x) - 98 * size - up * 62, 3 + up * 9);
    }
  }
  for (const [x, height] of [
    [560, 84],
    [966, 92],
    [1216, 74],
  ] as const)
    leafTree(p, x, near(x) + 6, height, green);
  // The well, and what is told there.
  p.at(960, 264, 1, () => {
    p.line('M-21 -16V-56M21 -16V-56', 4, '#6e4a2c');
    p.shape('M-32 -52L0 -74L32 -52Z', '#8a5a34');
    p.line('M0 -56V-26', 1.6, '#3a2a1c');
    p.shape('M-26 0V-20H26V0Z', '#a8a294');
    p.shape('M-26 0V-20H-12V0Z', '#7f7a70');
    p.shape('M-29 -18H29V-24H-29Z', '#c4beb0');
  });
  person(p, [1006, 267, 0.62], {
    coat: '#b0503f',
    robe: true,
    hair: '#6a3a20',
    hat: 'bun',
    arms: [
      [-22, -64, -32, -58],
      [18, -58, 17, -40],
    ],
  });
  person(
    p,
    [1038, 268, 0.6],
    {
      coat: '#4f7a94',
      robe: true,
      hair: '#d8b060',
      arms: [
        [22, -66, 32, -76],
        [-18, -58, -17, -40],
      ],
    },
    -1,
  );
  person(
    p,
    [1180, 268, 0.6],
    {
      coat: '#8a6a3a',
      hat: 'brim',
      hatColour: '#d9b86a',
      arms: [
        [24, -62, 34, -70],
        [-18, -58, -17, -40],
      ],
    },
    -1,
  );
  p.line('M1159 268V214', 2.4, '#6e4a2c');
  // Geese have the road.
  for (const x of [1072, 1092, 1110, 1134])
    p.at(x, 267, 0.9, () => {
      p.shape('M-11 -4C-10 -13 4 -14 9 -8L16 -12L10 -2C4 2 -6 2 -11 -4Z', '#fffdf4');
      p.line('M-9 -7Q-15 -14 -10 -20', 3.4, '#fffdf4');
      p.shape('M-12 -20L-19 -18L-12 -16Z', '#e8883a');
      p.line('M-2 0V4M3 0V4', 1.4, '#e8883a');
    });
  p.line('M700 250H770M706 238V262M730 238V262M754 238V262', 3.4, '#8a6440');
  p.c.strokeStyle = '#4f7a34';
  grass(p, (x) => near(x) + 34, 9, 8);
};

/** From here it is three days, if the bridge still stands. */
const region: Scene = (p) => {
  p.sky(['#4f86a8', '#9cc4cf', '#e6e2c4', '#f7d79a'], 180);
  p.glow(1010, 120, 380, '#fff1c4', 1);
  p.c.fillStyle = '#fffaea';
  p.dot(1010, 116, 18);
  p.streaks(10, 12, 90, '#fffaf0', 0.65);
  p.ridge({
    y: 160,
    swing: 16,
    wave: 120,
    colour: '#8aa9b4',
    foot: '#c4cfc0',
    octaves: 6,
    peaks: [
      [620, 170, 84],
      [760, 130, 58],
      [1270, 200, 96],
      [1400, 130, 70],
    ],
  });
  for (const [x, top, half] of [
    [620, 68, 34],
    [1270, 56, 40],
    [1400, 82, 24],
  ] as const)
    p.shape(
      `M${x - half} ${top + half * 0.8}L${x} ${top}L${x + half} ${top + half * 0.84}L${x + half * 0.4} ${top + half * 0.62}L${x + 2} ${top + half}L${x - half * 0.45} ${top + half * 0.6}Z`,
      clear('#ffffff', 0.75),
    );
  p.mist(120, 186, '#fff0d0', 0.5);
  const hills = p.ridge({
    y: 188,
    swing: 14,
    wave: 240,
    colour: '#7fa072',
    foot: '#a3b77a',
    octaves: 3,
  });
  p.c.fillStyle = '#5f8a62';
  pines(p, (x) => hills(x) + 2, 17, 18);
  // A castle that can see all of it.
  p.at(1180, hills(1180) + 4, 0.52, () => {
    p.shape('M-56 0V-30H56V0Z', '#6a6470');
    for (const [x, height] of [
      [-52, 54],
      [-14, 74],
      [18, 62],
      [52, 50],
    ] as const) {
      p.shape(`M${x - 9} 0V${-height}H${x + 9}V0Z`, '#7a7480');
      p.shape(`M${x - 13} ${-height}L${x} ${-height - 24}L${x + 13} ${-height}Z`, '#a8503f');
    }
    p.line('M-14 -98V-116', 1.6, '#4a4450');
    p.shape('M-14 -116L6 -111L-14 -106Z', '#c4433a');
  });
  const land = p.ridge({
    y: 214,
    swing: 8,
    wave: 360,
    colour: '#6f9a52',
    foot: '#86a858',
    octaves: 2,
  });
  // The river comes down to the road.
  p.shape(
    'M704 206C760 212 700 222 790 230C900 240 820 252 920 270H1110C990 250 1010 240 900 228C820 220 850 212 742 206Z',
    '#6fb0c4',
  );
  p.shape(
    'M720 208C776 214 724 222 812 230C916 240 856 254 958 270H996C890 250 930 240 850 230C770 222 800 214 728 208Z',
    '#a9d8dc',
  );
  p.shape(
    'M0 262C240 232 520 250 800 252C1040 254 1240 238 1440 246V262C1240 254 1060 268 800 266C520 264 260 252 60 270H0Z',
    '#e3cb94',
  );
  const wood = { trunk: '#4a3a28', leaves: '#3f6a38', lit: '#6f9a4a' };
  for (const x of [596, 640, 676, 1270, 1318, 1350, 1400, 1428])
    leafTree(p, x, land(x) + 10, p.random(50, 74), wood);
  // The bridge still stands.
  p.shape(
    'M836 262V244Q930 216 1024 244V262H1000Q990 238 962 240Q938 242 934 262H926Q922 242 898 240Q870 238 860 262Z',
    '#a89a86',
  );
  p.line('M836 244Q930 216 1024 244', 6, '#cdc0a8');
  // Who travels it.
  p.at(1140, 260, 0.92, () => {
    p.shape('M-52 -14H44L38 -32H-48Z', '#7a4c2c');
    p.shape('M-50 -30C-48 -74 36 -74 40 -30Z', '#f4ead2');
    p.shape('M-50 -30C-48 -66 -30 -64 -24 -62C-34 -52 -36 -40 -36 -30Z', '#cdbf9c');
    p.line('M-24 -62Q-34 -46 -34 -30M4 -64Q-2 -46 -2 -30', 2, '#b5a684');
    for (const x of [-32, 24]) {
      p.c.strokeStyle = '#33200f';
      p.c.lineWidth = 3.6;
      p.c.beginPath();
      p.c.arc(x, -9, 12, 0, Math.PI * 2);
      p.c.stroke();
      p.line(`M${x - 11} -9h22M${x} -20v22`, 1.8, '#33200f');
    }
    p.line('M-52 -18H-78', 3, '#5a3822');
    p.shape(
      'M-74 -26C-84 -30 -106 -30 -114 -26L-126 -42L-136 -36L-132 -28L-124 -28L-118 -14V4H-113L-110 -10H-84L-82 4H-77L-74 -12Z',
      '#6e4028',
    );
    p.line('M-126 -42L-112 -26', 4, '#2a1810');
  });
  person(
    p,
    [1232, 264, 0.5],
    {
      coat: '#8a3f34',
      hat: 'brim',
      arms: [
        [20, -60, 26, -72],
        [-18, -58, -17, -40],
      ],
    },
    -1,
  );
  p.line('M1219 264V220', 2, '#4a3220');
  // How far it is.
  p.line('M560 268V206', 5, '#6e4a2c');
  p.shape('M536 212H590L600 220L590 228H536Z', '#c99a5c');
  p.shape('M584 232H540L531 239L540 246H584Z', '#b0824a');
  p.c.strokeStyle = '#4a7038';
  grass(p, () => 268, 9, 11);
};

/** Chalk, gulls and a light: the land ends here, and the boats come home to it. */
const coast: Scene = (p) => {
  const horizon = 178;
  p.sky(['#4d83a6', '#9dc6cf', '#efe3c0', '#f8d9a0'], horizon);
  p.glow(830, 148, 380, '#fff1c4', 1);
  p.c.fillStyle = '#fffaea';
  p.dot(830, 146, 15);
  p.streaks(13, 12, 130, '#fffaf0', 0.65);
  p.water(horizon, ['#9fc6c4', '#2f6f86'], '#fff3cf', 830);

  /** Turf on a white wall that the sea has cut; `from` is where it meets the water. */
  const cliff = (from: number, top: number, foot: number, shades: [string, string, string]) => {
    const [turf, chalk, shade] = shades;
    const edge = (x: number) =>
      top + 60 * Math.max(0, 1 - (x - from) / 130) ** 2.4 - 5 * p.wander(x / 150 + top, 3);
    const face = (x: number) => edge(x) + 9 + 3 * p.wander(x / 26, 2);
    const down = (x: number) => foot + 4 * p.wander(x / 60 + foot, 3);
    const wall = (line: (x: number) => number, colour: string) => {
      p.c.fillStyle = colour;
      p.c.beginPath();
      p.c.moveTo(from, down(from));
      for (let x = from; x <= WIDTH + 3; x += 3) p.c.lineTo(x, Math.min(line(x), down(x)));
      for (let x = WIDTH + 3; x >= from; x -= 3) p.c.lineTo(x, down(x));
      p.c.fill();
    };
    wall(edge, turf);
    wall(face, chalk);
    for (let x = from + 16; x < WIDTH; x += p.random(13, 34)) {
      const [high, low] = [face(x) + p.random(0, 14), down(x)];
      if (low - high < 12) continue;
      const half = p.random(3, 8);
      p.shape(`M${x} ${high}L${x + half} ${low}H${x - half}Z`, clear(shade, p.random(0.25, 0.6)));
    }
    p.c.strokeStyle = clear('#ffffff', 0.8);
    for (let x = from - 12; x < WIDTH; x += p.random(10, 26))
      p.line(`M${x} ${down(x) + p.random(0, 3)}h${p.random(8, 24)}`, p.random(1, 2.4));
    return edge;
  };
  cliff(1010, 158, 190, ['#9cb38a', '#e9e6d6', '#b9c2c0']);
  const land = cliff(1090, 174, 228, ['#6f9a58', '#f7f1df', '#a7b4b4']);

  // The light that brings them home.
  p.at(1222, land(1222) + 4, 0.6, () => {
    p.shape('M-11 0L-7 -62H7L11 0Z', '#f7efdc');
    p.shape('M2 0L2 -62H7L11 0Z', '#cfc6b2');
    p.shape('M-10 -16L-9 -30H9L10 -16ZM-8 -44L-7.5 -56H7.5L8 -44Z', '#b5473a');
    p.shape('M-11 -62H11V-65H-11Z', '#3f3a40');
    p.shape('M-6 -65V-76H6V-65Z', '#ffe9a6');
    p.shape('M-9 -76L0 -86L9 -76Z', '#8f3a30');
  });
  p.at(1272, land(1272) + 4, 0.6, () => {
    p.shape('M-24 0V-20H24V0Z', '#efe3c8');
    p.shape('M-29 -19L-20 -36H20L29 -19Z', '#8a5a42');
    p.shape('M-5 0V-13H5V0Z', '#5a3c2a');
    p.shape('M12 -36V-45H17V-36Z', '#6f5646');
  });
  const wood = { trunk: '#4a3a28', leaves: '#4a7440', lit: '#7ba054' };
  for (const x of [1330, 1352, 1398]) leafTree(p, x, land(x) + 4, p.random(26, 36), wood);

  const boat = (x: number, y: number, size: number, sail: string) =>
    p.at(x, y, size, () => {
      p.shape('M-30 -8Q0 0 32 -10L24 4H-22Z', '#5a3a28');
      p.line('M-2 -6V-66', 2.4, '#4a3220');
      p.shape('M1 -64Q30 -36 27 -13H1Z', sail);
      p.shape('M-5 -58Q-22 -32 -21 -13H-5Z', clear(sail, 0.85));
      p.shape('M-26 6H28L16 10H-18Z', clear('#1f4a5c', 0.4));
    });
  boat(700, 188, 0.36, '#f4e6c6');
  boat(948, 204, 0.66, '#c4533f');
  boat(800, 234, 0.98, '#f6ead0');

  // The beach, with what the tide left.
  const beach = (x: number) =>
    262 +
    18 * Math.max(0, (820 - x) / 200) -
    18 * Math.max(0, (x - 860) / 580) ** 1.6 -
    3 * p.wander(x / 90);
  p.c.fillStyle = clear('#ffffff', 0.75);
  p.area((x) => beach(x) - 5 - 2 * p.wander(x / 30, 2));
  p.c.fillStyle = '#e6cf9a';
  p.area(beach);
  p.c.fillStyle = '#cdb078';
  for (let stone = 0; stone < 90; stone++) {
    const x = p.random(900, WIDTH);
    p.dot(x, p.random(beach(x) + 4, 270), p.random(0.8, 2.4));
  }
  for (const [x, y, size] of [
    [880, 140, 0.8],
    [924, 156, 0.6],
    [1080, 136, 0.9],
    [1130, 152, 0.6],
    [640, 144, 0.7],
  ] as const)
    p.at(x, y, size, () => p.line('M-11 -3Q-5 -8 0 0Q5 -8 11 -3', 2, '#4a5a62'));
};

/** The pass: a rope between poles, and an inn at its end. */
const mountains: Scene = (p) => {
  p.sky(['#3f5f86', '#86a3bb', '#dccbb8', '#f2cfa0'], 176);
  p.glow(860, 150, 340, '#ffe9c4', 0.9);
  p.streaks(9, 14, 110, '#f4eee4', 0.5);
  const range = (
    y: number,
    [colour, foot]: readonly [string, string],
    peaks: [x: number, half: number, height: number][],
  ) => {
    const ridge = p.ridge({ y, swing: 13, wave: 84, colour, foot, octaves: 6, peaks });
    for (const [x, half, height] of peaks) snowcap(p, ridge, x, half * 0.36, height);
  };
  range(
    172,
    ['#a3b3c2', '#d9cfc4'],
    [
      [560, 150, 54],
      [770, 170, 40],
      [960, 160, 46],
    ],
  );
  range(
    196,
    ['#6f869c', '#a9b3b8'],
    [
      [380, 230, 92],
      [1120, 230, 74],
      [1370, 240, 96],
    ],
  );
  p.mist(150, 214, '#f1e6d8', 0.5);

  const far = p.ridge({ y: 206, swing: 8, wave: 260, colour: '#cfd9e0', foot: '#b3c2ce' });
  p.c.fillStyle = '#2f4652';
  for (let x = 980; x < WIDTH; x += p.random(16, 34)) pine(p, x, far(x) + 3, p.random(18, 34));

  // Light in the windows: somebody is up.
  p.at(1236, far(1236) + 10, 0.72, () => {
    p.shape('M-54 0V-34H54V0Z', '#5d4534');
    p.shape('M-54 -30H54M-54 -18H54', '#4a3628');
    p.shape('M-66 -32L-44 -66H44L66 -32Z', '#f4f2ec');
    p.shape('M-66 -32L-62 -38H62L66 -32Z', '#c3ced6');
    p.shape('M22 -62V-84H34V-60Z', '#6f5d50');
    p.shape('M20 -84H36V-88H20Z', '#f4f2ec');
    p.shape('M-8 0V-22H8V0Z', '#3a2618');
    for (const x of [-38, -22, 20, 36]) p.shape(`M${x - 6} -10V-23H${x + 6}V-10Z`, '#ffd27a');
  });
  p.glow(1236, far(1236) - 4, 80, '#ffc870', 0.55);
  for (const [x, y, size] of [
    [1258, 116, 5],
    [1266, 106, 8],
    [1278, 95, 11],
  ] as const) {
    p.c.fillStyle = clear('#f4ece0', 0.4);
    p.dot(x, y, size);
  }

  const near = p.ridge({
    y: 244,
    swing: 8,
    wave: 330,
    colour: '#eef1f0',
    foot: '#c6d2da',
    octaves: 2,
  });
  // Whoever holds the rope arrives.
  const poles = [766, 842, 914, 984, 1052, 1116, 1174];
  const top = (at: number) => [poles[at]!, near(poles[at]!) - 40 + at * 3.4] as const;
  for (const [at, x] of poles.entries()) {
    const [, y] = top(at);
    p.line(`M${x} ${near(x) + 6}V${y}`, 5 - at * 0.45, '#4a3424');
    p.shape(`M${x - 4} ${y}Q${x} ${y - 7} ${x + 4} ${y}Z`, '#ffffff');
    if (at === 0) continue;
    const [fromX, fromY] = top(at - 1);
    p.line(
      `M${fromX} ${fromY + 6}Q${(fromX + x) / 2} ${(fromY + y) / 2 + 20} ${x} ${y + 6}`,
      1.8,
      '#8a6a48',
    );
  }
  person(p, [950, near(950) + 3, 0.42], {
    coat: '#7d3a30',
    hat: 'hood',
    hatColour: '#7d3a30',
    robe: true,
    arms: [
      [20, -60, 26, -74],
      [-18, -58, -17, -40],
    ],
  });
  for (let flake = 0; flake < 260; flake++) {
    p.c.fillStyle = clear('#ffffff', p.random(0.3, 0.9));
    p.dot(p.random(0, WIDTH), p.random(0, HEIGHT), p.random(0.5, 1.7));
  }
};

export const streets = {
  'tavern-outside': tavernOutside,
  other,
  town,
  village,
  region,
  coast,
  mountains,
};
