import { battlements, column, house, houses, tower, windows } from './buildings';
import { clear, mix } from './colour';
import { HEIGHT, type Painting, WIDTH } from './Painting';
import { bareTree, grass, leafTree, pines } from './plants';

type Scene = (p: Painting) => void;

/** Row on row of spears, and banners with nothing on them. */
const army: Scene = (p) => {
  p.sky(['#2c2a2e', '#6e5a4e', '#c98a52', '#f2c27a'], 190);
  p.glow(1020, 168, 380, '#ffdc9a', 0.95);
  p.streaks(18, 8, 110, '#2f2a2c', 0.6);
  p.ridge({ y: 168, swing: 14, wave: 200, colour: '#a9774c', foot: '#d79a5c' });
  for (let smoke = 0; smoke < 3; smoke++) {
    const x = [180, 760, 1310][smoke]!;
    for (let puff = 0; puff < 40; puff++) {
      const up = puff / 40;
      p.c.fillStyle = clear('#4a3b38', 0.32 * (1 - up));
      p.dot(x + up * up * 90 + p.wander(up * 6 + smoke * 9) * 16, 166 - up * 140, 5 + up * 20);
    }
  }
  const soldier = (x: number, y: number, height: number) => {
    const head = height * 0.15;
    p.c.fillRect(x - height * 0.17, y - height * 0.74, height * 0.34, height);
    p.dot(x, y - height * 0.84, head);
    p.shape(
      `M${x - head * 1.2} ${y - height * 0.86}L${x} ${y - height * 1.16}L${x + head * 1.2} ${y - height * 0.86}Z`,
    );
    p.c.beginPath();
    p.c.ellipse(x + height * 0.13, y - height * 0.42, height * 0.17, height * 0.25, 0, 0, 7);
    p.c.fill();
  };
  const rank = (colour: string, y: number, height: number, flags: number) => {
    const ground = p.ridge({ y, swing: 9, wave: 340, colour, foot: colour, octaves: 2 });
    p.c.fillStyle = colour;
    p.c.strokeStyle = colour;
    for (let x = -10; x < WIDTH + 10; x += height * p.random(0.42, 0.54)) {
      const foot = ground(x) + 2;
      soldier(x, foot, height * p.random(0.92, 1.06));
      const spear = height * p.random(1.8, 2.15);
      const lean = p.random(-0.05, 0.05) * spear;
      p.line(`M${x - height * 0.24} ${foot}l${lean} ${-spear}`, Math.max(0.9, height * 0.045));
      p.shape(
        `M${x - height * 0.24 + lean - height * 0.05} ${foot - spear}l${height * 0.05} ${-height * 0.2}l${height * 0.05} ${height * 0.2}Z`,
      );
    }
    for (let flag = 0; flag < flags; flag++) {
      const x = ((flag + p.random(0.2, 0.8)) / flags) * WIDTH;
      const top = ground(x) - height * 3.1;
      p.line(`M${x} ${ground(x)}V${top}`, height * 0.07);
      const w = height * 1.15;
      p.shape(
        `M${x} ${top}q${w * 0.3} ${-height * 0.14} ${w * 0.55} 0t${w * 0.5} 0l${-w * 0.22} ${height * 0.42}l${w * 0.2} ${height * 0.42}q${-w * 0.25} ${height * 0.12} ${-w * 0.5} 0t${-w * 0.53} 0Z`,
      );
    }
  };
  rank('#7d5540', 182, 17, 14);
  p.mist(120, 200, '#f0b874', 0.4);
  rank('#4a3531', 206, 29, 9);
  rank('#1d1719', 246, 46, 6);
};

/** A temple that has lost its roof and kept its steps. */
const ruins: Scene = (p) => {
  p.sky(['#4a7486', '#a7bfae', '#f0d69c', '#f6c07c'], 190);
  p.glow(560, 132, 340, '#fff0c8', 1);
  p.c.fillStyle = '#fff8e2';
  p.dot(560, 128, 17);
  p.streaks(9, 14, 90, '#fff0d4', 0.6);
  p.ridge({ y: 158, swing: 26, wave: 190, colour: '#a9b49a', foot: '#dcc894', octaves: 5 });
  p.ridge({ y: 184, swing: 14, wave: 260, colour: '#869570', foot: '#b0ae7a' });
  const hill = p.ridge({
    y: 218,
    swing: 6,
    wave: 420,
    colour: '#5f7450',
    foot: '#3f5638',
    peaks: [[880, 460, 18]],
  });
  const stone = { stone: '#8a7a66', shade: '#ad9674' };
  const base = 206;
  for (const [width, step] of [
    [440, 0],
    [416, 1],
    [392, 2],
  ] as const)
    p.shape(
      `M${880 - width / 2} ${base - step * 6 + 6}h${width}v-7h${-width}Z`,
      step % 2 ? '#8a7a66' : '#77695a',
    );
  const heights = [104, 104, 104, 104, 104, 62, 34, 80];
  for (const [at, height] of heights.entries())
    column(p, 714 + at * 48, base - 12, 17, height, { ...stone, whole: height === 104 });
  p.shape('M694 87V72H916L908 87Z', '#77695a');
  p.shape('M694 72L792 34L830 48L846 44L872 62L870 72Z', '#8a7a66');
  p.shape('M724 69L792 43L826 56L846 69Z', '#6c5f52');
  // What fell.
  for (const [x, tilt] of [
    [1110, -0.1],
    [1176, 0.14],
    [1040, 0.05],
  ] as const) {
    p.c.save();
    p.c.translate(x, hill(x) + 2);
    p.c.rotate(tilt);
    p.shape('M-26 2V-14H26V2Z', '#77695a');
    p.c.fillStyle = '#a08c70';
    p.c.beginPath();
    p.c.ellipse(26, -6, 5, 8, 0, 0, 7);
    p.c.fill();
    p.c.restore();
  }
  for (const [x, height] of [
    [330, 70],
    [388, 46],
    [444, 84],
  ] as const)
    column(p, x, hill(x) + 3, 14, height, { ...stone, whole: height > 80 });
  const near = p.ridge({ y: 250, swing: 10, wave: 300, colour: '#2f4630', foot: '#213323' });
  p.c.fillStyle = '#2f4630';
  pines(p, (x) => near(x) + 6, 74, 58);
  p.c.strokeStyle = '#2f4630';
  grass(p, near, 6, 12);
};

/** Pillars to both sides, light from high windows, and a throne at the end. */
const hall: Scene = (p) => {
  p.sky(['#2b2a30', '#4b474a', '#5c554f'], HEIGHT);
  const middle = 720;
  // The far wall with its round window.
  p.shape('M560 226V84Q720 -30 880 84V226Z', '#77706a');
  p.glow(middle, 92, 300, '#ffe7b0', 0.9);
  p.c.fillStyle = '#fff0c4';
  p.dot(middle, 88, 30);
  p.c.strokeStyle = '#5c554f';
  for (let spoke = 0; spoke < 8; spoke++) {
    const angle = (spoke * Math.PI) / 4;
    p.line(`M${middle} 88l${Math.cos(angle) * 30} ${Math.sin(angle) * 30}`, 2.6);
  }
  p.c.beginPath();
  p.c.arc(middle, 88, 10, 0, 7);
  p.c.stroke();
  // Floor and carpet run towards us.
  p.shape('M560 216H880L1440 270H0Z', '#6b625a');
  p.shape('M690 210H750L930 270H510Z', '#7c2a22');
  p.shape('M694 210H698L534 270H526ZM746 210H742L906 270H914Z', '#d9a84e');
  p.at(middle, 214, 1, () => {
    p.shape('M-34 2H34V-6H-34ZM-26 -6H26V-12H-26Z', '#3a3532');
    p.shape('M-18 -12V-66L-10 -74L0 -84L10 -74L18 -66V-12Z', '#3a3532');
    p.shape('M-11 -12V-58L0 -70L11 -58V-12Z', '#8f2a21');
    p.shape('M-24 -12V-32H-16V-12ZM16 -12V-32H24V-12Z', '#3a3532');
  });
  for (let bay = 4; bay >= 0; bay--) {
    const near = 1 - bay / 5;
    const out = 130 + near ** 1.7 * 590;
    const width = 15 + near ** 1.8 * 66;
    const foot = 214 + near ** 1.5 * 58;
    const top = 62 - near ** 1.4 * 92;
    const stone = mix('#68615b', '#27252a', near ** 0.8);
    const lit = mix('#857a6c', '#4a4441', near ** 0.8);
    for (const side of [-1, 1]) {
      const x = middle + side * out;
      p.shape(`M${x - width / 2} ${foot}V${top}h${width}V${foot}Z`, stone);
      p.shape(`M${x - side * width * 0.5} ${foot}V${top}h${side * width * 0.3}V${foot}Z`, lit);
      p.shape(
        `M${x - width * 0.72} ${foot + 4}v${-width * 0.3}h${width * 1.44}v${width * 0.3}Z`,
        stone,
      );
      p.shape(
        `M${x - width * 0.72} ${top + width * 0.34}v${-width * 0.3}h${width * 1.44}v${width * 0.3}Z`,
        stone,
      );
      if (bay === 1 || bay === 3) {
        const torch = { x: x - side * width * 0.76, y: foot - (foot - top) * 0.52 };
        p.line(`M${torch.x} ${torch.y + width * 0.34}V${torch.y}`, width * 0.12, '#2a2320');
        p.glow(torch.x, torch.y - 4, 60 + width * 2, '#ff9d42', 0.8);
        p.shape(
          `M${torch.x} ${torch.y - width * 0.42}q${width * 0.2} ${width * 0.3} 0 ${width * 0.44}q${-width * 0.2} ${-width * 0.14} 0 ${-width * 0.44}Z`,
          '#ffd98a',
        );
      }
      // A banner hangs in every other bay.
      if (bay === 2 || bay === 0) {
        const x1 = x - side * width * 1.35;
        const w = width * 0.62;
        p.shape(
          `M${x1 - w / 2} ${top + 44}h${w}v${w * 2.1}l${-w / 2} ${w * 0.5}l${-w / 2} ${-w * 0.5}Z`,
          mix('#8f2a21', '#3f1512', near * 0.6),
        );
      }
    }
  }
  p.c.save();
  p.c.globalCompositeOperation = 'screen';
  for (const [x, lean] of [
    [560, -170],
    [640, -90],
    [800, 90],
    [880, 170],
  ] as const) {
    const beam = p.c.createLinearGradient(0, 60, 0, 250);
    beam.addColorStop(0, clear('#ffe6b0', 0.26));
    beam.addColorStop(1, clear('#ffe6b0', 0));
    p.c.fillStyle = beam;
    p.shape(`M${middle + (x - middle) * 0.2} 80h14L${x + lean + 60} 250h-90Z`);
  }
  p.c.restore();
};

/** The hour when the lamps are lit. */
const city: Scene = (p) => {
  p.sky(['#2a2852', '#6a4876', '#c4667a', '#f2955f', '#fbca80'], 190);
  p.glow(960, 162, 380, '#ffd890', 1);
  p.c.fillStyle = '#fff0c6';
  p.dot(960, 150, 20);
  p.streaks(15, 12, 120, '#f4a07a', 0.5);
  p.ridge({ y: 164, swing: 22, wave: 220, colour: '#a9607a', foot: '#e08a6c' });
  const far = p.ridge({ y: 182, swing: 8, wave: 260, colour: '#85506e', foot: '#a9607a' });
  houses(p, far, 30, 1420, 13, { wall: '#85506e', roof: '#7a4867', lit: '#ffd890' });
  for (const [x, width, height] of [
    [420, 13, 62],
    [452, 10, 48],
    [1180, 12, 58],
    [1246, 10, 44],
  ] as const)
    tower(p, x, far(x), width, height, { wall: '#85506e', roof: '#74425f' });
  const middle = p.ridge({ y: 206, swing: 7, wave: 300, colour: '#573a5c', foot: '#6a4468' });
  // The great dome.
  p.at(690, middle(690) + 3, 1.18, () => {
    p.shape('M-62 0V-38H62V0Z', '#573a5c');
    p.shape('M-46 -38C-46 -84 -20 -96 0 -104C20 -96 46 -84 46 -38Z', '#4c3254');
    p.line('M0 -102V-124', 2.6, '#4c3254');
    p.shape('M-12 -38C-12 -76 -6 -92 0 -100C6 -92 12 -76 12 -38Z', '#6a4468');
    windows(p, { x: -56, y: -34, width: 112, height: 32 }, '#ffd27a', 4.4, 0.75);
  });
  houses(p, middle, -10, 600, 21, { wall: '#573a5c', roof: '#4a3050', lit: '#ffd27a' });
  houses(p, middle, 772, 1450, 21, { wall: '#573a5c', roof: '#4a3050', lit: '#ffd27a' });
  for (const [x, width, height] of [
    [570, 18, 92],
    [812, 18, 92],
    [236, 17, 84],
    [1116, 19, 98],
    [1330, 15, 70],
  ] as const)
    tower(p, x, middle(x), width, height, { wall: '#573a5c', roof: '#45294a', lit: '#ffd27a' });
  const near = p.ridge({ y: 244, swing: 5, wave: 360, colour: '#2a1f36', foot: '#1c1526' });
  houses(p, near, -20, WIDTH + 20, 38, { wall: '#2e2139', roof: '#241a2e', lit: '#ffc868' });
  for (const [x, height] of [
    [90, 74],
    [1010, 84],
    [1412, 70],
  ] as const)
    tower(p, x, near(x), 22, height, { wall: '#2e2139', roof: '#241a2e', lit: '#ffc868' });
};

/** Stones under the moon, an iron gate, and a crow who has time. */
const graveyard: Scene = (p) => {
  p.sky(['#0d1a1c', '#22393a', '#4f6a5e', '#93a586'], 195);
  p.stars(90, 120, '#e6f0d8');
  p.glow(1010, 88, 300, '#dcecc8', 0.95);
  p.c.fillStyle = '#f2f4de';
  p.dot(1010, 88, 27);
  p.c.fillStyle = clear('#c3cfae', 0.6);
  p.dot(1002, 82, 6);
  p.dot(1018, 98, 4);
  p.streaks(10, 40, 130, '#5d7768', 0.55);
  const far = p.ridge({ y: 172, swing: 12, wave: 200, colour: '#5c7564', foot: '#8a9c7e' });
  p.c.fillStyle = '#5c7564';
  pines(p, far, 17, 30);
  p.mist(110, 206, '#b9c6a0', 0.5);
  const chapelHill = p.ridge({
    y: 204,
    swing: 7,
    wave: 300,
    colour: '#3c5347',
    foot: '#55695a',
    peaks: [[350, 260, 20]],
  });
  const chapel = '#2f443b';
  house(p, 300, chapelHill(330) + 4, 76, 40, { wall: chapel, roof: '#28392f' });
  tower(p, 296, chapelHill(296) + 4, 26, 70, { wall: chapel, roof: '#28392f' });
  p.shape('M332 184v-12q6 -9 12 0v12Z', '#e8d99a');
  const grave = (x: number, y: number, size: number, colour: string) => {
    p.c.save();
    p.c.translate(x, y);
    p.c.rotate(p.random(-0.13, 0.13));
    p.c.scale(size, size);
    const kind = Math.floor(p.random(0, 4));
    p.shape(
      [
        'M-9 4V-18C-9 -30 9 -30 9 -18V4Z',
        'M-2.5 4V-14H-10V-20H-2.5V-32H2.5V-20H10V-14H2.5V4Z',
        'M-10 4V-24L0 -30L10 -24V4Z',
        'M-7 4L-5 -34L0 -40L5 -34L7 4Z',
      ][kind]!,
      colour,
    );
    p.shape('M-13 5V0H13V5Z', colour);
    p.c.restore();
  };
  for (let stone = 0; stone < 34; stone++) {
    const x = stone * 43 + p.random(0, 26);
    grave(x, chapelHill(x) + 5, p.random(0.42, 0.6), '#31463c');
  }
  const middle = p.ridge({ y: 232, swing: 7, wave: 260, colour: '#22332c', foot: '#2c3f36' });
  for (let stone = 0; stone < 22; stone++) {
    const x = stone * 67 + p.random(0, 34);
    if (x < 1130 || x > 1290) grave(x, middle(x) + 4, p.random(0.95, 1.3), '#1c2b25');
  }
  p.c.strokeStyle = '#16231e';
  bareTree(p, 1208, middle(1208) + 4, 196, -0.08);
  p.mist(196, 258, '#9fb092', 0.3);
  const near = p.ridge({ y: 260, swing: 4, wave: 300, colour: '#0e1815' });
  // The fence, and the gate in it.
  for (let x = 8; x < WIDTH; x += 17) {
    if (x > 560 && x < 690) continue;
    p.line(`M${x} ${near(x)}V${226}`, 2, '#0e1815');
    p.shape(`M${x - 3.2} 227L${x} 217L${x + 3.2} 227Z`, '#0e1815');
  }
  p.line('M0 234H562M690 234H1440M0 252H562M690 252H1440', 2, '#0e1815');
  for (const x of [562, 690])
    p.shape(
      `M${x - 9} 268V200h18V268ZM${x - 12} 201h24v-6h-24ZM${x - 5} 195q5 -14 10 0Z`,
      '#0e1815',
    );
  p.line('M562 204Q626 150 690 204', 3, '#0e1815');
  p.at(562, 187, 0.9, () =>
    p.shape(
      'M-16 2C-10 -10 -2 -14 6 -12C10 -18 18 -16 18 -12L26 -9L17 -8C14 2 2 6 -6 4L-24 10Z',
      '#0e1815',
    ),
  );
};

/** Lanterns over the square, tents under them, fire in the sky. */
const festival: Scene = (p) => {
  p.sky(['#151437', '#2c2a5c', '#5d4278', '#b5667a'], 200);
  p.stars(110, 110);
  const burst = (x: number, y: number, radius: number, colour: string) => {
    p.glow(x, y, radius * 2.1, colour, 0.6);
    for (let ray = 0; ray < 26; ray++) {
      const angle = (ray / 26) * Math.PI * 2 + 0.1;
      const out = radius * (ray % 2 ? 1 : 0.72);
      const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
      p.line(
        `M${x + dx * out * 0.3} ${y + dy * out * 0.3}Q${x + dx * out * 0.8} ${y + dy * out * 0.74} ${x + dx * out} ${y + dy * out + 5}`,
        1.5,
        clear(colour, 0.85),
      );
      p.c.fillStyle = '#fff8e0';
      p.dot(x + dx * out, y + dy * out + 5, 1.5);
    }
  };
  burst(300, 62, 50, '#ffd36a');
  burst(1090, 54, 46, '#ff8fa0');
  burst(1230, 88, 28, '#8fe0ff');
  const town = p.ridge({ y: 186, swing: 6, wave: 260, colour: '#3a2c58', foot: '#4a3560' });
  houses(p, town, -10, WIDTH + 10, 26, { wall: '#3a2c58', roof: '#2f244a', lit: '#ffd27a' });
  p.ridge({ y: 214, swing: 4, wave: 380, colour: '#59395a', foot: '#3c2846' });
  p.glow(720, 206, 420, '#ffb060', 0.55);
  const tent = (x: number, y: number, size: number, colours: [string, string]) =>
    p.at(x, y, size, () => {
      const stripes = 8;
      for (let stripe = 0; stripe < stripes; stripe++) {
        const [a, b] = [stripe, stripe + 1].map((at) => -60 + (at / stripes) * 120) as [
          number,
          number,
        ];
        p.shape(`M${a} -36L0 -92L${b} -36Z`, colours[stripe % 2]);
        p.shape(
          `M${a * 0.9} -36H${b * 0.9}V2H${a * 0.9}Z`,
          mix(colours[stripe % 2]!, '#2a1c38', 0.22),
        );
        p.shape(`M${a} -37H${b}Q${(a + b) / 2} -24 ${a} -37Z`, colours[stripe % 2]);
      }
      p.shape('M-11 2V-24L0 -34L11 -24V2Z', '#ffd98a');
      p.line('M0 -90V-112', 2, '#2a1c38');
      p.shape('M0 -112q12 -6 24 2l-7 5l7 6q-12 -7 -24 0Z', colours[0]);
    });
  tent(236, 224, 1.08, ['#b53a30', '#f4e2bc']);
  tent(520, 218, 0.74, ['#2f6f8f', '#f4e2bc']);
  tent(960, 220, 0.8, ['#7a3a86', '#f4e2bc']);
  tent(1230, 226, 1.06, ['#2f7a5a', '#f4e2bc']);
  // The maypole.
  p.line('M740 238V70', 5, '#f0dcb4');
  p.c.fillStyle = '#8fc07a';
  p.dot(740, 70, 10);
  ['#e0564a', '#f3cf5a', '#6fc0d8', '#e58fb0', '#8fc07a', '#f4e2bc'].forEach((colour, at) => {
    const end = 740 + (at - 2.5) * 46;
    p.line(`M740 72Q${(740 + end) / 2 + 4} ${150} ${end} 214`, 2.4, colour);
  });
  const crowd = p.ridge({ y: 246, swing: 3, wave: 500, colour: '#1d1429', foot: '#140e1d' });
  p.c.fillStyle = '#1d1429';
  p.c.strokeStyle = '#1d1429';
  for (let x = 0; x < WIDTH; x += p.random(9, 19)) {
    const height = p.random(17, 27);
    const y = crowd(x) + 3;
    p.shape(
      `M${x - height * 0.27} ${y}C${x - height * 0.24} ${y - height * 0.7} ${x + height * 0.24} ${y - height * 0.7} ${x + height * 0.27} ${y}Z`,
    );
    p.dot(x, y - height * 0.82, height * 0.16);
    if (p.random() < 0.24)
      p.line(`M${x + 2} ${y - height * 0.5}l${p.random(3, 8)} ${-height * 0.62}`, 2.4);
  }
  // Lanterns on lines across the whole square.
  for (const [y, sag, gap] of [
    [112, 34, 360],
    [140, 26, 290],
  ] as const)
    for (let from = -60; from < WIDTH; from += gap) {
      p.line(
        `M${from} ${y}Q${from + gap / 2} ${y + sag * 2} ${from + gap} ${y}`,
        1.2,
        clear('#1d1429', 0.9),
      );
      for (let lamp = 1; lamp < 8; lamp++) {
        const part = lamp / 8;
        const hang = y + 4 * sag * part * (1 - part) + 6;
        const x = from + gap * part;
        p.glow(x, hang, 24, '#ffc060', 0.65);
        p.c.fillStyle = ['#ffd98a', '#ffb45a', '#ff9a7a'][lamp % 3]!;
        p.c.beginPath();
        p.c.ellipse(x, hang, 4.4, 5.4, 0, 0, 7);
        p.c.fill();
      }
    }
};

/** Ploughed, sown, ripe and stacked: four fields and the mill. */
const farms: Scene = (p) => {
  p.sky(['#6fa3c0', '#b9d4cf', '#f6e6b8', '#fbd892'], 175);
  p.glow(1180, 78, 330, '#fff3c4', 1);
  p.c.fillStyle = '#fffbe8';
  p.dot(1180, 78, 17);
  p.streaks(8, 14, 80, '#fffaf0', 0.7);
  p.ridge({ y: 146, swing: 16, wave: 260, colour: '#a3bd92', foot: '#c9cd94', octaves: 2 });
  const back = p.ridge({
    y: 166,
    swing: 8,
    wave: 320,
    colour: '#c7b45e',
    foot: '#d9c26c',
    octaves: 2,
  });
  const fields = ['#8fae4e', '#d8b552', '#a2703f', '#e2c768', '#6f9a48', '#c9973f', '#a9bb58'];
  // Furrows meet far behind the hills.
  p.c.save();
  p.c.beginPath();
  p.c.moveTo(0, HEIGHT);
  for (let x = 0; x <= WIDTH; x += 4) p.c.lineTo(x, back(x) + 10);
  p.c.lineTo(WIDTH, HEIGHT);
  p.c.clip();
  fields.forEach((colour, at) => {
    const [a, b] = [-560 + at * 365, -560 + (at + 1) * 365];
    const [farA, farB] = [a * 0.42 + 418, b * 0.42 + 418];
    p.shape(`M${farA} 150H${farB}L${b} 270H${a}Z`, colour);
    const rows = 13;
    for (let row = 1; row < rows; row++) {
      const part = row / rows;
      p.line(
        `M${farA + (farB - farA) * part} 150L${a + (b - a) * part} 270`,
        1.7,
        clear(at % 2 ? '#7a5326' : '#3f6a2c', 0.4),
      );
    }
    p.line(`M${farA} 150L${a} 270`, 5, '#56783a');
  });
  p.c.restore();
  const green = { trunk: '#5a4630', leaves: '#4f7a3a', lit: '#7ba04c' };
  for (let tree = 0; tree < 17; tree++) {
    const x = p.random(0, WIDTH);
    leafTree(p, x, back(x) + 13, p.random(18, 30), green);
  }
  // The farm.
  p.at(990, 206, 1.12, () => {
    p.shape('M-46 4V-34H26V4Z', '#a23c2c');
    p.shape('M26 4V-34L46 -56L66 -34V4Z', '#8a3024');
    p.shape('M-54 -32L-34 -58H46L24 -32Z', '#5c4636');
    p.shape('M46 -60L72 -30H64L46 -51L28 -30H20Z', '#4c392c');
    p.shape('M38 4V-20H54V4Z', '#f4e2bc');
    p.line('M38 -20L54 4M54 -20L38 4', 1.8, '#8a3024');
    p.shape('M-34 -8V-20H-22V-8ZM-8 -8V-20H4V-8Z', '#f4e2bc');
    p.shape('M-78 4V-56C-78 -68 -58 -68 -58 -56V4Z', '#c9b48d');
  });
  p.at(420, 208, 1.16, () => {
    p.shape('M-20 4L-12 -66H12L20 4Z', '#f0e2c2');
    p.shape('M2 4L4 -66H12L20 4Z', '#d3bf98');
    p.shape('M-16 -64C-14 -84 14 -84 16 -64Z', '#8a4a34');
    p.shape('M-5 4V-14Q0 -20 5 -14V4Z', '#5c4636');
    p.c.save();
    p.c.translate(0, -66);
    for (let sail = 0; sail < 4; sail++) {
      p.c.rotate(Math.PI / 2 + (sail === 0 ? 0.42 : 0));
      p.line('M0 0V-58', 2.6, '#5c4636');
      p.shape('M1 -14H14V-57H1Z', '#fbf3dc');
      p.line('M1 -25H14M1 -36H14M1 -47H14', 1, '#a98e62');
    }
    p.c.restore();
    p.c.fillStyle = '#5c4636';
    p.dot(0, -66, 4);
  });
  for (const [x, y] of [
    [636, 226],
    [700, 238],
    [590, 242],
    [764, 222],
    [1290, 236],
    [1352, 224],
  ] as const) {
    p.shape(
      `M${x - 15} ${y}C${x - 17} ${y - 20} ${x - 5} ${y - 27} ${x} ${y - 30}C${x + 5} ${y - 27} ${x + 17} ${y - 20} ${x + 15} ${y}Z`,
      '#e9c65e',
    );
    p.shape(
      `M${x - 15} ${y}C${x - 17} ${y - 20} ${x - 5} ${y - 27} ${x} ${y - 30}C${x - 3} ${y - 20} ${x - 4} ${y - 10} ${x - 3} ${y}Z`,
      '#c79c3f',
    );
  }
};

/** Rain on a wall that has stood worse. */
const walledcity: Scene = (p) => {
  p.sky(['#131a26', '#2a3848', '#4c6068', '#7d8d86'], 190);
  const bolt = 'M1096 34L1078 74L1092 78L1064 122L1080 126L1056 170';
  p.glow(1076, 108, 210, '#dfe8ff', 0.85);
  for (const [colour, lowest] of [
    ['#3a4a57', 50],
    ['#283542', 34],
    ['#1a2330', 16],
  ] as const) {
    p.c.fillStyle = colour;
    for (let puff = 0; puff < 70; puff++)
      p.dot(p.random(-40, WIDTH + 40), p.random(-20, lowest), p.random(18, 40));
  }
  p.line(bolt, 5, clear('#cfdcff', 0.5));
  p.line(bolt, 2.2, '#ffffff');
  p.line('M1064 122L1034 142L1038 158', 1.2, '#ffffff');
  p.ridge({ y: 176, swing: 16, wave: 160, colour: '#4a5b62', foot: '#62746f', octaves: 5 });
  const far = (x: number) => 202 - 34 * Math.exp(-(((x - 640) / 250) ** 2));
  const wall = '#2b3641';
  houses(p, far, 250, 1030, 19, { wall: '#3a4750', roof: '#323e48', lit: '#ffd88a' });
  for (const [x, width, height] of [
    [560, 20, 66],
    [640, 34, 96],
    [716, 20, 62],
    [470, 15, 44],
    [812, 16, 46],
  ] as const)
    tower(p, x, far(x), width, height, { wall: '#36434d', roof: '#2b3641', lit: '#ffd88a' });
  const ground = p.ridge({ y: 228, swing: 4, wave: 360, colour: '#2a3432', foot: '#1a2222' });
  battlements(p, 130, 1150, 184, 236, 9, wall);
  p.shape('M130 205H1150V209H130Z', '#232d37');
  for (const x of [130, 322, 952, 1150]) tower(p, x, 238, 44, 74, { wall, lit: '#ffd88a' });
  for (const x of [560, 716]) tower(p, x, 238, 42, 88, { wall, roof: '#1f2832', lit: '#ffd88a' });
  p.shape('M580 238V176H696V238Z', wall);
  battlements(p, 580, 696, 172, 180, 9, wall);
  p.glow(638, 222, 90, '#ffb45c', 0.8);
  p.shape('M614 240V214Q638 188 662 214V240Z', '#ffd08a');
  p.line(
    'M622 240V204M630 240V199M638 240V197M646 240V199M654 240V204M614 222H662',
    1.8,
    '#1f2832',
  );
  p.shape(`M606 ${HEIGHT}L618 238H658L690 ${HEIGHT}Z`, '#5c5a4c');
  p.c.strokeStyle = '#1a2222';
  grass(p, (x) => ground(x) + 14, 8, 9);
  for (let drop = 0; drop < 1300; drop++) {
    const x = p.random(0, WIDTH + 40);
    const y = p.random(-10, HEIGHT);
    const length = p.random(10, 26);
    p.line(`M${x} ${y}l${-length * 0.34} ${length}`, 0.9, clear('#dbe6ea', p.random(0.07, 0.28)));
  }
};

/** The morning side of a city, its bridge, and both once more in the river. */
const walledcity2: Scene = (p) => {
  const shore = 206;
  p.sky(['#6b9cc0', '#b0cfd2', '#f7e3b8', '#fbd9a0'], 180);
  p.glow(300, 96, 330, '#fff4d0', 1);
  p.c.fillStyle = '#fffbea';
  p.dot(300, 96, 15);
  p.streaks(8, 14, 80, '#fffaf0', 0.75);
  p.ridge({ y: 158, swing: 24, wave: 200, colour: '#9db5b6', foot: '#dccfa6', octaves: 4 });
  p.ridge({ y: 186, swing: 8, wave: 280, colour: '#8fa77c', foot: '#a9b57e' });
  const rise = (x: number) => 196 - 44 * Math.exp(-(((x - 960) / 210) ** 2));
  const warm = { wall: '#e6cfa0', roof: '#b5563c' };
  houses(p, rise, 640, 1330, 24, { ...warm, lit: '#6f5a48' });
  for (const [x, width, height] of [
    [880, 22, 60],
    [960, 34, 84],
    [1046, 22, 56],
  ] as const)
    tower(p, x, rise(x) + 4, width, height, { wall: '#ecd9b0', roof: '#3f6f80', lit: '#6f5a48' });
  houses(p, (x) => rise(x) + 16, 650, 1320, 22, { ...warm, lit: '#6f5a48' });
  battlements(p, 600, 1440, 180, shore, 8, '#c9b08a');
  p.shape(`M600 192H1440V195H600Z`, '#ae946e');
  for (const x of [600, 800, 1120, 1310])
    tower(p, x, shore, 36, 46, { wall: '#d3bb94', lit: '#6f5a48' });
  p.shape('M936 206V190Q958 168 980 190V206Z', '#6f5a48');
  // The bridge.
  p.shape('M-10 206V176Q300 150 600 178V206Z', '#b59b76');
  p.shape('M-10 176Q300 150 600 178V183Q300 155 -10 181Z', '#d9c49c');
  for (const [x, half, high] of [
    [52, 40, 22],
    [168, 46, 30],
    [296, 50, 34],
    [424, 46, 30],
    [540, 40, 22],
  ] as const)
    p.shape(
      `M${x - half} 207C${x - half} ${207 - high * 1.25} ${x + half} ${207 - high * 1.25} ${x + half} 207Z`,
      '#8fb3b2',
    );
  p.at(344, 167, 0.66, () => {
    p.shape('M-30 0V-14H6V0ZM-34 -14Q-12 -32 10 -14Z', '#6b4a34');
    p.shape('M14 0V-12C20 -18 34 -16 38 -24L44 -22L42 -14L36 -10V0H33V-7H20V0Z', '#4c392c');
    p.c.fillStyle = '#4c392c';
    p.dot(-22, 0, 5);
    p.dot(-2, 0, 5);
  });
  // The river shows it all again.
  const depth = HEIGHT - shore;
  p.c.save();
  p.c.translate(0, shore * 2);
  p.c.scale(1, -1);
  p.c.drawImage(p.canvas, 0, shore - depth, WIDTH, depth, 0, shore - depth, WIDTH, depth);
  p.c.restore();
  p.c.fillStyle = clear('#3c7f92', 0.5);
  p.c.fillRect(0, shore, WIDTH, depth);
  for (let ripple = 0; ripple < 190; ripple++) {
    const near = p.random() ** 1.2;
    p.c.fillStyle = clear(ripple % 3 ? '#d7ece4' : '#2a6274', p.random(0.15, 0.5));
    p.c.fillRect(p.random(0, WIDTH), shore + 3 + near * depth, 14 + near * 46, 0.9 + near * 1.1);
  }
  for (const [x, size] of [
    [760, 0.9],
    [1180, 0.7],
  ] as const)
    p.at(x, 232, size, () => {
      p.shape('M-30 -6C-16 4 18 4 34 -8L26 6H-24Z', '#5a3a28');
      p.line('M0 -4V-56', 2, '#5a3a28');
      p.shape('M2 -54C26 -44 30 -22 26 -12H2ZM-2 -46L-20 -12H-2Z', '#fbf0d4');
    });
  p.c.strokeStyle = '#4d6a3c';
  grass(p, () => 272, 9, 16);
};

export const places = {
  army,
  ruins,
  hall,
  city,
  graveyard,
  festival,
  farms,
  walledcity,
  walledcity2,
};
