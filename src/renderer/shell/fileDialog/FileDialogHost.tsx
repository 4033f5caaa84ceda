import { callChannel } from '@renderer/store/callChannel';
import type { FileChoice, FileQuestion } from '@shared/shell/fileDialog';
import { useEffect, useState } from 'react';
import { FileDialog } from './FileDialog';

interface Waiting {
  id: string;
  question: FileQuestion;
}

/** Shows the file dialog in the window whose request needs a file; mounted once in every window. */
export function FileDialogHost() {
  const [waiting, setWaiting] = useState<Waiting[]>([]);
  useEffect(
    () =>
      window.corvane.onAsk((asked) => {
        if (asked.about === 'files') setWaiting((before) => [...before, asked]);
      }),
    [],
  );

  const [first] = waiting;
  if (!first) return null;
  const answer = (choice: FileChoice | null) => {
    setWaiting((before) => before.filter(({ id }) => id !== first.id));
    void callChannel('window:answer', { id: first.id, answer: choice });
  };
  return <FileDialog key={first.id} question={first.question} onAnswer={answer} />;
}
