import type { Owner } from '#core/components/lifetime';

/** Returns an observer that calls back when an element has another size, until the owner ends. */
export function sizeWatcher(owner: Owner, onChange: () => void): ResizeObserver {
  const react = owner.whileAlive(onChange);
  // The browser would report a change of size inside the observer's callback as a loop.
  const watcher = new ResizeObserver(() => requestAnimationFrame(react));
  owner.own(() => watcher.disconnect());
  return watcher;
}
