import { Toast } from '@renderer/kit';
import { clearestSpot } from '@renderer/kit/clearestSpot';
import { useBackToWork } from '@renderer/kit/useBackToWork';
import { type ToastMessage, useWindow } from '@renderer/store/useWindow';
import { useEffect, useLayoutEffect, useRef } from 'react';

/** How long a toast stays: an error takes longer to read, an action to decide about. */
export function toastMs({ isError, action }: ToastMessage): number {
  if (isError) return 8000;
  return action ? 7000 : 3000;
}

/** The window's one toast, at the top in the middle. */
export function ToastView() {
  const message = useWindow((s) => s.message);
  const place = useRef<HTMLDivElement>(null);
  const backToWork = useBackToWork(message);

  useEffect(() => {
    if (!message) return;
    const timer = setTimeout(clearToast, toastMs(message));
    return () => clearTimeout(timer);
  }, [message]);
  useLayoutEffect(() => {
    if (message) keepOffButtons(place.current!);
  }, [message]);

  return (
    <div
      ref={place}
      className="toast-place"
      role="status" // always there: screen readers miss what is said by an area that has just come
      {...backToWork}
    >
      {message && <MessageToast {...message} />}
    </div>
  );
}

const AWAY_PX = 8;

/**
 * In the gap of the screen's top bar where it fits there, else wherever it lies on no button: below the
 * bar, or at the foot of the screen.
 */
function keepOffButtons(place: HTMLElement): void {
  place.removeAttribute('style');
  const gaps = [...document.querySelectorAll('.screen-head > .screen-gap')];
  const gap = gaps.find((gap) => gap.checkVisibility());
  if (!gap) return;
  const { left, right } = gap.getBoundingClientRect();
  const bar = gap.parentElement!.getBoundingClientRect();
  const toast = place.firstElementChild as HTMLElement;
  const { offsetWidth: width, offsetHeight: height } = toast;
  if (width <= right - left && height < bar.height) {
    const top = bar.top + (bar.height - height) / 2;
    place.style.inset = `${top}px auto auto ${left}px`;
    place.style.width = `${right - left}px`;
    return;
  }
  const across = [
    bar.left + (bar.width - width) / 2,
    bar.left + AWAY_PX,
    bar.right - width - AWAY_PX,
  ];
  const spots = [bar.bottom + AWAY_PX, innerHeight - height - AWAY_PX].flatMap((y) =>
    across.map((x) => [x, y] as const),
  );
  const [x, y] = clearestSpot(toast, spots);
  place.style.inset = `${y}px auto auto ${x}px`;
}

function MessageToast({ text, isError, action }: ToastMessage) {
  const run = () => {
    clearToast(); // first: the action may have something to say itself
    action?.run();
  };
  return <Toast text={text} isError={isError} action={action && { label: action.label, run }} />;
}

const clearToast = () => useWindow.setState({ message: null });
