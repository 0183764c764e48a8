/**
 * Gives older browsers the built-in methods that our code uses, among them Chrome 109, the last one for Windows 7. The
 * phone's own code does without them, since its first screen has to stay small.
 */
function addMissing(owner: object, methods: object): void {
  for (const [name, value] of Object.entries(methods)) {
    if (name in owner) continue;
    Object.defineProperty(owner, name, { value, configurable: true, writable: true });
  }
}

addMissing(Array.prototype, {
  toReversed(this: unknown[]) {
    return [...this].reverse();
  },
  toSorted(this: unknown[], compare?: (one: unknown, other: unknown) => number) {
    return [...this].sort(compare);
  },
  toSpliced(this: unknown[], ...change: [number, number, ...unknown[]]) {
    const copy = [...this];
    copy.splice(...change);
    return copy;
  },
});

addMissing(Element.prototype, {
  checkVisibility(this: Element, { visibilityProperty }: CheckVisibilityOptions = {}) {
    if (this.getClientRects().length === 0) return false;
    return !visibilityProperty || getComputedStyle(this).visibility === 'visible';
  },
});

addMissing(URL, {
  canParse(address: string, base?: string) {
    try {
      return Boolean(new URL(address, base));
    } catch {
      return false;
    }
  },
});

addMissing(AbortSignal, {
  any(signals: Iterable<AbortSignal>) {
    const joined = new AbortController();
    for (const one of signals) {
      const abort = () => joined.abort(one.reason);
      if (one.aborted) abort();
      else one.addEventListener('abort', abort, { once: true, signal: joined.signal });
    }
    return joined.signal;
  },
});

export {};
