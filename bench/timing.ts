/** The milliseconds for each step of one try. */
export type Times = Record<string, number>;

/** Resolves after the next frame. The browser draws the frame before it handles the next message. */
export const nextFrame = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve();
      port2.postMessage('');
    });
  });

export async function timeOf(step: () => unknown, untilShown = nextFrame): Promise<number> {
  await nextFrame();
  const start = performance.now();
  await step();
  await untilShown();
  return performance.now() - start;
}

export const median = (values: number[]): number =>
  values.toSorted((one, other) => one - other)[values.length >> 1] as number;

/** Returns the median times of each run. The runs take turns, so a busy machine slows all of them equally. */
export async function medians(runs: (() => Promise<Times>)[], tries: number): Promise<Times[]> {
  const results = runs.map((): Times[] => []);
  for (let count = 0; count <= tries; count++) {
    for (const [index, run] of runs.entries()) results[index]?.push(await run());
  }
  // The first try does not count, because the browser is still compiling.
  return results.map(([first = {}, ...counted]) =>
    Object.fromEntries(
      Object.keys(first).map((step) => [
        step,
        median(counted.map((times) => times[step] as number)),
      ]),
    ),
  );
}
