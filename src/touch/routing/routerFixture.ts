import { onceFollowed } from './router';

/** Waits until the browser has reported each change of the address, and the screen matches it. */
export const settled = () =>
  new Promise<void>((resolve) => setTimeout(() => onceFollowed(resolve)));

/** Presses the browser's back key. */
export async function stepBack(): Promise<void> {
  const left = new Promise((resolve) =>
    navigation.addEventListener('currententrychange', resolve, { once: true }),
  );
  history.back();
  await left;
  await settled();
}
