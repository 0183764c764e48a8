/*
 * Checks how the app behaves when it stands in one part of another firm's page. Each test builds
 * such a page, names `main` as the app's part with `noteOwnParts`, and then compares what menus,
 * links, keys and windows do inside and outside that part. Parts added later count as the firm's
 * unless the app notes them as its own. The noted parts are shared by the whole module, so they
 * have to be reset between tests.
 */
import { afterEach, expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import '../actions/addresses';
import { guardSteps } from '../layouts/leaving';
import '../responsive/collapse';
import '../responsive/dropDowns';
import { windowHost } from '../responsive/firmsPage/firmsDialog';
import { closeWindow, openWindow } from '../responsive/windows';
import { isForeign, noteAddedPart, noteOwnParts } from './foreignParts';
import { windowOf } from './formParts';
import './webViewGuards';

// A `main` left over from an earlier page would make `isForeign` true for all elements of the next
// one that the app has not noted. An empty list gives the whole page back to the app.
afterEach(() => noteOwnParts([]));

const menus = `
  <button data-toggle="collapse" data-target=".collapse">More</button><p class="collapse">Notices</p>
  <div class="dropdown"><a href="#" class="dropdown-toggle">Reports</a>
    <ul class="dropdown-menu"><li><a href="#">This year</a></li></ul></div>`;

it("the menus of another firm's page are left to that firm's scripts, whenever they have come", async () => {
  document.body.innerHTML = `<nav></nav><div><aside></aside><main>${menus}</main></div>`;
  noteOwnParts([...document.querySelectorAll('main')]);
  // The firm's menus are filled in after the app's part was noted, so a list of foreign elements
  // made at that moment would miss them.
  for (const other of document.querySelectorAll('nav, aside')) other.innerHTML = menus;
  // Both add windows and menus at the end of the page.
  document.body.append(document.createElement('section'), document.createElement('header'));
  for (const added of document.querySelectorAll('section, header')) added.innerHTML = menus;
  // `section` and `header` get the same markup in the same place. Only this note makes the first
  // one the app's, because the search upwards from the second meets no noted part.
  for (const own of document.querySelectorAll('section')) noteAddedPart(own);
  const opened: Record<string, string[]> = {};
  for (const part of document.querySelectorAll('nav, aside, main, section, header')) {
    const toggles = part.querySelectorAll<HTMLElement>('button, .dropdown-toggle');
    for (const toggle of toggles) toggle.click();
    if (part.matches('nav')) {
      // A menu can also be opened by key, so the firm's dropdown link has to be left alone there
      // as well.
      toggles[1]?.focus();
      await userEvent.keyboard('{ArrowDown}');
    }
    opened[part.localName] = [...part.querySelectorAll('.in, .open')].map((one) => one.localName);
  }
  // The `p` is the unfolded text and the `div` the open dropdown, in the order in which they stand
  // in the markup.
  const both = ['p', 'div'];
  expect(opened).toEqual({ nav: [], aside: [], main: both, section: both, header: [] });
});

// Each row has the title, the part that gets the link, the link's attributes and the outcome. The
// same script link is followed in `nav` but prevented in `main`, while one that leads away is
// asked about even in the firm's part.
it.each([
  ['runs a script', 'nav', 'href="javascript:void(0)"', 'followed'],
  ['runs a script, and has come later', 'aside', 'href="javascript:void(0)"', 'followed'],
  ['would run a script, and is ours', 'main', 'href="javascript:void(0)"', 'prevented'],
  ['shows a page in a frame', 'nav', 'href="https://news.test" target="news"', 'followed'],
  ['leads away', 'nav', 'href="https://news.test"', 'asked'],
  ['the script handles', 'nav', 'href="/news" onclick="event.preventDefault()"', 'prevented'],
])('a link that %s', (_, part, attributes, expected) => {
  document.body.innerHTML = `<nav></nav><main></main>`;
  noteOwnParts([...document.querySelectorAll('main')]);
  document.body.append(document.createElement('aside'));
  replace(vq, 'systempreferences', { ...systemPreferences, isHybrid: () => false });
  let outcome = '';
  const release = guardSteps(() => {
    outcome = 'asked';
    return true;
  });
  onTestFinished(release);
  const end = (event: Event) => {
    // The guard may have set "asked" before this runs, and that must not be overwritten. The state
    // is read before the next line prevents the default itself, which keeps the link from leading
    // the test page away.
    outcome ||= event.defaultPrevented ? 'prevented' : 'followed';
    event.preventDefault();
  };
  for (const place of document.querySelectorAll(part))
    place.innerHTML = `<a ${attributes}>News</a>`;
  const link = document.querySelector('a');
  // The app may wait until all others have heard of the click.
  link?.addEventListener('click', () => addEventListener('click', end, { once: true }));
  link?.click();
  expect(outcome).toBe(expected);
});

it.each([
  ['nav p', []],
  ['nav div', []],
  ['main p', ['keydown', 'contextmenu']],
  // The firm may add its chat anywhere later.
  ['main div', ['contextmenu']],
])(
  'at "%s", the app refuses these of the backspace key and the right click: %j',
  (place, expected) => {
    const parts = '<p></p><div></div>';
    document.body.innerHTML = `<nav>${parts}</nav><main>${parts}</main>`;
    noteOwnParts([...document.querySelectorAll('main')]);
    let target = document.querySelector(place) as Element;
    // The `div` stands for a chat with its own shadow root. Listeners outside see the `div` as the
    // target and not the field in it, yet the backspace key has to keep working there.
    if (target.matches('div')) {
      const field = document.createElement('input');
      target.attachShadow({ mode: 'open' }).append(field);
      target = field;
    }
    // Without `composed`, the events would not get out of the shadow root. Without `cancelable`,
    // `dispatchEvent` would return true even for a refused event.
    const settings = { bubbles: true, composed: true, cancelable: true };
    const events = [
      new KeyboardEvent('keydown', { ...settings, key: 'Backspace' }),
      new MouseEvent('contextmenu', settings),
    ];
    const refused = events.filter((event) => !target.dispatchEvent(event));
    expect(refused.map(({ type }) => type)).toEqual(expected);
  },
);

it.each(['dialog', 'section role="dialog"', 'section aria-modal="true"'])(
  "a window opens within the firm's dialog (%s) around the app only while that is open",
  (tag) => {
    document.body.innerHTML = `<${tag}><main>Orders</main></${tag.split(' ')[0]}>`;
    noteOwnParts([...document.querySelectorAll('main')]);
    const dialog = document.querySelector('dialog, section') as HTMLElement;
    const show = (isOpen: boolean) => {
      // The `open` attribute counts for a `dialog` and `hidden` for the sections, so setting both
      // serves each row.
      dialog.toggleAttribute('open', isOpen);
      dialog.hidden = !isOpen;
    };
    show(false);
    // A window placed in a closed dialog would not be displayed, so the body has to hold it.
    expect(windowHost()).toBe(document.body);
    show(true);
    expect(windowHost()).toBe(dialog);
  },
);

it("the firm's windows are told from those in the app and its own windows, whatever holds them", () => {
  const dialog = '<div role="dialog"><button></button></div>';
  document.body.innerHTML = `<nav>${dialog}</nav><dialog><main role="dialog">${dialog}</main></dialog>`;
  noteOwnParts([...document.querySelectorAll('main')]);
  document.body.insertAdjacentHTML(
    'beforeend',
    `<aside>${dialog}</aside><section>${dialog}</section>`,
  );
  const own = document.querySelector('section') as HTMLElement;
  // Opening the section makes it the app's own. The `aside` has the same content and came at the
  // same time, but stays foreign.
  openWindow(own);
  onTestFinished(() => closeWindow(own));
  const outside = [...document.querySelectorAll('button')].filter(isForeign);
  expect(outside.map((button) => button.closest('nav, main, aside, section')?.localName)).toEqual([
    'nav',
    'aside',
  ]);
  // `main` and the `dialog` around it both match the selector for windows. They hold the app's own
  // part, however, so neither counts as a window of the app.
  expect(windowOf(document.querySelector('main') as Element)).toBeNull();
});
