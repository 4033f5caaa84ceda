import { clear, mix } from './colour';
import { HEIGHT, type Painting, WIDTH } from './Painting';
import { bareTree, grass, leafTree, oldTrunk } from './plants';

type Scene = (p: Painting) => void;

function mushroom(
  p: Painting,
  x: number,
  y: number,
  size: number,
  cap: string,
  stem: string,
): void {
  p.at(x, y, size, () => {
    p.shape('M-4 3C-2 -8 -3 -16 -3 -22H4C4 -14 3 -6 6 3Z', stem);
    p.shape('M-20 -18C-18 -38 18 -38 21 -18C12 -13 -12 -13 -20 -18Z', cap);
    p.shape(
      'M-9 -27a3 2.4 0 1 0 6 0a3 2.4 0 1 0 -6 0M4 -30a2.6 2 0 1 0 5 0a2.6 2 0 1 0 -5 0M9 -22a2.4 1.8 0 1 0 4.8 0a2.4 1.8 0 1 0 -4.8 0',
      clear('#ffffff', 0.6),
    );
  });
}

/** A ring of mushrooms in the dusk, and trees that lean in to listen. */
const fey: Scene = (p) => {
  p.sky(['#1a1440', '#43307a', '#8a5aa6', '#d99ac0'], 205);
  p.stars(120, 130, '#ffe9ff');
  p.glow(720, 90, 330, '#f6d8ff', 0.9);
  p.c.fillStyle = '#fdf2ff';
  p.crescent(720, 76, 27);
  p.ridge({ y: 172, swing: 14, wave: 180, colour: '#76509a', foot: '#b57db4' });
  for (const [colour, count, height] of [
    ['#6a478f', 20, 120],
    ['#4c3375', 11, 170],
  ] as const) {
    p.c.strokeStyle = colour;
    for (let tree = 0; tree < count; tree++) {
      const x = ((tree + p.random()) / count) * WIDTH;
      if (Math.abs(x - 720) > 200) bareTree(p, x, 198 + height * 0.08, height, (720 - x) / 2600);
    }
    p.mist(110, 214, '#d79ad0', 0.3);
  }
  p.ridge({ y: 212, swing: 5, wave: 320, colour: '#3d5f7a', foot: '#2a3f66' });
  // The ring, far side first.
  p.glow(720, 222, 300, '#7dfff0', 0.65);
  const ring = (from: number, to: number) => {
    for (let at = from; at <= to; at++) {
      const angle = (at / 22) * Math.PI * 2;
      const [x, y] = [720 + Math.cos(angle) * 250, 222 + Math.sin(angle) * 26];
      const size = 0.42 + (y - 196) / 76;
      p.glow(x, y - 18 * size, 52 * size, '#8ffff0', 0.7);
      mushroom(p, x, y, size, '#5fd8d0', '#e6fff8');
    }
  };
  ring(12, 21);
  // A stag that is not quite there.
  p.at(706, 228, 1.1, () => {
    const pale = '#f2fbff';
    p.shape(
      'M-34 -36C-26 -46 0 -44 14 -46L24 -66L36 -70L46 -62L34 -57L28 -34C24 -26 18 -24 16 -22L18 0H14L9 -22C-6 -20 -18 -22 -24 -24L-26 0H-30L-32 -24C-38 -28 -38 -32 -34 -36Z',
      pale,
    );
    p.line(
      'M28 -68C22 -84 26 -94 20 -104M24 -84L12 -92M23 -94L32 -104M32 -69C34 -84 44 -90 44 -104M38 -86L52 -92M42 -94L36 -106',
      2.2,
      pale,
    );
  });
  ring(0, 11);
  for (const [x, flip] of [
    [70, 1],
    [1370, -1],
  ] as const) {
    p.c.strokeStyle = '#1b1340';
    bareTree(p, x, 262, 300, 0.14 * flip);
  }
  const near = p.ridge({ y: 256, swing: 5, wave: 260, colour: '#1b1340', foot: '#120c2e' });
  p.c.strokeStyle = '#1b1340';
  grass(p, near, 5, 17);
  for (let light = 0; light < 130; light++) {
    p.c.fillStyle = clear(light % 2 ? '#c8fff6' : '#ffd8f6', p.random(0.4, 1));
    p.dot(p.random(0, WIDTH), p.random(90, 250), p.random(0.6, 1.9));
  }
};

/** Small doors with light behind them, and their owners on the wing. */
const fairies: Scene = (p) => {
  p.sky(['#06202a', '#0f3f44', '#2a6a58', '#7fa868'], 205);
  p.glow(860, 140, 320, '#e3ffb0', 0.65);
  for (const [colour, count, width] of [
    ['#2f6a58', 40, 10],
    ['#1d4f4a', 22, 20],
    ['#12393c', 11, 34],
  ] as const) {
    p.c.fillStyle = colour;
    for (let trunk = 0; trunk < count; trunk++)
      oldTrunk(
        p,
        ((trunk + p.random()) / count) * WIDTH,
        200 + width * 0.5,
        width * p.random(0.7, 1.2),
      );
    p.mist(100, 226, '#9fd08a', 0.2);
  }
  const floor = p.ridge({ y: 230, swing: 7, wave: 240, colour: '#123a32', foot: '#0a241f' });
  const home = (x: number, size: number, cap: string) => {
    const y = floor(x) + 4;
    p.glow(x, y - 30 * size, 100 * size, '#ffcf6a', 0.6);
    p.at(x, y, size, () => {
      p.shape('M-21 3C-17 -16 -20 -34 -17 -50H18C19 -34 17 -16 23 3Z', '#f0e0c0');
      p.shape('M6 3C6 -20 8 -36 7 -50H18C19 -34 17 -16 23 3Z', '#d0b993');
      p.shape(
        'M-56 -44C-54 -92 -20 -112 0 -112C24 -112 54 -92 57 -44C30 -34 -30 -34 -56 -44Z',
        cap,
      );
      p.shape(
        'M18 -108C40 -98 55 -80 57 -44C46 -40 36 -38 26 -37C40 -62 34 -90 18 -108Z',
        mix(cap, '#2a0f18', 0.28),
      );
      p.c.fillStyle = '#fbeee0';
      for (const [dx, dy, r] of [
        [-30, -66, 7],
        [-6, -90, 8],
        [14, -62, 9],
        [38, -72, 6],
        [-14, -52, 4.5],
      ] as const)
        p.dot(dx, dy, r);
      p.shape('M-9 3V-16Q-1 -28 7 -16V3Z', '#ffc95a');
      p.shape('M9 -32a5 5 0 1 0 10 0a5 5 0 1 0 -10 0', '#ffc95a');
      p.line('M-1 3V-22M-9 -9H7', 1.2, '#8a5a30');
    });
  };
  home(300, 0.96, '#b23a34');
  home(420, 0.6, '#c8743a');
  home(1086, 1.02, '#8a3f7a');
  home(1216, 0.62, '#b23a34');
  home(730, 0.66, '#c8743a');
  const fairy = (x: number, y: number, size: number, facing: 1 | -1, glow: string) => {
    p.glow(x, y, 74 * size, glow, 0.95);
    p.at(
      x,
      y,
      size,
      () => {
        const wing = clear('#f4fff0', 0.78);
        p.shape('M-1 -3C-24 -32 -38 -24 -30 -8C-26 0 -12 2 -1 -1Z', wing);
        p.shape('M-1 0C-20 4 -28 16 -18 20C-8 22 -2 10 0 3Z', wing);
        p.shape('M-3 -6C2 -10 6 -6 5 0L12 14C6 18 -4 18 -7 14Z', '#2d5a3a');
        p.line('M-2 15L-8 28M4 15L0 29M4 -3L15 -9', 2, '#f0cfae');
        p.c.fillStyle = '#f0cfae';
        p.dot(3, -12, 5);
        p.shape('M-3 -13C-3 -22 9 -22 9 -14C4 -18 0 -16 -3 -8Z', '#c9803a');
      },
      facing,
    );
    for (let dust = 0; dust < 26; dust++) {
      p.c.fillStyle = clear('#fff6c0', p.random(0.3, 0.95));
      p.dot(x - facing * p.random(6, 90) * size, y + p.random(4, 40) * size, p.random(0.6, 1.7));
    }
  };
  fairy(560, 150, 1, 1, '#d6ffa0');
  fairy(880, 120, 1.16, -1, '#ffe9a0');
  fairy(180, 132, 0.86, 1, '#b8f4ff');
  fairy(1336, 140, 0.92, -1, '#ffd0f0');
  fairy(1000, 66, 0.56, 1, '#d6ffa0');
  p.c.strokeStyle = '#0a241f';
  grass(p, (x) => floor(x) + 16, 5, 18);
  for (const [x, size] of [
    [40, 0.7],
    [520, 0.6],
    [620, 0.44],
    [930, 0.6],
    [1400, 0.8],
  ] as const)
    mushroom(p, x, floor(x) + 22, size, '#d9e6a0', '#f4f6dc');
  for (let light = 0; light < 120; light++) {
    p.c.fillStyle = clear('#f0ffb0', p.random(0.3, 0.95));
    p.dot(p.random(0, WIDTH), p.random(40, 240), p.random(0.5, 1.6));
  }
};

const UNICORN = {
  body: 'M-58 -52C-50 -66 -26 -66 -4 -62C8 -62 16 -66 22 -76L34 -104C38 -112 46 -114 52 -112L58 -120L59 -110L76 -94C80 -88 76 -84 70 -85L56 -89C52 -84 50 -74 46 -62C42 -48 36 -42 32 -38L36 -20L30 2H24L27 -19L20 -36C4 -30 -20 -30 -32 -34L-40 -20L-36 2H-42L-49 -20L-50 -34C-58 -38 -62 -44 -58 -52Z',
  farLegs: 'M16 -36L22 -18L14 1H8L13 -18L4 -36ZM-30 -36L-26 -18L-24 2H-30L-34 -18L-42 -36Z',
  mane: 'M54 -112C40 -122 26 -110 22 -96C16 -88 6 -84 2 -72C10 -76 16 -74 20 -78C18 -70 12 -66 12 -58C24 -64 34 -78 38 -92C42 -100 46 -106 54 -112Z',
  tail: 'M-57 -54C-78 -62 -90 -46 -86 -28C-82 -16 -90 -8 -98 -4C-82 -2 -70 -12 -70 -26C-70 -38 -66 -44 -56 -44Z',
  horn: 'M56 -112L84 -142L62 -107Z',
};

function unicorn(
  p: Painting,
  x: number,
  y: number,
  size: number,
  facing: 1 | -1,
  hair: string,
): void {
  p.at(
    x,
    y,
    size,
    () => {
      p.shape(UNICORN.farLegs, '#d3cfe0');
      p.shape(UNICORN.tail, hair);
      p.shape(UNICORN.body, '#fdfbff');
      p.shape(UNICORN.mane, hair);
      p.shape(UNICORN.horn, '#e6b94e');
      p.c.fillStyle = '#4a3f66';
      p.dot(59, -100, 1.8);
    },
    facing,
  );
}

/** Birches, first light, and two who came down to the water. */
const unicorns: Scene = (p) => {
  p.sky(['#8fa4d0', '#cbb8dc', '#f4cfd0', '#fbe8cc'], 195);
  p.glow(760, 150, 400, '#fff4dc', 1);
  p.ridge({ y: 168, swing: 16, wave: 230, colour: '#c3bcd6', foot: '#ecd6d2', octaves: 3 });
  for (const [colour, leaves, lit, count, height] of [
    ['#cfc6da', '#cdb9d8', '#e3cfe0', 22, 84],
    ['#b9aecb', '#b29fcb', '#d3bddb', 14, 118],
  ] as const) {
    for (let tree = 0; tree < count; tree++) {
      const x = ((tree + p.random()) / count) * WIDTH;
      leafTree(p, x, 196 + height * 0.06, height * p.random(0.8, 1.15), {
        trunk: colour,
        leaves,
        lit,
      });
    }
    p.mist(110, 214, '#fbe6dc', 0.42);
  }
  p.ridge({ y: 208, swing: 5, wave: 360, colour: '#a9bfa8', foot: '#86a890', octaves: 2 });
  // The pool.
  const pool = p.c.createLinearGradient(0, 222, 0, 262);
  pool.addColorStop(0, '#f6e4e4');
  pool.addColorStop(1, '#8fa9cf');
  p.c.fillStyle = pool;
  p.shape('M500 240C560 218 930 216 1010 238C1040 258 900 268 740 268S470 262 500 240Z');
  for (let ripple = 0; ripple < 34; ripple++) {
    p.c.fillStyle = clear('#ffffff', p.random(0.3, 0.8));
    p.c.fillRect(p.random(560, 920), p.random(230, 260), p.random(14, 60), 1.1);
  }
  p.glow(430, 180, 190, '#fffaf0', 0.6);
  p.glow(1090, 186, 160, '#fffaf0', 0.5);
  unicorn(p, 430, 240, 1.12, 1, '#c39bd6');
  unicorn(p, 1090, 238, 0.92, -1, '#e7a9c0');
  unicorn(p, 1196, 230, 0.5, -1, '#c39bd6');
  // Birch trunks frame it.
  for (const [x, width] of [
    [60, 22],
    [132, 13],
    [236, 17],
    [1310, 17],
    [1392, 24],
  ] as const) {
    p.shape(
      `M${x - width / 2} ${HEIGHT}L${x - width * 0.36} 0h${width * 0.72}L${x + width / 2} ${HEIGHT}Z`,
      '#f7f1f2',
    );
    p.shape(
      `M${x + width * 0.12} ${HEIGHT}L${x + width * 0.1} 0h${width * 0.26}L${x + width / 2} ${HEIGHT}Z`,
      '#cdc2d6',
    );
    for (let mark = 0; mark < 12; mark++) {
      const y = mark * 23 + p.random(0, 14);
      p.line(
        `M${x - width * 0.4} ${y}q${width * 0.3} 2 ${width * p.random(0.2, 0.6)} 0`,
        2.1,
        '#6d5f7e',
      );
    }
  }
  const meadow = (x: number) => 258 + 5 * p.wander(x / 190, 2) - (Math.abs(x - 720) > 380 ? 6 : -8);
  p.c.strokeStyle = '#5f8a70';
  grass(p, meadow, 5, 15);
  p.c.fillStyle = '#5f8a70';
  p.area((x) => meadow(x) + 3);
  for (let flower = 0; flower < 190; flower++) {
    const x = p.random(0, WIDTH);
    p.c.fillStyle = ['#fff6fb', '#e9b6d4', '#c9b6ee', '#f6dca0'][flower % 4]!;
    p.dot(x, meadow(x) + p.random(-6, 12), p.random(1, 2.2));
  }
};

/** Crystals that light their own cave. */
const cavern: Scene = (p) => {
  p.sky(['#0a0d26', '#1b2454', '#2d4a80', '#1b2f5c'], HEIGHT);
  p.glow(560, 170, 380, '#6fd0ff', 0.8);
  p.glow(1060, 176, 330, '#c08cff', 0.8);
  const hanging = (colour: string, reach: number, count: number) => {
    p.c.fillStyle = colour;
    p.c.fillRect(0, 0, WIDTH, reach * 0.2);
    for (let one = 0; one < count; one++) {
      const x = ((one + p.random()) / count) * WIDTH;
      const half = p.random(0.09, 0.24) * reach;
      const length = reach * p.random(0.35, 1.1);
      p.shape(
        `M${x - half * 2} 0Q${x - half * 0.6} ${length * 0.3} ${x} ${length}Q${x + half * 0.6} ${length * 0.3} ${x + half * 2} 0Z`,
      );
    }
  };
  hanging('#24386c', 120, 34);
  p.ridge({ y: 200, swing: 14, wave: 110, colour: '#24386c', foot: '#1d2c58', octaves: 5 });
  hanging('#172550', 92, 26);
  const crystal = (x: number, y: number, height: number, lean: number, colour: string) => {
    const half = height * 0.13;
    p.c.save();
    p.c.translate(x, y);
    p.c.rotate(lean);
    p.shape(
      `M${-half} 6V${-height * 0.8}L${-half * 0.1} ${-height}L${half} ${-height * 0.76}V6Z`,
      colour,
    );
    p.shape(
      `M${-half} 6V${-height * 0.8}L${-half * 0.1} ${-height}L${-half * 0.2} 6Z`,
      mix(colour, '#ffffff', 0.5),
    );
    p.shape(
      `M${half * 0.45} 6V${-height * 0.86}L${half} ${-height * 0.76}V6Z`,
      mix(colour, '#101a44', 0.45),
    );
    p.c.restore();
  };
  const cluster = (x: number, y: number, size: number, colour: string) => {
    p.glow(x, y - size * 0.5, size * 1.9, colour, 0.75);
    for (const [dx, height, lean] of [
      [-0.34, 0.6, -0.55],
      [0.36, 0.66, 0.5],
      [-0.2, 0.86, -0.27],
      [0.22, 0.92, 0.24],
      [0, 1.14, -0.03],
      [-0.44, 0.32, -0.75],
      [0.48, 0.34, 0.8],
    ] as const)
      crystal(
        x + dx * size * 0.66,
        y,
        size * height,
        lean,
        mix(colour, '#2a4aa0', p.random(0, 0.28)),
      );
  };
  for (const [x, y, size, colour] of [
    [250, 210, 74, '#4fb8e8'],
    [560, 212, 122, '#52d0f0'],
    [830, 208, 60, '#7a8cf0'],
    [1060, 214, 116, '#b07cf0'],
    [1300, 208, 70, '#d678e0'],
  ] as const)
    cluster(x, y, size, colour);
  // A pool holds their light.
  const top = 216;
  p.c.save();
  p.c.globalAlpha = 0.5;
  p.c.translate(0, top * 2);
  p.c.scale(1, -1);
  p.c.drawImage(p.canvas, 0, top - 54, WIDTH, 54, 0, top - 54, WIDTH, 54);
  p.c.restore();
  for (let ripple = 0; ripple < 120; ripple++) {
    p.c.fillStyle = clear('#c9ecff', p.random(0.1, 0.42));
    p.c.fillRect(p.random(0, WIDTH), p.random(top + 2, HEIGHT), p.random(14, 60), 1.1);
  }
  const near = p.ridge({
    y: 262,
    swing: 12,
    wave: 150,
    colour: '#0b1232',
    foot: '#070b20',
    octaves: 5,
  });
  for (const x of [90, 404, 900, 1190, 1400]) {
    const half = p.random(12, 24);
    p.shape(
      `M${x - half * 1.6} ${near(x) + 12}Q${x - half * 0.3} ${near(x) - 4} ${x} ${near(x) - p.random(26, 60)}Q${x + half * 0.3} ${near(x) - 4} ${x + half * 1.6} ${near(x) + 12}Z`,
      '#0b1232',
    );
  }
  hanging('#0b1232', 54, 19);
  p.at(716, 226, 0.9, () => {
    // Somebody with a lantern, to say how large it is.
    p.shape('M-8 4C-9 -12 -7 -26 0 -28C7 -26 9 -12 8 4Z', '#0b1232');
    p.c.fillStyle = '#0b1232';
    p.dot(0, -32, 5);
    p.line('M4 -22L16 -24V-16', 1.8, '#0b1232');
  });
  p.glow(730, 214, 46, '#ffd27a', 0.95);
  p.c.fillStyle = '#fff0c0';
  p.dot(730, 214, 3);
};

export const wonders = { fey, fairies, unicorns, cavern };
