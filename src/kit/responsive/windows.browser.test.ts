import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { noteOwnParts } from '../document/foreignParts';
import { $ } from '../document/jquery';
import './firmsPage/withinFirmsPage';
import { showTip } from './tips';
import { closeWindow, openWindow } from './windows';

const createWindow = (name: string) =>
  `<div class="modal" id="${name}" aria-hidden="true"><p><button>${name}</button></p></div>`;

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
  closeWindow(find('first'));
  expect(inUse()).toEqual(['second']);
  expect(document.body.classList).toContain('modal-open');
  closeWindow(find('second'));
  closeWindow(find('second'));
  expect(inUse()).toEqual(['Page', 'Dock']);
  expect(document.body.classList).not.toContain('modal-open');
});

it('gives the focus back to its opener, also when the button that has closed it is locked', () => {
  button('Dock').focus();
  openWindow(find('first'));
  button('first').focus();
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
    const { x, y } = button('Log out').getBoundingClientRect();
    expect(document.elementFromPoint(x + 5, y + 5)).toBe(button('Log out'));
    dialog.close();
    expect(inUse()).toEqual(['first']);
    closeWindow(find('first'));
  },
);

it.each([
  ['over the window', '99999', ''],
  ['over the window in a dialog of that firm', '99999', 'dialog'],
  ['at a lower level than the window', '0', ''],
])("another firm's question that opens %s can be answered there", async (_, zIndex, role) => {
  const layer = document.createElement('div');
  layer.role = role;
  if (role) Object.assign(layer.style, { width: '90px', transform: 'translateY(50px)' });
  layer.append(...document.body.children);
  document.body.append(layer);
  const question = document.createElement('div');
  question.hidden = true;
  Object.assign(question.style, { position: 'fixed', inset: '0', zIndex });
  question.innerHTML = '<button>Stay</button>';
  const firmsPage = document.createElement('aside');
  Object.assign(firmsPage.style, { position: 'absolute', inset: '0' });
  firmsPage.append(question);
  document.body.prepend(firmsPage);
  noteOwnParts([...document.querySelectorAll('main, footer')]);
  onTestFinished(() => noteOwnParts([]));
  openWindow(find('first'));
  const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
  expect(middle?.closest('.modal')).toBe(find('first'));
  question.hidden = false;
  await Promise.resolve();
  expect(inUse()).toEqual(['Stay', 'first']);
  const { x, y } = button('Stay').getBoundingClientRect();
  expect(document.elementFromPoint(x + 5, y + 5)?.textContent).toBe('Stay');
  question.hidden = true;
  await Promise.resolve();
  expect(firmsPage.inert).toBe(true);
  closeWindow(find('first'));
});

it("another firm's question at the edge of the screen is in use as soon as it opens, since its script may insist on an answer", () => {
  noteOwnParts([...document.querySelectorAll('main, footer')]);
  onTestFinished(() => noteOwnParts([]));
  document.body.insertAdjacentHTML(
    'beforeend',
    '<aside><div role="dialog" hidden><button>Accept</button></div></aside>',
  );
  openWindow(find('first'));
  document.querySelector('aside div')?.removeAttribute('hidden');
  expect(inUse()).toEqual(['first', 'Accept']);
  closeWindow(find('first'));
});

it.each([
  ['shown', '<aside hidden><input></aside>'],
  ['drawn into an empty element', '<div></div>'],
])("another firm's sign-on has the focus as soon as it is %s", (_, markup) => {
  noteOwnParts([...document.querySelectorAll('main, footer')]);
  onTestFinished(() => noteOwnParts([]));
  document.body.insertAdjacentHTML('beforeend', markup);
  const signOn = document.body.lastElementChild as HTMLElement;
  openWindow(find('first'));
  signOn.hidden = false;
  signOn.innerHTML = '<input>';
  signOn.querySelector('input')?.focus();
  expect(document.activeElement?.parentElement).toBe(signOn);
  closeWindow(find('first'));
});

it("another firm's dialogs and lists that open while a window is open show above that, and earlier ones stay behind it", async () => {
  noteOwnParts([...document.querySelectorAll('main, footer')]);
  onTestFinished(() => noteOwnParts([]));
  const add = (role: string, name: string) => {
    const part = document.createElement('div');
    Object.assign(part, { role, textContent: name });
    Object.assign(part.style, { position: 'fixed', inset: '0', zIndex: '101' });
    document.body.append(part);
    return part;
  };
  const inFront = () => document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.textContent;
  const notes = add('dialog', 'Notes');
  const question = add('dialog', 'Stay signed on?');
  question.hidden = true;
  openWindow(find('first'));
  expect(inFront()).toBe('first');
  question.hidden = false;
  await Promise.resolve();
  expect(inFront()).toBe('Stay signed on?');
  question.hidden = true;
  await Promise.resolve();
  expect(inFront()).toBe('first');
  const cities = add('listbox', 'Agra');
  await Promise.resolve();
  expect(inFront()).toBe('Agra');
  // Any change of that page makes the window look again at what is in use.
  notes.hidden = true;
  await Promise.resolve();
  expect(inFront()).toBe('Agra');
  closeWindow(find('first'));
  expect([question, cities].map((one) => getComputedStyle(one).zIndex)).toEqual(['101', '101']);
});

/** Puts the page of the app into an element of another firm's, which shows more there. */
function showWithin(firmsPage: HTMLElement): void {
  const main = document.querySelector('main') as HTMLElement;
  main.replaceWith(firmsPage);
  firmsPage.append(main);
  noteOwnParts([main]);
  onTestFinished(() => noteOwnParts([]));
}

it("another firm's question that opens in the same element as the app can be answered over a window", async () => {
  const firmsPage = document.createElement('section');
  showWithin(firmsPage);
  openWindow(find('first'));
  const question = document.createElement('div');
  Object.assign(question.style, { position: 'fixed', inset: '0', zIndex: '99999' });
  question.innerHTML = '<button>Stay</button>';
  firmsPage.append(question);
  await Promise.resolve();
  expect(inUse()).toEqual(['Stay', 'first']);
  closeWindow(find('first'));
});

it("another firm's menu at the edge of the screen doesn't hide the fields of a window, however high it lies", () => {
  const firmsPage = document.createElement('section');
  firmsPage.innerHTML =
    '<nav><ul style="position: fixed; inset: 0 60% 0 0; margin: 0; z-index: 99999">News</ul></nav>';
  showWithin(firmsPage);
  const menu = firmsPage.querySelector('ul') as HTMLElement;
  const level = (element: Element) => Number(getComputedStyle(element).zIndex);
  openWindow(find('first'));
  expect(level(menu)).toBeLessThan(level(find('first')));
  closeWindow(find('first'));
  expect(level(menu)).toBe(99999);
});

it('only another firm closes its dialog around a window of the app, and its page is in use until it opens again', async () => {
  const dialog = document.createElement('dialog');
  dialog.style.transform = 'translateY(50px)';
  const footer = document.querySelector('footer') as HTMLElement;
  footer.replaceWith(dialog);
  dialog.append(footer);
  noteOwnParts([footer]);
  onTestFinished(() => noteOwnParts([]));
  dialog.showModal();
  openWindow(find('first'));
  const isInSight = () => document.elementFromPoint(innerWidth / 2, 9)?.closest('.modal') !== null;
  expect(isInSight()).toBe(true);
  await userEvent.keyboard('{Escape}');
  expect(dialog.open).toBe(true);
  find('first').blur();
  await userEvent.keyboard('{Escape}');
  expect(dialog.open).toBe(true);
  dialog.close();
  await Promise.resolve();
  expect(inUse()).toEqual(['Page']);
  expect(document.body.className).toBe('');
  dialog.showModal();
  await Promise.resolve();
  expect([document.activeElement, isInSight()]).toEqual([find('first'), true]);
  expect(inUse()).toEqual(['first']);
  dialog.remove();
  await Promise.resolve();
  expect(inUse()).toEqual(['Page']);
});

it("opens over another firm's layer in which the app stands, however high that is", () => {
  const main = document.querySelector('main') as HTMLElement;
  const layer = document.createElement('div');
  Object.assign(layer.style, { position: 'fixed', inset: '0', zIndex: '99999' });
  main.replaceWith(layer);
  layer.append(main);
  noteOwnParts([main]);
  onTestFinished(() => noteOwnParts([]));
  openWindow(find('first'));
  // The browser looks through a layer that nobody can use, but the user doesn't.
  layer.inert = false;
  expect(document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest('.modal')).toBe(
    find('first'),
  );
  closeWindow(find('first'));
});

it('gives the focus back to where it was, and leaves the page where it is', () => {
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
  for (const id of ['first', 'second']) closeWindow(find(id));
  expect(document.activeElement).toBe(button('Dock'));
});

it('gives the focus to the window below if nothing had it before', () => {
  openWindow(find('first'));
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
  openWindow(find('first'));
  closeWindow(find('first'));
  expect(document.activeElement).toBe(button('More'));
});

it('a window without a mode leaves the page in use', () => {
  openWindow(find('first'), { isModal: false });
  expect(inUse()).toEqual(['Page', 'Dock', 'first']);
  openWindow(find('second'));
  expect(inUse()).toEqual(['second']);
  closeWindow(find('second'));
  closeWindow(find('first'));
});

it('a window that is taken off the page leaves nothing behind', () => {
  openWindow(find('first'));
  $('#FOOTER_DIV').empty();
  expect(inUse()).toEqual(['Page']);
  expect(document.querySelector('[inert]')).toBeNull();
});

it('a window that a script removes by itself does not outlast the next one', () => {
  openWindow(find('first'));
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
  await userEvent.keyboard('{Escape}');
  closeWindow(find('second'));
  await userEvent.keyboard('{Escape}');
  closeWindow(find('first'));
  await userEvent.keyboard('{Escape}');
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 1]);
});

it('the back key closes a tip, then the window around it, and then the one below', () => {
  const [first, second] = ['first', 'second'].map((name) => vi.fn(() => closeWindow(find(name))));
  openWindow(find('first'), { onBackKey: first });
  openWindow(find('second'), { onBackKey: second });
  const anchor = button('second') as HTMLElement;
  anchor.dataset.originalTitle = 'Pay';
  showTip(anchor);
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
  await expect.poll(() => document.activeElement).toBe(find('first'));
  await userEvent.keyboard('{Escape}');
  expect(onEscape).toHaveBeenCalledOnce();
});

it('the next field gets the focus, though the one before it shows a message as the user leaves', async () => {
  find('first').innerHTML = '<input><p></p><input>';
  openWindow(find('first'));
  const [left, next] = find('first').querySelectorAll('input');
  left?.addEventListener('blur', () => left.nextElementSibling?.append('Required'));
  left?.focus();
  await userEvent.keyboard('{Tab}');
  await expect.poll(() => document.activeElement).toBe(next);
});

it('the escape key leaves what the user can enter, where that counts', async () => {
  find('first').innerHTML = '<input>';
  const onEscape = vi.fn();
  for (const keepsEntries of [true, false]) {
    openWindow(find('first'), { onEscape, keepsEntries });
    await userEvent.keyboard('{Escape}');
    closeWindow(find('first'));
    expect(onEscape).toHaveBeenCalledTimes(keepsEntries ? 0 : 1);
  }
});
