import { type DrawnForm, formElementOf } from './standingForms';

/** The number of locks on each part. */
const locks = new WeakMap<HTMLElement, number>();

function changeLocks(part: HTMLElement, difference: 1 | -1): void {
  const count = (locks.get(part) ?? 0) + difference;
  locks.set(part, count);
  part.inert = count > 0;
  part.classList.toggle('vq-locked', part.inert);
}

/**
 * Locks a part of the page until the returned function is called, while what the user has entered there is being sent.
 * A correction made meanwhile would be lost.
 */
export function lockPart(part: HTMLElement): () => void {
  const { activeElement: focused } = part.ownerDocument;
  changeLocks(part, 1);
  return () => {
    changeLocks(part, -1);
    const { activeElement, body } = part.ownerDocument;
    if (activeElement === body && part.contains(focused)) {
      (focused as HTMLElement).focus({ preventScroll: true });
    }
  };
}

/** Locks a part in the same way, but leaves some elements in it to the user. */
function lockAround(kept: readonly Element[], part: HTMLElement): () => void {
  if (kept.includes(part)) return () => {};
  if (!kept.some((one) => part.contains(one))) return lockPart(part);
  const children = [...part.children] as HTMLElement[];
  const releases = children.map((child) => lockAround(kept, child));
  return () => {
    for (const release of releases) release();
  };
}

/**
 * Locks the fields of a form until the returned function is called. Whoever needs the form as it stands takes a lock of its
 * own: a request that sends it, a window above it, an upload that goes out first, and the load of its stored rows. The user
 * can go on after the last of them has been released.
 */
export function lockFields(form: DrawnForm, kept: readonly Element[] = []): () => void {
  const element = formElementOf(form);
  return element ? lockAround(kept, element) : () => {};
}
