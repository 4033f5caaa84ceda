import { once } from 'node:events';
import net from 'node:net';
import path from 'node:path';
import { build, root } from './build.mjs';
import { orSayWhy, startBuilt } from './launch.mjs';
import { installPackages } from './packages.mjs';

// The screens change while you type; a change of the core needs a new start.
await orSayWhy(async () => {
  installPackages();
  const built = await build(['core', 'bridge']);
  const { createServer } = await import('vite');
  const screens = async (base) => {
    const vite = await createServer({
      root,
      base,
      configFile: path.join(root, 'vite.config.ts'),
      server: {
        middlewareMode: true,
        hmr: { port: await freePort() },
        watch: { ignored: ['**/build/**'] },
      },
    });
    return (request, response) => {
      request.url = base + request.url.slice(1);
      // Vite has shown what is wrong, but leaves the answer to us.
      vite.middlewares(request, response, () => response.writeHead(500).end());
    };
  };
  await startBuilt(built, { args: process.argv.slice(2), screens });
});

async function freePort() {
  const server = net.createServer().listen(0);
  await once(server, 'listening');
  const { port } = server.address();
  server.close();
  return port;
}
