import { useOpened } from '@renderer/kit/asks/openDialog';
import type { ReactElement } from 'react';
import { expect, vi } from 'vitest';

interface Question {
  /** The name of its component. */
  name: string;
  props: { title?: string; minutes?: number; onAnswer: (answer: unknown) => void };
}

/** The question that the window asks next, where no page draws it. */
export async function nextQuestion(): Promise<Question> {
  const open = await vi.waitFor(() => {
    expect(useOpened.getState()).not.toEqual([]);
    return useOpened.getState();
  });
  const { type, props } = open.at(-1)!.dialog as ReactElement<Question['props']>;
  return { name: (type as () => void).name, props };
}
