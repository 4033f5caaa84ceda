import { rmSync } from 'node:fs';
import net, { type Server } from 'node:net';
import { instanceAddress } from './system';

/**
 * One Corvane alone uses a per-user folder. The first start of it keeps listening; a second one
 * asks the first and gets what it is to print. When the first ends instead, the second goes on.
 */
export class Instance {
  private constructor(private readonly server: Server) {}

  /** Answers the instance when this is the first start, else what the first one said. */
  static async claim(
    userData: string,
    onSecond: () => Promise<string>,
  ): Promise<Instance | string> {
    const address = instanceAddress(userData);
    const server = net.createServer((socket) => {
      socket.on('error', () => {});
      // Also a failure is an answer: the second start waits for one.
      onSecond()
        .catch((failure: Error) => `Corvane is running, but: ${failure.message}`)
        .then((say) => socket.end(say));
    });
    const listen = () =>
      new Promise<void>((resolve, reject) => {
        server.once('error', reject).listen(address, resolve);
      });
    try {
      await listen();
    } catch {
      const said = await ask(address);
      if (said) return said;
      // Left behind by a Corvane that was killed.
      if (process.platform !== 'win32') rmSync(address, { force: true });
      await listen();
    }
    return new Instance(server);
  }

  close(): void {
    this.server.close();
  }
}

/** Empty when nobody listens there, or ends without an answer. */
function ask(address: string): Promise<string> {
  return new Promise((resolve) => {
    let said = '';
    net
      .connect(address)
      .on('data', (text) => {
        said += text;
      })
      .on('end', () => resolve(said))
      .on('error', () => resolve(''));
  });
}
