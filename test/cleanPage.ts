import { beforeAll, vi } from 'vitest';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { keepFramework } from './keptFramework';
import './newWindows';
import { endRequests } from './sentRequests';

const attributesOf = (element: Element): [string, string][] =>
  [...element.attributes].map(({ name, value }) => [name, value]);

/** Returns a function that restores the current attributes of the element. */
function keepAttributes(element: Element): () => void {
  const kept = attributesOf(element);
  return () => {
    for (const [name] of attributesOf(element)) element.removeAttribute(name);
    for (const [name, value] of kept) element.setAttribute(name, value);
  };
}

/** The phone counts its open windows, whether or not a test has left their elements on the page. */
function closeWindows(): void {
  const { modalmgr } = vq.lib;
  while (modalmgr?.getActiveModalWindow()) modalmgr.closeModalWindow();
}

function keepBody(): () => void {
  const kept = new Set(document.body.children);
  return () => {
    const added = [...document.body.children].filter((element) => !kept.has(element));
    // Removing the elements with jQuery also removes their components and listeners.
    $(added).remove();
  };
}

/**
 * The router has to notice that the hash is gone, or it would take the next one for the same. A screen may have kept its
 * record in the entry. A window may have added a spare one, from which the end of a session would first go back.
 */
async function clearAddress(address: string): Promise<void> {
  if (location.hash) {
    const heard = new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
    location.hash = '';
    await heard;
  }
  history.replaceState({ entry: 0 }, '', address);
}

const address = location.href;
const noteModules = keepFramework();

beforeAll(() => {
  const framework = noteModules();
  const page = [
    keepAttributes(document.documentElement),
    keepAttributes(document.body),
    keepBody(),
  ];
  return async () => {
    vi.useRealTimers();
    await endRequests();
    framework.endMocks();
    closeWindows();
    for (const restore of page.reverse()) restore();
    framework.restore();
    await clearAddress(address);
    localStorage.clear();
    sessionStorage.clear();
  };
});
