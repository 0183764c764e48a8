import { setTimeout as wait } from 'node:timers/promises';
import { Dice } from '../dice';

/** Makes a wait before each answer, so that some overtake others. The waits are the same for the same seed. */
export function lateAnswers(seed?: number): () => Promise<void> {
  if (seed === undefined) return async () => {};
  const dice = new Dice(seed);
  return async () => {
    const isVeryLate = dice.whole(1, 4) === 1;
    await wait(isVeryLate ? dice.whole(1000, 3000) : dice.whole(0, 300));
  };
}
