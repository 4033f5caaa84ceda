import { type ComponentType, useEffect, useState } from 'react';

/**
 * A part whose code is loaded when it is first shown:
 *
 *   const TravelChecks = late(async () => (await import('./TravelChecks')).TravelChecks);
 *
 * It appears as soon as that is there; after a `lazy` one React shows nothing for 300 ms.
 */
export function late<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  let Part: ComponentType<Props> | undefined;
  // biome-ignore lint/correctness/noComponentHookFactories: made once, where its file begins
  return function Late(props: Props) {
    const [came, setCame] = useState<{ failure?: unknown }>({});
    useEffect(() => {
      if (Part) return;
      load().then(
        (loaded) => {
          Part = loaded;
          setCame({});
        },
        (failure) => setCame({ failure }),
      );
    }, []);
    if (came.failure) throw came.failure;
    return Part && <Part {...props} />;
  };
}
