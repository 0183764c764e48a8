import { beforeAll, vi } from 'vitest';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import {
  forgetMetadata,
  keepClasses,
  keepHandlers,
  keepMembers,
  keepPhone,
  keepSettings,
  keepSubscribers,
  keepTexts,
} from './keptState';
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

/** Screens keep references to the records with the user's data, so the records themselves are emptied. */
function forgetUser(): void {
  vq.userDetails ??= {};
  for (const record of [vq.userDetails, vq.zav?.globals ?? {}]) {
    for (const [name, value] of Object.entries(record)) {
      if (typeof value !== 'function') delete record[name];
    }
  }
  vq.zav?.userDetails?.setDetails(vq.userDetails);
}

function keepBody(): () => void {
  const kept = new Set(document.body.children);
  return () => {
    const added = [...document.body.children].filter((element) => !kept.has(element));
    // Removing the elements with jQuery also removes their components and listeners.
    $(added).remove();
  };
}

/** The router has to notice that the hash is gone, or it would take the next one for the same. */
async function clearAddress(address: string): Promise<void> {
  if (location.hash) {
    const heard = new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
    location.hash = '';
    await heard;
  }
  history.replaceState(history.state, '', address);
}

// Many test files share a page, one after the other. Each finds the page as new, except for the modules that have
// loaded.
const address = location.href;
const beforeModules = [keepSettings(), keepTexts(), keepPhone()];

beforeAll(() => {
  // Everything that the file's modules have made while loading stays, since they won't run again.
  const afterModules = [
    keepClasses(),
    keepHandlers(),
    keepSubscribers(),
    keepAttributes(document.documentElement),
    keepAttributes(document.body),
    keepBody(),
  ];
  const restoreMembers = keepMembers();
  return async () => {
    vi.useRealTimers();
    await endRequests();
    // These members may include a mock that the file has made while loading, so mocks end afterwards.
    restoreMembers();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    closeWindows();
    forgetUser();
    for (const restore of [...beforeModules, ...afterModules].reverse()) restore();
    forgetMetadata();
    await clearAddress(address);
    localStorage.clear();
    sessionStorage.clear();
  };
});
