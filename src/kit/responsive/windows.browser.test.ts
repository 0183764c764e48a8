/*
 * Checks the list of open windows that openWindow and closeWindow share: which buttons stay
 * usable, where the focus goes, and which window gets the Escape key and the back key. That list
 * outlives the page of a single test. A window that a test leaves open is dropped when a later
 * call finds it off the page.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { $ } from '../document/jquery';
import { showTip } from './tips';
import { closeWindow, openWindow } from './windows';

const createWindow = (name: string) =>
  `<div class="modal" id="${name}" aria-hidden="true"><p><button>${name}</button></p></div>`;

// The windows share the footer with the Dock button, so an open window has to quiet its own
// neighbours as well as the main part of the page.
beforeEach(() => {
  document.body.innerHTML = `
    <main><button>Page</button></main>
    <footer id="FOOTER_DIV">
      <button>Dock</button>${createWindow('first')}${createWindow('second')}
    </footer>`;
});

const find = (id: string) => document.getElementById(id) as HTMLElement;
const button = (name: string) => page.getByText(name, { exact: true }).element();

/** The buttons that can take the focus. */
const inUse = () =>
  [...document.querySelectorAll('button')]
    .filter((one) => {
      // Trying is the test: an inert button refuses the focus. The last button that accepts it
      // keeps it, so a call of this helper also moves the focus.
      one.focus();
      return document.activeElement === one;
    })
    .map((one) => one.textContent);

it('keeps the user to the uppermost window, in whatever order windows close', () => {
  button('Dock').focus();
  openWindow(find('first'));
  expect(document.activeElement).toBe(find('first'));
  expect(inUse()).toEqual(['first']);
  openWindow(find('second'));
  expect(inUse()).toEqual(['second']);
  // The lower window goes first, so the second must stay the only one in use.
  closeWindow(find('first'));
  expect(inUse()).toEqual(['second']);
  expect(document.body.classList).toContain('modal-open');
  closeWindow(find('second'));
  // The window is no longer in the list, so the repeated call returns early.
  closeWindow(find('second'));
  expect(inUse()).toEqual(['Page', 'Dock']);
  expect(document.body.classList).not.toContain('modal-open');
});

it('gives the focus back to its opener, also when the button that has closed it is locked', () => {
  button('Dock').focus();
  openWindow(find('first'));
  button('first').focus();
  // Now the body has the focus, as when a button is locked. closeWindow treats that as focus in
  // the window and gives it back to Dock.
  (button('first') as HTMLButtonElement).blur();
  closeWindow(find('first'));
  expect(document.activeElement).toBe(button('Dock'));
});

it.each(['before', 'after'])(
  'leaves a modal dialog of the browser usable that opens %s the window, since that covers everything else',
  (time) => {
    const dialog = document.createElement('dialog');
    dialog.innerHTML = '<button>Log out</button>';
    document.body.append(dialog);
    if (time === 'before') dialog.showModal();
    openWindow(find('first'));
    if (time === 'after') dialog.showModal();
    // The point 5 pixels inside the button's corner must hit the button itself, so neither the
    // window nor its backdrop may lie above it.
    const { x, y } = button('Log out').getBoundingClientRect();
    expect(document.elementFromPoint(x + 5, y + 5)).toBe(button('Log out'));
    dialog.close();
    expect(inUse()).toEqual(['first']);
    closeWindow(find('first'));
  },
);

it('gives the focus back to where it was, and leaves the page where it is', () => {
  // Three screen heights push Dock far below the visible part. Giving it the focus in the usual
  // way would scroll down to it.
  document.querySelector('main')?.style.setProperty('height', '300vh');
  button('Dock').focus();
  openWindow(find('first'));
  scrollTo(0, 0);
  closeWindow(find('first'));
  expect(document.activeElement).toBe(button('Dock'));
  expect(scrollY).toBe(0);
});

it('gives the focus back to the page also when the lower window closes first', () => {
  button('Dock').focus();
  openWindow(find('first'));
  button('first').focus();
  openWindow(find('second'));
  // Closing the first window removes the opener of the second, a button inside the first. The
  // second therefore takes over the first one's opener, Dock, and gives the focus back there.
  for (const id of ['first', 'second']) closeWindow(find(id));
  expect(document.activeElement).toBe(button('Dock'));
});

it('gives the focus to the window below if nothing had it before', () => {
  openWindow(find('first'));
  // This makes the body the opener of the second window. The body can't take the focus, so
  // closeWindow turns to the uppermost modal window that is left.
  find('first').blur();
  openWindow(find('second'));
  closeWindow(find('second'));
  expect(document.activeElement).toBe(find('first'));
  closeWindow(find('first'));
});

it('gives the focus to the button of a menu whose entry has opened it', async () => {
  document.querySelector('main')?.insertAdjacentHTML(
    'beforeend',
    `<div class="dropdown">
      <a class="dropdown-toggle" href="#">More</a>
      <div class="dropdown-menu"><a href="#">Full screen</a></div>
    </div>`,
  );
  button('More').focus();
  await userEvent.keyboard('{ArrowDown}');
  expect(document.activeElement).toBe(button('Full screen'));
  // The menu entry is the opener, but openWindow closes the menu around it. The entry has no
  // visible box when the window closes, so the toggle of its menu gets the focus.
  openWindow(find('first'));
  closeWindow(find('first'));
  expect(document.activeElement).toBe(button('More'));
});

it('a window without a mode leaves the page in use', () => {
  openWindow(find('first'), { isModal: false });
  expect(inUse()).toEqual(['Page', 'Dock', 'first']);
  // A modal window quiets those opened before it too, even one without a mode.
  openWindow(find('second'));
  expect(inUse()).toEqual(['second']);
  closeWindow(find('second'));
  closeWindow(find('first'));
});

it('a window that is taken off the page leaves nothing behind', () => {
  openWindow(find('first'));
  // No other call follows, so the window has to close through its "destroyed" listener. Dock goes
  // with the footer, which leaves Page alone.
  $('#FOOTER_DIV').empty();
  expect(inUse()).toEqual(['Page']);
  expect(document.querySelector('[inert]')).toBeNull();
});

it('a window that a script removes by itself does not outlast the next one', () => {
  openWindow(find('first'));
  // This doesn't close the window. Its entry stays in the list until the next openWindow drops it
  // and ends its lifetime.
  find('first').remove();
  openWindow(find('second'));
  closeWindow(find('second'));
  expect(inUse()).toEqual(['Page', 'Dock']);
  expect(document.querySelector('.modal-backdrop')).toBeNull();
});

it('the escape key reaches only the window with the focus', async () => {
  const [first, second] = [vi.fn(), vi.fn()];
  openWindow(find('first'), { onEscape: first });
  openWindow(find('second'), { onEscape: second });
  // The focus is in the second window, so its handler alone runs. Closing it returns the focus to
  // the first, which hears the next press. The third press finds no listener, and both counts stay
  // at 1.
  await userEvent.keyboard('{Escape}');
  closeWindow(find('second'));
  await userEvent.keyboard('{Escape}');
  closeWindow(find('first'));
  await userEvent.keyboard('{Escape}');
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 1]);
});

it('the back key closes a tip, then the window around it, and then the one below', () => {
  // The handlers really close their windows, because the back key goes to the last one in the
  // list.
  const [first, second] = ['first', 'second'].map((name) => vi.fn(() => closeWindow(find(name))));
  openWindow(find('first'), { onBackKey: first });
  openWindow(find('second'), { onBackKey: second });
  const anchor = button('second') as HTMLElement;
  // Without a title or content, showTip would show nothing.
  anchor.dataset.originalTitle = 'Pay';
  showTip(anchor);
  // Each round presses the key once and notes the calls so far: the tip takes the first press, the
  // second window the next, and the first window the last.
  const calls = [0, 1, 2].map(() => {
    expect(offerBackKey()).toBe(true);
    return [first?.mock.calls.length, second?.mock.calls.length];
  });
  expect(calls).toEqual([
    [0, 0],
    [0, 1],
    [1, 1],
  ]);
  expect(offerBackKey()).toBe(false);
});

it.each([
  ['removed', (control: HTMLElement) => control.remove()],
  ['hidden', (control: HTMLElement) => control.toggleAttribute('hidden')],
])('the escape key reaches a window whose focused control is %s', async (_, take) => {
  const onEscape = vi.fn();
  openWindow(find('first'), { onEscape });
  const control = button('first') as HTMLElement;
  control.focus();
  take(control);
  // The window takes the focus in a timeout after the change, so it can't be expected at once. It
  // does so both when the body has the focus and when the focus is still inside something hidden.
  await expect.poll(() => document.activeElement).toBe(find('first'));
  await userEvent.keyboard('{Escape}');
  expect(onEscape).toHaveBeenCalledOnce();
});

it('the next field gets the focus, though the one before it shows a message as the user leaves', async () => {
  find('first').innerHTML = '<input><p></p><input>';
  openWindow(find('first'));
  const [left, next] = find('first').querySelectorAll('input');
  // The message changes the window's content while the focus is between the two fields. If the
  // window took the focus right then, the next field would lose it, so the timeout must come after
  // the move.
  left?.addEventListener('blur', () => left.nextElementSibling?.append('Required'));
  left?.focus();
  await userEvent.keyboard('{Tab}');
  await expect.poll(() => document.activeElement).toBe(next);
});

it('the escape key leaves what the user can enter, where that counts', async () => {
  find('first').innerHTML = '<input>';
  const onEscape = vi.fn();
  // Both rounds share one mock. In the first, the input makes the window ignore Escape, so the
  // count stays 0. The second brings it to 1.
  for (const keepsEntries of [true, false]) {
    openWindow(find('first'), { onEscape, keepsEntries });
    await userEvent.keyboard('{Escape}');
    closeWindow(find('first'));
    expect(onEscape).toHaveBeenCalledTimes(keepsEntries ? 0 : 1);
  }
});
