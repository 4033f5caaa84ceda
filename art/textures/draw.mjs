import path from 'node:path';
import { chromium } from 'playwright-core';
import sharp from 'sharp';
import { root } from '../../scripts/build.mjs';

// Draws the grain of wood, paper, leather and cork anew: "node art/textures/draw.mjs". Each is a tile of one
// colour that lies over another, and only its alpha varies. Filters in the page would draw it with every change.
const TEXTURES = {
  // Drawn half as wide as it is shown: the grain runs along.
  wood: {
    width: 360,
    height: 360,
    noise: "baseFrequency='.0072 .075' numOctaves='5' seed='3'",
    colour: '0 0 0 0 0.05 0 0 0 0 0.025 0 0 0 0 0.01 1.05 0 0 0 -0.385',
  },
  'wood-fine': {
    width: 480,
    height: 240,
    noise: "baseFrequency='.005 .20' numOctaves='3' seed='8'",
    colour: '0 0 0 0 0.05 0 0 0 0 0.025 0 0 0 0 0.01 1.15 0 0 0 -0.43',
  },
  paper: {
    width: 200,
    height: 200,
    noise: "baseFrequency='.45 .38' numOctaves='4' seed='4'",
    colour: '0 0 0 0 0.42 0 0 0 0 0.28 0 0 0 0 0.12 0.11 0 0 0 -0.035',
  },
  leather: {
    width: 200,
    height: 200,
    noise: "baseFrequency='.12' numOctaves='2' seed='5'",
    light:
      "<feDiffuseLighting surfaceScale='1.1' lighting-color='white'><feDistantLight azimuth='225' elevation='58'/></feDiffuseLighting>",
    colour: '0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 -1.15 0 0 0 1.000',
  },
  cork: {
    width: 200,
    height: 200,
    noise: "baseFrequency='.55 .6' numOctaves='4' seed='6'",
    colour: '0 0 0 0 0.02 0 0 0 0 0.01 0 0 0 0 0.0 0.62 0 0 0 -0.22',
  },
};

const browser = await chromium.launch({
  executablePath: process.env.CV_BROWSER ?? '/usr/bin/chromium',
  args: ['--no-sandbox'],
});
try {
  const page = await browser.newPage();
  for (const [name, { width, height, noise, light = '', colour }] of Object.entries(TEXTURES)) {
    await page.setViewportSize({ width, height });
    await page.setContent(
      `<style>body { margin: 0 } svg { display: block }</style><svg width='${width}' height='${height}'>
        <filter id='n' x='0' y='0' width='100%' height='100%' color-interpolation-filters='sRGB'>
          <feTurbulence type='fractalNoise' ${noise} stitchTiles='stitch'/>${light}<feColorMatrix values='${colour}'/>
        </filter><rect width='100%' height='100%' filter='url(#n)'/></svg>`,
    );
    const { size } = await sharp(await page.screenshot({ omitBackground: true }))
      .webp({ quality: 10, alphaQuality: 60, effort: 6 })
      .toFile(path.join(root, 'src/renderer/styles/img', `${name}.webp`));
    console.log(`${name}: ${(size / 1000).toFixed(1)} KB`);
  }
} finally {
  await browser.close();
}
