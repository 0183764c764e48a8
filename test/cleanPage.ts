import { beforeAll, vi } from 'vitest';
import { $ } from '#kit/document/jquery';

const attributesOf = (element: Element): [string, string][] =>
  [...element.attributes].map(({ name, value }) => [name, value]);

/** Returns a function that gives the element its present attributes back. */
function keepAttributes(element: Element): () => void {
  const kept = attributesOf(element);
  return () => {
    for (const [name] of attributesOf(element)) element.removeAttribute(name);
    for (const [name, value] of kept) element.setAttribute(name, value);
  };
}

function keepBody(): () => void {
  const kept = new Set(document.body.children);
  return () => {
    const added = [...document.body.children].filter((element) => !kept.has(element));
    // Removed through jQuery, they take their components and listeners along.
    $(added).remove();
  };
}

// Many test files share a page, one after the other. Each leaves it as it was once its modules had loaded.
beforeAll(() => {
  const address = location.href;
  const restore = [keepBody(), ...[document.documentElement, document.body].map(keepAttributes)];
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    for (const one of restore) one();
    localStorage.clear();
    sessionStorage.clear();
    history.replaceState(null, '', address);
  };
});
