import { useBoard } from '@renderer/shell/useBoard';
import type { RequestAnswer, RequestName } from '@shared/requests';

type Answers = { [Name in RequestName]?: (input: never) => Partial<RequestAnswer<Name>> };

/** What the widgets on this page ask the core, answered without one. */
const answers: Answers = {
  'places:list': () => [
    { id: 'vessary', name: 'Vessary', type: 'LOCATION', fromMap: true },
    { id: 'light', name: 'Gullhallow Light', type: 'LOCATION', fromMap: false },
    { id: 'oar', name: 'The Crooked Oar', type: 'BUILDING', fromMap: false },
  ],
  'entity:create': ({ name }: { name: string }) => ({ id: `new ${name}`, name }),
};

export function startSampleCore(): void {
  const bridge = {
    async invoke(channel: RequestName, input: never) {
      const answer = answers[channel];
      return answer
        ? { ok: true, value: answer(input) }
        : { ok: false, error: 'There is no campaign behind this page.' };
    },
    setZoom(factor: number) {
      document.documentElement.style.zoom = String(factor);
    },
  };
  Object.assign(window, { corvane: bridge });
  useBoard.setState({ info: { globalBoardId: 'board' } as RequestAnswer<'campaign:info'> });
}
