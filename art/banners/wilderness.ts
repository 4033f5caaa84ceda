import { clear, mix } from './colour';
import { type Ground, HEIGHT, type Painting, WIDTH } from './Painting';
import { bareTree, grass, leafTree, oldTrunk, pine, pines } from './plants';

type Scene = (p: Painting) => void;

/** Trunks as old as the land, the sun low between them. */
const forest: Scene = (p) => {
  p.sky(['#3d5a4a', '#8fa873', '#e6dc9c', '#f3e7b4'], 210);
  p.glow(880, 140, 330, '#fff3bf', 1);
  for (const [colour, count, width] of [
    ['#a9b583', 46, 9],
    ['#7d9469', 30, 17],
    ['#56735a', 18, 27],
  ] as const) {
    p.c.fillStyle = colour;
    for (let trunk = 0; trunk < count; trunk++)
      oldTrunk(
        p,
        ((trunk + p.random()) / count) * WIDTH,
        196 + width * 0.6,
        width * p.random(0.7, 1.2),
      );
    p.mist(90, 225, '#f0e6a8', 0.34);
  }
  // Sunbeams fall from the upper right.
  p.c.save();
  p.c.globalCompositeOperation = 'screen';
  for (let beam = 0; beam < 7; beam++) {
    const x = 560 + beam * 95 + p.random(-30, 30);
    const width = p.random(14, 46);
    const light = p.c.createLinearGradient(0, 0, 0, 230);
    light.addColorStop(0, clear('#fff0b4', 0.34));
    light.addColorStop(1, clear('#fff0b4', 0));
    p.c.fillStyle = light;
    p.shape(`M${x + 130} 0H${x + 130 + width}L${x + width * 1.6} 235H${x - width}Z`);
  }
  p.c.restore();
  const floor = p.ridge({ y: 222, swing: 12, wave: 260, colour: '#2f4a38', foot: '#1c3026' });
  p.c.fillStyle = '#223a2e';
  for (const x of [70, 330, 640, 1040, 1270])
    oldTrunk(p, x + p.random(-20, 20), 226, p.random(44, 66));
  p.c.strokeStyle = '#223a2e';
  grass(p, floor, 5, 13);
  p.area((x) => floor(x) + 12);
};

/** A storm stands over an empty plain; one bolt. */
const sky: Scene = (p) => {
  p.sky(['#1d2433', '#3a4458', '#8b7f86', '#e6b98a', '#f6d7a0'], 214);
  p.glow(1130, 188, 330, '#ffd9a0', 0.9);
  /** A bank of cloud with a lit rim, darker below. */
  const bank = (colour: string, lit: string, y: number, size: number, from: number, to: number) => {
    const puffs = Array.from({ length: 190 }, () => {
      const x = p.random(from, to);
      const high = 1 - (Math.abs(x - (from + to) / 2) / (to - from)) * 2;
      const radius = size * (0.3 + 0.8 * high ** 0.5) * p.random(0.7, 1.1);
      return { x, y: y - high * size * 1.9 * p.random(0, 1), radius };
    });
    p.c.fillStyle = lit;
    for (const puff of puffs) p.dot(puff.x + 4, puff.y - 3, puff.radius);
    const fill = p.c.createLinearGradient(0, y - size * 2.4, 0, y + size);
    fill.addColorStop(0, mix(colour, lit, 0.3));
    fill.addColorStop(1, mix(colour, '#10141f', 0.2));
    p.c.fillStyle = fill;
    for (const puff of puffs) p.dot(puff.x, puff.y, puff.radius);
  };
  bank('#6d6a7c', '#c6a893', 150, 34, 620, 1500);
  bank('#474b60', '#93818a', 120, 46, -80, 980);
  bank('#2b3145', '#5b5c70', 84, 52, -120, 1150);
  const bolt = 'M602 82L586 118L600 120L574 158L590 160L562 203';
  p.glow(584, 160, 150, '#e9ecff', 0.75);
  p.line(bolt, 5, clear('#cfd6ff', 0.5));
  p.line(bolt, 2.2, '#ffffff');
  p.line('M574 158L548 176L552 190M586 118L616 138L612 156', 1.3, '#ffffff');
  // Rain under the dark of it.
  p.c.lineWidth = 1;
  for (let drop = 0; drop < 420; drop++) {
    const x = p.random(60, 860);
    const y = p.random(112, 186);
    p.c.strokeStyle = clear('#c9cfdf', p.random(0.05, 0.22));
    p.line(`M${x} ${y}l-7 22`, 1);
  }
  p.ridge({ y: 203, swing: 5, wave: 420, colour: '#4a4348', foot: '#2e2a30' });
  const plain = p.ridge({ y: 214, swing: 5, wave: 300, colour: '#2a2730', foot: '#17161d' });
  p.c.fillStyle = '#2a2730';
  p.at(1010, plain(1010) + 1, 0.7, () =>
    p.shape('M-3 0V-16C-20 -14 -22 -32 -8 -34C-6 -48 14 -48 14 -34C28 -32 24 -14 4 -16V0Z'),
  );
};

/** Green hills one behind the other, a lane and one tree on the near one. */
const hills: Scene = (p) => {
  p.sky(['#5d93b8', '#a6cbd2', '#f0e6c0', '#f7e3ae'], 180);
  p.glow(350, 84, 300, '#fff4cf', 0.95);
  p.c.fillStyle = '#fffaf0';
  p.dot(350, 84, 15);
  p.streaks(9, 18, 90, '#fffaf0', 0.75);
  const rows: [number, number, number, string, string][] = [
    [128, 20, 340, '#a9c3b0', '#b9cda8'],
    [152, 22, 300, '#8fb387', '#a8c088'],
    [178, 24, 330, '#6f9c62', '#8bae62'],
    [206, 22, 360, '#4f8048', '#6b9a4c'],
  ];
  for (const [y, swing, wave, colour, foot] of rows) {
    const ground = p.ridge({ y, swing, wave, colour, foot, octaves: 2 });
    const tree = {
      trunk: mix(colour, '#1f2d1c', 0.5),
      leaves: mix(colour, '#24401f', 0.45),
      lit: mix(colour, '#24401f', 0.2),
    };
    for (let clump = 0; clump < 5; clump++) {
      const at = p.random(0, WIDTH);
      for (let one = 0; one < 4; one++) {
        const x = at + one * (y / 22) + p.random(-3, 3);
        leafTree(p, x, ground(x), (y - 96) * 0.2 + 5, tree);
      }
    }
  }
  const near = p.ridge({
    y: 236,
    swing: 18,
    wave: 420,
    colour: '#396b36',
    foot: '#27502a',
    octaves: 2,
    peaks: [[1010, 360, 30]],
  });
  p.line(`M820 ${HEIGHT}C900 236 1080 232 1046 ${near(1046) + 4}`, 7, '#d9c896');
  leafTree(p, 1100, near(1100) + 3, 104, { trunk: '#2a2418', leaves: '#254a26', lit: '#4d7c37' });
  p.c.strokeStyle = '#2d5a2e';
  grass(p, near, 7, 7);
};

/** Black spires over a river of fire. */
const hell: Scene = (p) => {
  p.sky(['#14070a', '#3b0d10', '#8e1f14', '#e2571c', '#ffb04a'], 215);
  p.glow(720, 205, 420, '#ff8a30', 0.9);
  p.streaks(16, 10, 110, '#2a0a0c', 0.8);
  const spires = (colour: string, foot: string, count: number, y: number, height: number) => {
    p.c.fillStyle = colour;
    const base = p.ridge({ y, swing: 9, wave: 90, colour, foot, octaves: 5 });
    p.c.fillStyle = colour;
    for (let spire = 0; spire < count; spire++) {
      const x = ((spire + p.random()) / count) * WIDTH;
      const half = p.random(0.1, 0.2) * height;
      const top = base(x) - height * p.random(0.35, 1);
      const bend = p.random(-1, 1) * half * 1.5;
      p.shape(
        `M${x - half * 1.7} ${base(x) + 8}Q${x - half * 0.4} ${base(x) - height * 0.2} ${x + bend} ${top}Q${x + half * 0.5} ${base(x) - height * 0.2} ${x + half * 1.7} ${base(x) + 8}Z`,
      );
    }
    return base;
  };
  spires('#7a1c14', '#b8371a', 26, 178, 74);
  p.mist(110, 206, '#ff7a2a', 0.4);
  spires('#451010', '#7d1d12', 17, 198, 108);
  // The river.
  const river = p.c.createLinearGradient(0, 196, 0, 246);
  river.addColorStop(0, '#ffdf7a');
  river.addColorStop(1, '#f0561a');
  p.c.fillStyle = river;
  p.shape('M0 206C300 190 480 214 720 204S1200 192 1440 208V250H0Z');
  for (let crust = 0; crust < 60; crust++) {
    const y = p.random(208, 246);
    p.c.fillStyle = clear('#7d1a0c', p.random(0.35, 0.8));
    p.c.beginPath();
    p.c.ellipse(p.random(0, WIDTH), y, p.random(8, 44), p.random(0.8, 2.6), 0, 0, 7);
    p.c.fill();
  }
  // A rift between two horns, and the chain that held it.
  p.glow(500, 150, 170, '#fff0b0', 0.9);
  p.at(500, 244, 1, () => {
    p.shape('M0 -142C26 -104 26 -50 0 -22C-26 -50 -26 -104 0 -142Z', '#fff3c4');
    p.shape(
      'M-104 8C-112 -74 -84 -140 -10 -172C-46 -132 -56 -80 -52 8ZM104 8C112 -74 84 -140 10 -172C46 -132 56 -80 52 8Z',
      '#1c0708',
    );
    p.c.setLineDash([5, 4]);
    p.line('M-62 -70Q-30 -34 -8 -36M62 -86Q40 -40 22 -46V-18', 3, '#1c0708');
    p.c.setLineDash([]);
  });
  spires('#1c0708', '#0d0304', 13, 250, 66);
  for (let ember = 0; ember < 110; ember++) {
    p.c.fillStyle = clear(ember % 3 ? '#ffb35a' : '#ffe9a8', p.random(0.4, 1));
    p.dot(p.random(0, WIDTH), p.random(20, 235), p.random(0.5, 1.7));
  }
};

/** A ship climbs a wave that is higher than its masts. */
const sea: Scene = (p) => {
  p.sky(['#0f1c26', '#22404a', '#4f7674', '#a9bfa6'], 150);
  p.glow(980, 96, 330, '#dfead0', 0.75);
  p.streaks(26, 6, 110, '#16262f', 0.75);
  const wave = (
    y: number,
    swing: number,
    length: number,
    colour: string,
    foot: string,
    foam: string,
    shift: number,
  ) => {
    const crest = (x: number) => {
      const turn = ((x + shift) / length) % 1;
      // Slow up the back, steep down the front.
      const rise =
        turn < 0.72
          ? Math.sin((turn / 0.72) * Math.PI * 0.5) ** 1.8
          : Math.cos(((turn - 0.72) / 0.28) * Math.PI * 0.5);
      return y - swing * rise - 3 * p.wander(x / 60 + shift, 3);
    };
    const fill = p.c.createLinearGradient(0, y - swing, 0, y + 46);
    fill.addColorStop(0, colour);
    fill.addColorStop(1, foot);
    p.c.fillStyle = fill;
    p.area(crest);
    p.c.strokeStyle = foam;
    for (let x = 0; x < WIDTH; x += 3) {
      const turn = ((x + shift) / length) % 1;
      if (turn < 0.5 || turn > 0.96) continue;
      const near = 1 - Math.abs(turn - 0.72) / 0.25;
      p.line(`M${x} ${crest(x)}l${p.random(2, 9)} ${p.random(-1, 4)}`, 0.8 + near * swing * 0.07);
      if (p.random() < near * 0.5) {
        p.c.fillStyle = clear(foam, p.random(0.3, 0.9));
        p.dot(x + p.random(-4, 18), crest(x) - p.random(0, swing * 0.3), p.random(0.5, 1.5));
      }
    }
    return crest;
  };
  wave(142, 12, 150, '#5d8381', '#3f6a6c', '#b9d0c4', 40);
  wave(160, 22, 230, '#3f696d', '#2b5056', '#cfe0d4', 130);
  const carrying = wave(186, 40, 380, '#2a535b', '#1b3a44', '#e4eee2', 250);
  p.c.save();
  p.c.translate(455, carrying(455) + 6);
  p.c.rotate(-0.27);
  p.c.scale(0.88, 0.88);
  p.shape('M-62 -16C-40 -4 30 -4 66 -26L54 6C30 16 -30 16 -52 4Z', '#131d22');
  p.shape('M-62 -16l-8 -16h24l4 16Z', '#131d22');
  p.line('M-34 -8V-88M4 -8V-104M36 -14V-84M60 -26L92 -46', 2.6, '#131d22');
  p.shape(
    'M-52 -78H-18C-10 -62 -12 -48 -20 -36H-50C-42 -50 -42 -64 -52 -78ZM-14 -92H22C32 -70 30 -50 22 -36H-12C-2 -54 -2 -74 -14 -92ZM24 -76H50C58 -62 56 -50 50 -38H26C34 -50 34 -62 24 -76Z',
    '#d8d8c0',
  );
  p.shape('M4 -104l18 5l-18 6Z', '#a23a2c');
  p.c.restore();
  wave(214, 34, 430, '#1c414c', '#122c37', '#dbe8de', 30);
  wave(250, 30, 520, '#12303b', '#0a1c25', '#b9cfc9', 330);
  for (let drop = 0; drop < 300; drop++) {
    const x = p.random(0, WIDTH);
    const y = p.random(0, 250);
    p.line(`M${x} ${y}l-10 20`, 0.8, clear('#dfe8e2', p.random(0.04, 0.16)));
  }
};

/** Dead trees hang over still green water; lights where nobody lives, and a hut where somebody does. */
const swamp: Scene = (p) => {
  p.sky(['#28352c', '#5d6f4b', '#a9ac6c', '#d3c98a'], 170);
  p.glow(960, 122, 300, '#eee7a0', 0.75);
  p.ridge({ y: 140, swing: 12, wave: 90, colour: '#8d9863', foot: '#a2a771' });
  p.c.strokeStyle = '#75834f';
  for (let tree = 0; tree < 22; tree++)
    bareTree(p, p.random(0, WIDTH), 152, p.random(60, 95), p.random(-0.2, 0.2));
  p.mist(70, 172, '#d6cf92', 0.5);
  p.water(166, ['#8f9a62', '#2c3b2a'], '#f3efb8', 960);
  const tree = (x: number, y: number, height: number, colour: string) => {
    p.c.strokeStyle = colour;
    p.c.fillStyle = colour;
    p.shape(
      `M${x - height * 0.13} ${y + 4}Q${x - height * 0.03} ${y - height * 0.1} ${x - height * 0.02} ${y - height * 0.2}H${x + height * 0.03}Q${x + height * 0.04} ${y - height * 0.08} ${x + height * 0.15} ${y + 4}Z`,
    );
    bareTree(p, x, y, height, p.random(-0.18, 0.18));
    for (let moss = 0; moss < 15; moss++) {
      const from = x + p.random(-0.42, 0.42) * height;
      const top = y - height * p.random(0.5, 0.74);
      p.line(
        `M${from} ${top}q${p.random(-3, 3)} ${height * 0.1} ${p.random(-2, 2)} ${height * p.random(0.1, 0.24)}`,
        1.6,
      );
    }
    p.c.save();
    p.c.globalAlpha = 0.3;
    p.line(`M${x} ${y + 4}l${p.random(-4, 4)} ${height * 0.24}`, height * 0.06);
    p.c.restore();
  };
  tree(250, 196, 150, '#4c5a38');
  tree(1190, 192, 150, '#4c5a38');
  tree(760, 186, 115, '#5d6b42');
  // The hut on its stilts.
  p.at(560, 206, 1, () => {
    p.line('M-34 0V-26M-12 4V-26M14 4V-26M34 0V-26', 3, '#2b3524');
    p.shape('M-44 -25H44V-31H-44ZM-34 -31V-58H32V-31Z', '#2b3524');
    p.shape('M-46 -54C-20 -66 -8 -84 2 -98C10 -82 24 -66 46 -54Z', '#232c1f');
    p.shape('M-8 -36V-50H4V-36Z', '#ffd67a');
    p.line('M44 -28L62 4', 2, '#2b3524');
  });
  p.glow(558, 163, 74, '#ffd67a', 0.6);
  for (const [x, y] of [
    [390, 174],
    [880, 188],
    [1050, 168],
    [1330, 190],
    [96, 182],
  ] as const) {
    p.glow(x, y, 40, '#c8ffb0', 0.85);
    p.c.fillStyle = '#f2ffe0';
    p.dot(x, y, 2.4);
  }
  const bank = p.ridge({ y: 252, swing: 10, wave: 210, colour: '#1f2b20', foot: '#131c15' });
  p.c.strokeStyle = '#1f2b20';
  for (let reed = 0; reed < 150; reed++) {
    const x = p.random() < 0.6 ? p.random(0, 480) : p.random(940, WIDTH);
    const height = p.random(16, 44);
    const lean = p.random(-7, 7);
    p.line(`M${x} ${bank(x) + 4}q0 ${-height * 0.6} ${lean} ${-height}`, 1.5);
    if (reed % 4 === 0) p.line(`M${x + lean} ${bank(x) + 4 - height}v-8`, 4);
  }
};

/** Snow on a peak, with a ragged lower edge. */
export function snowcap(p: Painting, range: Ground, x: number, half: number, height: number): void {
  p.c.fillStyle = '#f6f0e6';
  p.c.beginPath();
  for (let at = x - half; at <= x + half; at += 2) p.c.lineTo(at, range(at));
  const teeth = 7;
  for (let tooth = 0; tooth <= teeth; tooth++) {
    const at = x + half - (tooth / teeth) * half * 2;
    const edge = tooth === 0 || tooth === teeth ? 0 : height * (tooth % 2 ? 0.24 : 0.06);
    p.c.lineTo(at, range(at) + edge);
  }
  p.c.fill();
}

/** Mountains, and the same mountains in the lake; one boat. */
const lake: Scene = (p) => {
  const shore = 138;
  const land = () => {
    p.sky(['#5f7fa6', '#a9bccb', '#f0d2b4', '#f8e0b8'], shore);
    p.glow(930, 112, 270, '#fff0d0', 0.95);
    p.c.fillStyle = '#fff8e8';
    p.dot(930, 104, 12);
    const peaks: [number, number, number][] = [
      [250, 190, 44],
      [430, 210, 80],
      [690, 170, 40],
      [1160, 170, 48],
      [1290, 200, 72],
    ];
    const far = p.ridge({
      y: 116,
      swing: 16,
      wave: 110,
      colour: '#8ea5bd',
      foot: '#d6cfc4',
      octaves: 6,
      peaks,
    });
    for (const [x, half, height] of peaks) snowcap(p, far, x, half * 0.3, height);
    p.ridge({ y: 128, swing: 12, wave: 170, colour: '#6f8b94', foot: '#a5b0a8' });
    const woods = p.ridge({ y: 136, swing: 7, wave: 260, colour: '#3f5f62', foot: '#4c6a68' });
    p.c.fillStyle = '#3f5f62';
    pines(p, woods, 9, 15);
  };
  land();
  // The lake shows what stands above it.
  p.c.save();
  p.c.translate(0, shore * 2);
  p.c.scale(1, -1);
  p.c.drawImage(p.canvas, 0, shore - 126, WIDTH, 126, 0, shore - 126, WIDTH, 126);
  p.c.restore();
  p.c.fillStyle = clear('#24455c', 0.3);
  p.c.fillRect(0, shore, WIDTH, HEIGHT - shore);
  p.c.fillStyle = clear('#f4ead2', 0.6);
  p.c.fillRect(0, shore, WIDTH, 1.4);
  for (let ripple = 0; ripple < 130; ripple++) {
    const depth = p.random() ** 1.3;
    p.c.fillStyle = clear(ripple % 2 ? '#f8ead0' : '#2b4d64', p.random(0.08, 0.3));
    p.c.fillRect(p.random(0, WIDTH), shore + 4 + depth * 130, 20 + depth * 90, 0.8 + depth);
  }
  p.at(560, 170, 1, () => {
    p.shape('M-34 -6C-20 2 20 2 36 -8L28 5H-26Z', '#22343e');
    p.shape('M-6 -4C-8 -18 -4 -22 0 -22C5 -22 8 -16 7 -4Z', '#22343e');
    p.c.fillStyle = '#22343e';
    p.dot(1, -26, 4.4);
    p.line('M4 -16L30 -42', 1.4, '#22343e');
    p.line('M30 -42V3', 0.6, clear('#22343e', 0.7));
    p.shape('M-32 8H32L18 12H-20Z', clear('#22343e', 0.35));
  });
  const near = p.ridge({ y: 262, swing: 8, wave: 300, colour: '#1c2f36', foot: '#14242a' });
  p.c.strokeStyle = '#1c2f36';
  grass(p, near, 6, 26);
};

/** What the sand left of a city and its king. */
const desert: Scene = (p) => {
  p.sky(['#4f97a8', '#a9cdb8', '#f6dca0', '#f9c77c'], 165);
  p.glow(1060, 92, 330, '#fff6d4', 1);
  p.c.fillStyle = '#fffbea';
  p.dot(1060, 92, 19);
  p.ridge({ y: 150, swing: 12, wave: 260, colour: '#e6b47c', foot: '#f0c68c', octaves: 2 });
  const stone = '#b97f55';
  for (const [x, width, height] of [
    [160, 20, 62],
    [214, 20, 88],
    [268, 20, 40],
    [860, 24, 74],
    [1290, 22, 58],
  ] as const)
    p.shape(`M${x} 178V${170 - height}l${width * 0.4} -6l${width * 0.6} 9V178Z`, stone);
  p.shape('M150 110H196V99H150ZM196 110l10 -4l-4 -7h-6Z', stone);
  p.shape('M740 182L764 60L776 44L788 60L812 182Z', stone);
  const dune = (y: number, swing: number, wave: number, lit: string, shade: string) => {
    const top = p.ridge({ y, swing, wave, colour: lit, foot: lit, octaves: 1 });
    // The side away from the sun.
    p.c.fillStyle = shade;
    for (let x = 0; x < WIDTH; x += 2) {
      const slope = top(x + 6) - top(x - 6);
      if (slope < 0) p.c.fillRect(x, top(x), 2.4, Math.min(60, -slope * 26));
    }
    return top;
  };
  dune(184, 18, 250, '#eab873', '#d39a5c');
  // The king looks over the sand, lit from the right.
  p.c.save();
  p.c.translate(470, 232);
  p.c.rotate(-0.07);
  p.shape('M-70 20L-62 -60C-60 -106 -32 -130 4 -130C38 -130 60 -106 62 -62L70 20Z', '#a4683f');
  p.shape('M4 -130C38 -130 60 -106 62 -62L70 20H38V-62C38 -92 26 -106 4 -108Z', '#c98a58');
  p.shape('M-30 20V-58C-30 -90 -16 -104 4 -104C26 -104 38 -90 38 -58V20Z', '#b87a4c');
  p.shape('M6 -104C28 -104 38 -90 38 -58V20H10L16 -22L4 -30L8 -60Z', '#dba06a');
  p.shape(
    'M-24 -64L-2 -60L-4 -54C-12 -50 -20 -54 -24 -64ZM12 -60L34 -64C32 -54 24 -50 14 -54Z',
    '#6b3f26',
  );
  p.shape('M-12 -10L6 -14L24 -10L6 -4Z', '#8a5434');
  for (const x of [-56, -47, -39]) p.line(`M${x + 6} -92L${x} 16`, 2.4, '#8a5434');
  for (const x of [46, 54]) p.line(`M${x} -90L${x + 8} 16`, 2.4, '#a96d42');
  p.shape('M-4 -128C-10 -146 0 -156 6 -146C12 -140 12 -134 12 -128Z', '#c98a58');
  p.c.restore();
  dune(226, 20, 380, '#dba262', '#bd8049');
  dune(258, 14, 460, '#b97b45', '#9d6238');
  // A caravan on the last crest but one.
  for (let camel = 0; camel < 4; camel++)
    p.at(1010 + camel * 44, 203 - camel * 1.5, 0.62, () =>
      p.shape(
        'M-22 0V-20C-24 -32 -12 -30 -8 -34C-4 -42 4 -42 8 -34C14 -30 20 -30 24 -36C26 -44 28 -50 30 -52L40 -50V-45L34 -44C32 -32 28 -22 18 -20V0H14V-18H-16V0Z',
        '#6b3f28',
      ),
    );
};

/** Northern lights over the snow, and the ribs of something that was larger than a ship. */
const tundra: Scene = (p) => {
  p.sky(['#0a1430', '#16305a', '#3f6f94', '#b4d3dc'], 180);
  p.stars(150, 150);
  p.c.save();
  p.c.globalCompositeOperation = 'screen';
  for (const [colour, y, height, shift] of [
    ['#3dffb0', 96, 84, 0],
    ['#6fd8ff', 70, 60, 40],
    ['#b48cff', 52, 46, 90],
  ] as const)
    for (let x = 0; x < WIDTH; x += 2) {
      const low = y + 26 * Math.sin((x + shift * 7) / 170) + 18 * p.wander(x / 120 + shift, 3);
      const tall = height * (0.5 + 0.5 * p.wander(x / 34 + shift, 3) + 0.35);
      const light = p.c.createLinearGradient(0, low - tall, 0, low);
      light.addColorStop(0, clear(colour, 0));
      light.addColorStop(0.86, clear(colour, 0.3));
      light.addColorStop(1, clear(colour, 0));
      p.c.fillStyle = light;
      p.c.fillRect(x, low - tall, 2, tall);
    }
  p.c.restore();
  p.ridge({
    y: 162,
    swing: 26,
    wave: 120,
    colour: '#7fa6bd',
    foot: '#b9d4de',
    octaves: 6,
    peaks: [[1130, 210, 30]],
  });
  p.ridge({ y: 182, swing: 14, wave: 210, colour: '#b7d2dd', foot: '#dbe9ec', octaves: 2 });
  const bone = '#41627a';
  for (let rib = 0; rib < 7; rib++) {
    const x = 330 + rib * 46;
    const height = 92 - Math.abs(rib - 3) * 11;
    p.at(x, 216, 1, () =>
      p.shape(
        `M-4 6C-26 ${-height * 0.4} -16 ${-height * 0.86} 26 ${-height}C4 ${-height * 0.8} -8 ${-height * 0.4} 6 6Z`,
        bone,
      ),
    );
  }
  p.at(772, 214, 1.12, () => {
    p.shape('M-46 8L-44 -20C-36 -38 -14 -44 6 -38L46 -22L92 -15L96 -3L62 2L44 8Z', bone);
    p.shape('M-34 -28C-56 -46 -78 -50 -104 -38C-84 -62 -46 -60 -18 -40Z', bone);
    p.shape('M-8 -26C0 -32 12 -30 16 -22L0 -18ZM76 -12l9 2l-4 3Z', '#a9c9d8');
    for (let tooth = 0; tooth < 7; tooth++) p.shape(`M${36 + tooth * 8} 1l3 8l3 -8Z`, bone);
  });
  p.ridge({ y: 218, swing: 9, wave: 300, colour: '#dbe9ee', foot: '#a9c6d6', octaves: 2 });
  p.ridge({ y: 248, swing: 10, wave: 420, colour: '#9dbdd0', foot: '#6f97b0', octaves: 2 });
  for (let flake = 0; flake < 230; flake++) {
    p.c.fillStyle = clear('#ffffff', p.random(0.3, 0.9));
    p.dot(p.random(0, WIDTH), p.random(0, HEIGHT), p.random(0.4, 1.5));
  }
};

/** One cone, and its fire on the way down. */
const volcano: Scene = (p) => {
  p.sky(['#1b1420', '#4a2430', '#a2482f', '#f09a4c'], 200);
  const top = 92;
  p.glow(720, top, 330, '#ffb45c', 1);
  // Ash drifts off to the right.
  for (let puff = 0; puff < 210; puff++) {
    const along = p.random() ** 0.9;
    const x = 720 + along * 560 + p.random(-1, 1) * (12 + along * 60);
    const y = top - 14 - along ** 0.6 * 52 + p.random(-1, 1) * (8 + along * 26);
    p.c.fillStyle = mix(mix('#8a4436', '#33222c', along ** 0.4), '#4d2c32', p.random(0, 0.3));
    p.dot(x, y, 9 + along * 24 * p.random(0.6, 1.2));
  }
  p.ridge({ y: 190, swing: 18, wave: 130, colour: '#8a3c30', foot: '#b0563a', octaves: 5 });
  const side = (x: number) => {
    const off = Math.abs(x - 720);
    return off < 46
      ? top + 5 * p.wander(x / 9, 2)
      : top + 196 * (1 - Math.exp(-(off - 46) / 190)) + 5 * p.wander(x / 26, 4);
  };
  const rock = p.c.createLinearGradient(420, 0, 1020, 0);
  rock.addColorStop(0, '#3d2029');
  rock.addColorStop(0.5, '#56282b');
  rock.addColorStop(1, '#2a1620');
  p.c.fillStyle = rock;
  p.area(side);
  const flow = (path: string, width: number) => {
    p.line(path, width * 2.6, clear('#ff5a1e', 0.35));
    p.line(path, width, '#ff7a2a');
    p.line(path, width * 0.45, '#ffe08a');
  };
  flow('M700 94C690 122 712 136 690 164S640 202 604 262', 8);
  flow('M738 94C742 116 764 128 760 156S812 196 846 262', 6.5);
  flow('M690 164C700 186 716 200 712 232V270', 4);
  flow('M760 156C780 166 830 170 880 212', 3);
  p.c.fillStyle = '#ffe9a8';
  p.shape('M676 96Q720 84 764 96Q720 106 676 96Z');
  for (let bomb = 0; bomb < 90; bomb++) {
    const angle = p.random(-1.1, 1.1);
    const out = p.random(14, 130);
    p.c.fillStyle = clear(bomb % 3 ? '#ff9a3d' : '#fff0b8', p.random(0.5, 1));
    p.dot(720 + Math.sin(angle) * out, top - Math.cos(angle) * out * 0.62, p.random(0.7, 2.3));
  }
  p.ridge({ y: 240, swing: 14, wave: 170, colour: '#22131b', foot: '#140a10' });
  const woods = p.ridge({ y: 256, swing: 8, wave: 230, colour: '#140a10' });
  p.c.fillStyle = '#140a10';
  pines(p, woods, 24, 30);
};

/** Blossom on every tree, and some already on the way down. */
const spring: Scene = (p) => {
  p.sky(['#8fc4dc', '#cfe5df', '#fbf1dc'], 180);
  p.glow(300, 70, 320, '#fffbe6', 0.95);
  p.streaks(8, 16, 76, '#ffffff', 0.8);
  p.ridge({ y: 146, swing: 18, wave: 290, colour: '#b9d6b4', foot: '#cbe0ac', octaves: 2 });
  const middle = p.ridge({
    y: 178,
    swing: 14,
    wave: 330,
    colour: '#93c37c',
    foot: '#a9cf7e',
    octaves: 2,
  });
  const blossom = [
    { trunk: '#8a6a5c', leaves: '#eaa9ba', lit: '#fbd6dc' },
    { trunk: '#7a5a50', leaves: '#f6dfe0', lit: '#ffffff' },
  ];
  for (let tree = 0; tree < 26; tree++) {
    const x = (tree + p.random()) * 56;
    leafTree(p, x, middle(x), p.random(34, 52), blossom[tree % 3 ? 0 : 1]!);
  }
  const meadow = p.ridge({
    y: 226,
    swing: 14,
    wave: 420,
    colour: '#6aa85a',
    foot: '#4a8a48',
    octaves: 2,
  });
  for (const [x, height, kind] of [
    [236, 138, 0],
    [520, 108, 1],
    [1010, 150, 0],
    [1290, 118, 1],
  ] as const)
    leafTree(p, x, meadow(x) + 5, height, { ...blossom[kind]!, trunk: '#4a3530' });
  p.c.strokeStyle = '#3f7d42';
  grass(p, (x) => meadow(x) + 14, 6, 12);
  for (let flower = 0; flower < 330; flower++) {
    const x = p.random(0, WIDTH);
    p.c.fillStyle = ['#fff6d8', '#f6b6c6', '#f3cf5a', '#ffffff'][flower % 4]!;
    p.dot(x, meadow(x) + p.random(10, 52), p.random(0.9, 2.1));
  }
  for (let petal = 0; petal < 150; petal++) {
    p.c.fillStyle = clear(petal % 2 ? '#f9c3d0' : '#ffffff', p.random(0.6, 1));
    p.c.beginPath();
    p.c.ellipse(p.random(0, WIDTH), p.random(40, 240), 2.6, 1.3, p.random(0, 3), 0, 7);
    p.c.fill();
  }
};

/** The way up between two walls of rock, and those who take it. */
const adventure1: Scene = (p) => {
  p.sky(['#41689a', '#93b0c4', '#f3cf9e', '#fbe3b0'], 190);
  p.glow(730, 128, 360, '#fff1cc', 1);
  p.c.fillStyle = '#fffaea';
  p.dot(730, 122, 15);
  const snowy = (y: number, colour: string, foot: string, peaks: [number, number, number][]) => {
    const range = p.ridge({ y, swing: 15, wave: 90, colour, foot, octaves: 6, peaks });
    for (const [x, half, height] of peaks) snowcap(p, range, x, half * 0.3, height);
  };
  snowy(172, '#a8b6c2', '#e6cfae', [
    [610, 150, 60],
    [880, 170, 74],
  ]);
  snowy(196, '#7d92a6', '#c0b6a6', [
    [330, 260, 130],
    [1130, 280, 142],
  ]);
  // Walls of the pass, their lit edges towards the light.
  const wall = (path: string, lit: string) => {
    p.shape(path, '#3f5266');
    p.shape(lit, '#7f8c92');
  };
  wall(
    'M0 30L120 52L210 40L300 96L352 110L420 168L470 184L560 270H0Z',
    'M210 40L300 96L352 110L420 168L470 184L560 270H500L420 196L356 176L316 120L250 92Z',
  );
  wall(
    'M1440 10L1330 46L1250 30L1160 92L1096 104L1030 160L986 178L900 270H1440Z',
    'M1250 30L1160 92L1096 104L1030 160L986 178L900 270H960L1040 196L1090 176L1130 124L1200 88Z',
  );
  p.shape(
    'M560 270C640 236 760 232 722 208S742 188 736 182C760 190 764 200 752 208S850 236 900 270Z',
    '#d9bd8f',
  );
  const near = p.ridge({
    y: 262,
    swing: 6,
    wave: 200,
    colour: '#26323e',
    foot: '#18212a',
    peaks: [[730, 330, 36]],
  });
  p.c.fillStyle = '#26323e';
  for (const x of [60, 130, 196, 300, 1120, 1210, 1290, 1380])
    pine(p, x, near(x) + 4, p.random(56, 96));
  // The party: a staff, a shield, a pack, a small one in front.
  const ink = '#1d2832';
  const walker = (x: number, height: number, worn: string, held: string) =>
    p.at(x, near(x) + 2, height / 40, () => {
      p.shape(`M-8 3C-10 -10 -7 -24 0 -27C7 -24 9 -10 8 3Z${worn}`, ink);
      p.dot(1, -31, 4.8);
      p.line(held, 1.7, ink);
    });
  walker(640, 46, 'M-9 -33H11L5 -37L-2 -52L-4 -37Z', 'M3 -20L13 -18M13 4V-46');
  walker(
    692,
    44,
    'M-17 -23H-5V-12C-5 -6 -11 -2 -11 -2C-11 -2 -17 -6 -17 -12Z',
    'M3 -20L12 -18M10 4L16 -50',
  );
  walker(744, 43, 'M-6 -31L-1 -40L7 -33Z', 'M3 -20L15 -19M12 -36Q23 -19 12 -2ZM-9 -26L-3 -12');
  walker(786, 27, 'M-15 -25H-5V-8H-15Z', 'M4 -18L13 -24');
  p.line('M842 70q10 -9 17 0q8 -8 17 -1M910 92q6 -6 11 0q6 -5 11 0', 1.8, '#2c3a48');
};

export const wilderness = {
  forest,
  sky,
  hills,
  hell,
  sea,
  swamp,
  lake,
  desert,
  tundra,
  volcano,
  spring,
  adventure1,
};
