import { beforeAll, vi } from 'vitest';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { forgetMetadata, keepClasses, keepMembers, keepSettings, keepTexts } from './keptState';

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

/** The phone numbers its open windows, whether or not a test has left their elements on the page. */
function closeWindows(): void {
  const { modalmgr } = vq.lib;
  while (modalmgr?.getActiveModalWindow()) modalmgr.closeModalWindow();
}

function keepBody(): () => void {
  const kept = new Set(document.body.children);
  return () => {
    const added = [...document.body.children].filter((element) => !kept.has(element));
    // Removed through jQuery, they take their components and listeners along.
    $(added).remove();
  };
}

/** The router has to hear that the hash has gone, or it would take the next one for the same. */
async function clearAddress(address: string): Promise<void> {
  if (location.hash) {
    const heard = new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
    location.hash = '';
    await heard;
  }
  history.replaceState(null, '', address);
}

// Many test files share a page, one after the other. Each finds it as new, but for the modules that have loaded.
const address = location.href;
const beforeModules = [keepSettings(), keepTexts()];

beforeAll(() => {
  // What the file's modules have made as they loaded stays, since they won't run again.
  const afterModules = [
    keepClasses(),
    keepMembers(),
    keepAttributes(document.documentElement),
    keepAttributes(document.body),
    keepBody(),
  ];
  return async () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    closeWindows();
    for (const restore of [...beforeModules, ...afterModules].reverse()) restore();
    forgetMetadata();
    await clearAddress(address);
    localStorage.clear();
    sessionStorage.clear();
  };
});
