import type { Emitter } from '../../toolkit/base/emitter';

/** Returns a function that lets one event through for each key, and then none for a while. */
export function pauseAfter(owner: Emitter, time: number): (key: string) => boolean {
  const resting = new Set<string>();
  return (key) => {
    if (resting.has(key)) return false;
    resting.add(key);
    owner.later(time, () => resting.delete(key));
    return true;
  };
}
