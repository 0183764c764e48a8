import type { Owner } from '#core/components/lifetime';

/** Calls back when an element that the result observes has another size, until the owner ends. */
export function watchSize(owner: Owner, onChange: () => void): ResizeObserver {
  const react = owner.whileAlive(onChange);
  // A change of size inside the observer's callback would be reported as a loop.
  const watcher = new ResizeObserver(() => requestAnimationFrame(react));
  owner.own(() => watcher.disconnect());
  return watcher;
}
