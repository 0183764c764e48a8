import { cdp } from 'vitest/browser';

export type Point = [x: number, y: number];

/** The test page is scaled, and the scale changes with the size of the window. */
const scaleOfPage = () => (frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;

async function send(type: string, points: Point[], timestamp?: number): Promise<void> {
  const scale = scaleOfPage();
  const touchPoints = points.map(([x, y], id) => ({ x: x * scale, y: y * scale, id }));
  await (cdp() as unknown as { send(name: string, given: object): Promise<void> }).send(
    'Input.dispatchTouchEvent',
    { type, touchPoints, timestamp },
  );
}

/** Touches the screen as a finger does. The points are in the coordinates of the test page. */
export const touch = (type: string, ...points: Point[]) => send(type, points);

/**
 * Draws a finger across the screen, from point to point, with a frame after each. The events have
 * the times of a quick finger, however long the browser takes.
 */
export async function swipe(from: Point, ...way: Point[]): Promise<void> {
  let time = Date.now() / 1000;
  const next = () => (time += 0.05);
  await send('touchStart', [from], time);
  for (const point of way) {
    await send('touchMove', [point], next());
    await new Promise(requestAnimationFrame);
  }
  await send('touchEnd', [], next());
}
