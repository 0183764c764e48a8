/*
 * Exercises pop-ups in a real browser, since placement, focus and trusted taps decide the results.
 * The hook rebuilds the page and records the three pop-up events as they bubble to the body, so a
 * test can compare their order as strings such as "one popupafteropen". Taps at bare coordinates
 * go through the capturing listeners on the document, which is where a tap beside a pop-up is
 * swallowed.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { $ } from '#kit/document/jquery';
import { closePopup, isPopupOpen, openPopup, type PopupSettings } from './popup';

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const popup = () => find('#one');
const box = (selector = '#one') => find(selector).getBoundingClientRect();

const events = vi.fn();

beforeEach(() => {
  // The list of open pop-ups belongs to the module and outlives the markup, so they are closed
  // before their elements are replaced.
  for (const element of document.querySelectorAll<HTMLElement>('.page-popup')) closePopup(element);
  document.body.innerHTML = `
    <div id="app">
      <main style="height: 3000px"><button id="behind" style="margin: 20px">Behind</button></main>
      <div id="one" data-role="popup" style="width: 200px"><button>First</button></div>
      <div id="two" data-role="popup" style="width: 100px"><button>Second</button></div>
    </div>`;
  scrollTo(0, 0);
  events.mockClear();
  // The body itself stays between tests, so without this the handlers would pile up and record
  // each event several times.
  $(document.body)
    .off()
    .on('popupbeforeposition popupafteropen popupafterclose', ({ type, target }) =>
      events(`${target.id} ${type}`),
    );
});

const said = () => events.mock.calls.flat();

/** Taps the screen at a point, whatever is there. */
const tapAt = (x: number, y: number) =>
  userEvent.click(document.documentElement, { position: { x, y }, force: true });

it('shows what was hidden, tells of each step, and closes once', () => {
  expect(popup().offsetHeight).toBe(0);
  // Stands for a script that hides its element at first; opening has to clear this inline style.
  popup().style.display = 'none';
  openPopup(popup());
  expect(isPopupOpen(popup())).toBe(true);
  expect(popup().offsetHeight).toBeGreaterThan(0);
  closePopup(popup());
  closePopup(popup());
  expect(popup().offsetHeight).toBe(0);
  expect(said()).toEqual(['one popupbeforeposition', 'one popupafteropen', 'one popupafterclose']);
});

// The numbers assume a screen of 360 by 780. A width of 200 in the middle leaves (360 - 200) / 2 =
// 80 on either side, hence 80 and 280.
it.each<[PopupSettings['position'], object]>([
  ['middle', { left: 80, right: 280 }],
  ['page', { left: 0, top: 0, right: 360, bottom: 780 }],
  ['bottom', { left: 0, right: 360, bottom: 780 }],
])('stands at the position "%s" of a scrolled page', (position, edges) => {
  // The inline width would win over the stylesheet and keep the pop-up from reaching both edges.
  if (position !== 'middle') popup().style.width = '';
  scrollTo(0, 500);
  openPopup(popup(), { position, transition: 'none' });
  expect(box()).toMatchObject(edges);
  // Equal gaps above and below mean that it is centred in the screen, not in the scrolled page.
  if (position === 'middle') expect(box().top).toBeCloseTo(780 - box().bottom, 0);
});

it('stands beside an element, and moves there again when the screen turns', async () => {
  scrollTo(0, 10);
  openPopup(popup(), { position: find('#behind'), hasOverlay: false });
  // The gap of 4 is the one openPopup passes for a place beside an element, with less than a pixel
  // of tolerance.
  const isBelow = () => Math.abs(box().top - box('#behind').bottom - 4) < 1;
  await expect.poll(isBelow).toBe(true);
  // Moving the button alone does not move the pop-up. The resize does, and it announces a new
  // position without opening again.
  find('#behind').style.marginTop = '200px';
  events.mockClear();
  window.dispatchEvent(new Event('resize'));
  await expect.poll(isBelow).toBe(true);
  expect(said()).toEqual(['one popupbeforeposition']);
});

it('the page stays where it is when a pop-up opens beside an element', () => {
  find('#behind').style.marginTop = '1500px';
  scrollTo(0, 1200);
  openPopup(popup(), { position: find('#behind'), hasOverlay: false });
  expect(scrollY).toBe(1200);
});

it('a long text scrolls inside the screen', () => {
  popup().insertAdjacentHTML('beforeend', '<p>Text</p>'.repeat(100));
  openPopup(popup());
  // The height stops 40 short of the 780 of the screen, and the rest is reached by scrolling.
  expect(box().height).toBe(740);
  popup().scrollTop = 100;
  expect(popup().scrollTop).toBe(100);
});

// Without an overlay the page stays visible to taps, yet a dismissible pop-up still swallows the
// first one beside it.
it.each([true, false])(
  'a tap beside it closes it and does nothing else, overlay: %s',
  async (hasOverlay) => {
    const tapped = vi.fn();
    find('#behind').addEventListener('click', tapped);
    openPopup(popup(), { hasOverlay });
    await userEvent.click(page.getByText('First'));
    expect(isPopupOpen(popup())).toBe(true);
    await tapAt(40, 40);
    expect(isPopupOpen(popup())).toBe(false);
    expect(tapped).not.toHaveBeenCalled();
    // The same point now reaches the button, which shows that the earlier tap was aimed at it and
    // held back.
    await tapAt(40, 40);
    expect(tapped).toHaveBeenCalledOnce();
  },
);

it('a double tap opens a pop-up or closes it, and does no more', async () => {
  const pressed = vi.fn();
  find('#one button').addEventListener('click', pressed);
  // The pop-up opens under the finger.
  find('#behind').addEventListener('click', () => openPopup(popup(), { position: 'page' }));
  // The button fills the screen, so the second tap of the double tap is bound to land on it.
  find('#one button').style.cssText = 'position: fixed; inset: 0; width: 100%';
  await userEvent.dblClick(find('#behind'));
  expect([isPopupOpen(popup()), pressed.mock.calls]).toEqual([true, []]);
  pressed.mockImplementation(() => closePopup(popup()));
  // This point lies over the button behind, so once the first tap has closed the pop-up, the
  // second would open it again if it counted.
  const { left: x, top: y } = box('#behind');
  await userEvent.dblClick(find('#one button'), { position: { x: x + 5, y: y + 5 } });
  expect([isPopupOpen(popup()), pressed.mock.calls.length]).toEqual([false, 1]);
});

it('a menu that the keyboard leaves closes, and the focus goes on', () => {
  openPopup(popup(), { hasOverlay: false });
  // A calendar or a message may lie above it.
  popup().insertAdjacentHTML('afterend', '<div class="overlay"><button>Above</button></div>');
  // The overlay follows the pop-up in the document and so counts as above it. Focus there must not
  // close the pop-up, unlike focus on the page.
  for (const inside of ['#one button', '.overlay button']) {
    find(inside).focus();
    expect(isPopupOpen(popup())).toBe(true);
  }
  find('#behind').focus();
  expect([isPopupOpen(popup()), document.activeElement?.id]).toEqual([false, 'behind']);
});

it('one that is not dismissible stays, and so does one below another', async () => {
  openPopup(popup(), { isDismissible: false });
  await tapAt(40, 40);
  await userEvent.keyboard('{Escape}');
  expect(isPopupOpen(popup())).toBe(true);
  closePopup(popup());

  openPopup(find('#two'));
  // In the markup this one comes before the other and would be covered, so opening it must move it
  // to the end of their parent.
  openPopup(popup());
  // The narrower pop-up is 100 wide and centred, so a point 50 from its left edge also lies within
  // the wider one on top.
  const { x, y } = box('#two');
  expect(popup().contains(document.elementFromPoint(x + 50, y + 5))).toBe(true);
  await tapAt(40, 40);
  // One tap closes the uppermost pop-up and leaves the one below for the next step.
  expect([isPopupOpen(popup()), isPopupOpen(find('#two'))]).toEqual([false, true]);
  await userEvent.keyboard('{Escape}');
  expect(isPopupOpen(find('#two'))).toBe(false);
});

it('a tap on what lies above it is none beside it', async () => {
  openPopup(popup());
  const sign = $('<div class="overlay" style="position: fixed; inset: 0; z-index: 2000">');
  sign.appendTo(document.body);
  await tapAt(40, 40);
  expect(isPopupOpen(popup())).toBe(true);
  sign.remove();
});

it('opens anew with other settings, without a word of closing', async () => {
  openPopup(popup());
  openPopup(popup(), { isDismissible: false });
  // Opening again hides the earlier state without the closing event, so callbacks waiting for a
  // close do not run.
  expect(said()).not.toContain('one popupafterclose');
  await tapAt(40, 40);
  expect(isPopupOpen(popup())).toBe(true);
});

it('one that a script removes by itself keeps no tap from the page', async () => {
  const tapped = vi.fn();
  find('#behind').addEventListener('click', tapped);
  openPopup(popup(), { hasOverlay: false });
  // The native removal leaves the entry in the list of open pop-ups. It is passed over because its
  // element is no longer connected.
  popup().remove();
  await userEvent.click(find('#behind'));
  expect(tapped).toHaveBeenCalledOnce();
});

it('one that leaves the page has closed', () => {
  openPopup(popup());
  // Removal through jQuery has to close the pop-up while it is still attached, or its event could
  // not bubble to the body.
  $(popup()).remove();
  expect(said().at(-1)).toBe('one popupafterclose');
  expect(document.querySelector('.modal-backdrop, [inert]')).toBeNull();
});
