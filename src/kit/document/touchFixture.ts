import { cdp } from 'vitest/browser';

export type Point = [x: number, y: number];

/** The test page is drawn at another size than its own. */
const scale = (frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;

/** Touches the screen as a finger does. The places are those of the test page. */
export async function touch(type: string, ...points: Point[]): Promise<void> {
  const touchPoints = points.map(([x, y], id) => ({ x: x * scale, y: y * scale, id }));
  await (cdp() as unknown as { send(name: string, given: object): Promise<void> }).send(
    'Input.dispatchTouchEvent',
    { type, touchPoints },
  );
}
