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

/** Screens hold on to the records that the server's words about the user go into, so these are emptied. */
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
  history.replaceState(history.state, '', address);
}

// Many test files share a page, one after the other. Each finds it as new, but for the modules that have loaded.
const address = location.href;
const beforeModules = [keepSettings(), keepTexts(), keepPhone()];

beforeAll(() => {
  // What the file's modules have made as they loaded stays, since they won't run again.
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
    // A mock that the file has made as it loaded is among these members, so mocks end after them.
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
