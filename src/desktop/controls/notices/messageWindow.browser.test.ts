/*
 * Checks where notices stand, when they leave and how they change their messages, with timers
 * moved by hand and effects that end at once. Positions are measured from the lower right corner
 * of a page of fixed size, so expected numbers follow from the heights, the margin of 20 and the
 * gap of 5. The notices share one manager, whose slots have to be empty again after each test, or
 * the next test would start higher up.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { holdTimers } from '#test/waiting';
import { animate } from '../../toolkit/effects/animate';
import { dragBy } from '../../toolkit/splitting/dragFixture';
import '../../toolkit/styles/sizes.css';
import { Window } from '../../toolkit/windows/window';
import { MessageWindow, type MessageWindowSettings } from './messageWindow';
import { MessageWindowMgr } from './messageWindowGroup';

/**
 * The fixed height of 80 makes positions predictable: neighbours of this height stand 85 apart.
 */
function notify(settings: MessageWindowSettings = {}): MessageWindow {
  const notice = new MessageWindow({ title: 'Saved', height: 80, ...settings });
  notice.show();
  return notice;
}

/** Returns the distance of the notice from the end and the foot of the page. */
function positionOf({ element }: MessageWindow): [number, number] {
  // The numbers 1200 and 800 have to match the viewport that is set before each test.
  const { right, bottom } = element.getBoundingClientRect();
  return [1200 - right, 800 - bottom];
}

beforeEach(async () => {
  await page.viewport(1200, 800);
  holdTimers();
  // This makes effects end at once.
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
});

afterEach(() => {
  for (const notice of MessageWindowMgr.windows) notice.destroy();
  // Destroying a notice has to give back its slot, so one left here means that a way of leaving
  // forgot to free it.
  expect(MessageWindowMgr.positions).toEqual([]);
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('notices stand one above the other, and a new one takes the lowest free slot', () => {
  // Distances may be texts, and the cast gets them past the number types. They have to be
  // calculated with as numbers, not joined as strings.
  const texts = { offX: '-20', offY: '-20', spaY: '5' } as object;
  const [first, second, third] = [notify(), notify({ origin: texts }), notify({ origin: texts })];
  expect([first, second, third].map(positionOf)).toEqual([
    [20, 20],
    [20, 105],
    [20, 190],
  ]);
  // Hiding also destroys a notice without an interval. The third one stays at 190, so the gap at
  // 105 is free for the next.
  second?.hide();
  expect(second?.isDestroyed).toBe(true);
  expect(positionOf(notify())).toEqual([20, 105]);
});

test('a notice is as high as its content, and the next one stands above it', () => {
  // The undefined height replaces the default of 80, which lets the content decide.
  const html = 'Your picture was changed. '.repeat(20);
  const long = notify({ height: undefined, html });
  expect(long.getHeight()).toBeGreaterThan(100);
  expect(long.body.scrollHeight).toBe(long.body.clientHeight);
  expect(positionOf(notify())).toEqual([20, 25 + long.getHeight()]);
});

test('a notice stands where it has room, and covers no other one', () => {
  const low = notify({ height: 40 });
  expect(positionOf(notify())).toEqual([20, 65]);
  // This leaves 45 free pixels below the notice at 65. One of 100 doesn't fit there and goes to 65
  // + 80 + 5 = 150, while one of 40 needs just 45 with its gap and stands at 20.
  low.hide();
  expect([notify({ height: 100 }), notify({ height: 40 })].map(positionOf)).toEqual([
    [20, 150],
    [20, 20],
  ]);
});

test('a notice that was dragged away gives up its slot for good', () => {
  const dragged = notify();
  dragBy(dragged.headerElement as Element, -300, -300);
  const next = notify();
  expect([positionOf(dragged), positionOf(next)]).toEqual([
    [320, 320],
    [20, 20],
  ]);
  // A notice that the user has moved has to stay.
  vi.advanceTimersByTime(2999);
  expect(next.isDestroyed).toBe(false);
  // The dragged notice no longer owns a slot. Hiding it must not free the one that the next notice
  // took, so a third stands at 105.
  dragged.hide();
  expect(positionOf(notify())).toEqual([20, 105]);
});

test('a notice goes by itself, unless the user pins it', async () => {
  const pinned = vi.fn();
  const kept = notify({ title: 'Kept', listeners: { afterpin: pinned } });
  const left = notify();
  // Both notices have this button, and the first belongs to the one that was created first.
  await userEvent.click(page.getByRole('button', { name: 'Pin' }).first());
  expect(pinned.mock.calls).toEqual([[kept]]);
  vi.advanceTimersByTime(2999);
  expect(left.isDestroyed).toBe(false);
  vi.advanceTimersByTime(1);
  expect([left.isDestroyed, kept.isDestroyed]).toEqual([true, false]);
  await userEvent.click(page.getByRole('button', { name: 'Unpin' }));
  // Unpinning starts the full 3000 milliseconds again, whatever time had passed before the pin.
  vi.advanceTimersByTime(3000);
  expect(kept.isDestroyed).toBe(true);
});

test('without a countdown a notice has a close tool, and a listener can keep it alive', async () => {
  const listeners = { beforeclose: () => false };
  // The notice gets a close tool although closable is false, since without a countdown the user
  // would have no way to close it.
  const notice = notify({ autoHide: false, closable: false, listeners });
  vi.advanceTimersByTime(10_000);
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(notice.isVisible()).toBe(true);
  notice.hide();
  // The hidden notice tries to close itself, but the listener refuses. It is off the page yet
  // still alive, so it can be shown again.
  expect([notice.isDestroyed, notice.element.isConnected]).toEqual([false, false]);
  notice.show();
  expect(positionOf(notice)).toEqual([20, 20]);
  notice.purgeListeners('beforeclose');
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(notice.isDestroyed).toBe(true);
});

test('the messages take turns in one notice, but not under the pointer', async () => {
  const click = vi.fn();
  const msgs = ['One', '<b>Two</b>', 'Three'].map((text) => ({ text }));
  const notice = notify({ msgs, interval: 1000, listeners: { click } });
  const seen = () => notice.body.textContent;
  expect(seen()).toBe('One');
  vi.advanceTimersByTime(1000);
  // Showing the next message frees the slot before taking one, so the notice keeps slot 0 instead
  // of climbing.
  expect([seen(), MessageWindowMgr.positions]).toEqual(['Two', [0]]);
  // The click also leaves the pointer over the notice, which holds back both the timer and the
  // forced update below.
  await userEvent.click(notice.body);
  vi.advanceTimersByTime(1000);
  notice.startAutoRefresh(true);
  expect([seen(), click.mock.calls]).toEqual(['Two', [[notice, msgs[1]]]]);
  await userEvent.unhover(notice.element);
  vi.advanceTimersByTime(1000);
  expect(seen()).toBe('Three');
  notice.updateMsg(true);
  expect(seen()).toBe('Three');
  notice.updateMsg();
  // An interval of 0 stops the old timer without starting a new one, so the text stays at "One".
  notice.interval = 0;
  notice.startAutoRefresh();
  vi.advanceTimersByTime(1000);
  expect(seen()).toBe('One');
});

test('a notice that hides between its messages shows them all, until somebody closes it', () => {
  const msgs = ['One', 'Two'].map((text) => ({ text }));
  // The effect lasts until the test ends it.
  const hideFx = { mode: 'custom', callback: vi.fn() } as const;
  const notice = notify({ msgs, interval: 5000 });
  // The callback never calls afterHide, so this notice stays in the middle of closing until the
  // test does it.
  const closed = notify({ msgs, interval: 5000, autoHide: false, hideFx });
  vi.advanceTimersByTime(3000);
  expect(notice.isVisible()).toBe(false);
  closed.close();
  // That makes 5000 milliseconds in all. The first notice hid after 3000 and returns with its
  // second message, but one that is closing must not be shown again.
  vi.advanceTimersByTime(2000);
  expect([notice.isVisible(), notice.body.textContent]).toEqual([true, 'Two']);
  expect(closed.isVisible()).toBe(false);
  closed.afterHide();
  expect(closed.isDestroyed).toBe(true);
  notice.close();
  expect(notice.isDestroyed).toBe(true);
});

// Without increment the vertical offset is dropped, which gives 0. At "t-t" the centred notice has
// 475 on its right, and the offset of -20 makes it 495. The offsets that would push a notice off
// the page are cut at its edge, so the last one ends at the left and the foot.
it.each<[MessageWindowSettings['origin'], [number, number]]>([
  [{ increment: false }, [20, 0]],
  [{ pos: 't-t', spaY: 10 }, [495, 720]],
  [{ pos: 'tl-tl', offX: -50, offY: 900 }, [950, 0]],
])('at the origin %j a notice stands within the page', (origin, expected) => {
  const notice = notify({ origin });
  expect(positionOf(notice)).toEqual(expected);
});

test('a notice over a modal window can be used, outlives it and leaves the focus alone', async () => {
  const dialog = new Window({ modal: true, items: { xtype: 'component', tpl: '<input>' } });
  dialog.show();
  const notice = notify({ help: true });
  // The input of the dialog keeps the focus although the notice opened after it.
  expect(document.activeElement?.tagName).toBe('INPUT');
  const help = vi.fn();
  notice.on('help', help);
  await userEvent.click(page.getByRole('button', { name: 'Help' }));
  expect(help).toHaveBeenCalledOnce();
  dialog.close();
  expect(positionOf(notice)).toEqual([20, 20]);
  expect(notice.element.checkVisibility()).toBe(true);
});

test('a notice can leave by an effect of its caller, or not at all', () => {
  const callback = vi.fn((notice: MessageWindow, element: HTMLElement) =>
    animate(element, 'slideOut', { anchor: 't', callback: notice.afterHide, scope: notice }),
  );
  // The delay of 1000 replaces the default of 3000, so this notice leaves while the other two
  // still wait.
  const own = notify({ hideFx: { mode: 'custom', delay: 1000, callback } });
  const held = notify({ hideFx: { mode: 'none', useProxy: true } });
  const staying = notify({ hideFx: { mode: 'none' } });
  vi.advanceTimersByTime(1000);
  expect([callback.mock.contexts, own.isDestroyed]).toEqual([[own], true]);
  staying.hide();
  held.hide();
  expect(getComputedStyle(held.element).filter).toBe('opacity(0.5)');
  // With mode "none" nothing calls afterHide, so the notice stays visible, but its slot is given
  // up as soon as hiding starts.
  expect([staying.element.checkVisibility(), MessageWindowMgr.positions]).toEqual([true, []]);
});

test('an element is put on a point of the page, but not above it', () => {
  const box = document.createElement('div');
  document.body.append(box);
  const notice = new MessageWindow();
  const topAt = (top: number) => notice.positionPanel(box, [40, top])?.getBoundingClientRect().top;
  // A negative top becomes 10, while 0 is kept. A single number lacks the top, so the element
  // isn't moved and the result is undefined.
  expect([topAt(-5), topAt(0), notice.positionPanel(box, 40)]).toEqual([10, 0, undefined]);
});
