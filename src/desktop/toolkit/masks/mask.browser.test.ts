/*
 * Drives the masks in a real browser, since focus, hit testing and modal dialogs decide whether
 * they work. Most tests draw controls, move the focus, mask an area and send real keys, then
 * unmask it and compare the focus and the values with what the user would expect. The masks and
 * the keys pressed under them are kept outside the elements, so each test ends by unmasking the
 * body before its content goes.
 */
import '#core/events/presses';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Component } from '../base/component';
import { TextField } from '../fields/textField';
import { leaveFor, mask, unmask } from './mask';

/** Says whether a press on the middle of an element would reach it. */
function canBePressed(element: Element): boolean {
  const { left, top, width, height } = element.getBoundingClientRect();
  // The topmost element at that point must be the element or lie inside it. Outside the window the
  // browser finds none, and the answer is false.
  return element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
}

/** Draws text fields in a section or dialog. Returns them with the element that will be masked. */
function drawFields(covered: string) {
  document.body.innerHTML = '<section></section><dialog></dialog>';
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  const renderTo =
    covered === 'dialog' ? dialog : (document.querySelector('section') as HTMLElement);
  // The controls of a closed dialog can't take the focus, so it has to be open before a test uses
  // the fields.
  if (renderTo === dialog) dialog.showModal();
  // Selecting on focus is the hard case: when the focus returns after a mask, the next letter
  // would replace the whole text unless the caret is put back.
  const draw = () => new TextField({ selectOnFocus: true, renderTo });
  const fields = [draw(), draw(), draw(), draw()] as const;
  return { fields, area: document.querySelector(covered) as HTMLElement };
}

/**
 * A plain object lets toEqual compare the numbers, which a DOMRect only offers through getters of
 * its prototype.
 */
const areaOf = (element: Element) => element.getBoundingClientRect().toJSON();

afterEach(() => {
  unmask(document.body);
  document.body.replaceChildren();
});

test('a masked element says what it waits for and can not be used, and the user goes on afterwards', async () => {
  document.body.innerHTML = `<section style="height: 100px; overflow: auto">
    <p style="height: 300px">Orders</p><button>Refuse</button><button inert>Accept</button>
  </section><button>Outside</button>`;
  const [refuse, accept, outside] = document.querySelectorAll('button');
  const section = document.querySelector('section') as HTMLElement;
  refuse?.focus();
  section.scrollTop = 250;
  mask(section, 'Wait', 'late');
  // Replacing the first mask hands the focus back to "Refuse", so the second one remembers that
  // button as well. The tags must show up as text.
  mask(section, '<b>Loading</b>', 'early');
  expect(section.querySelectorAll('.vq-mask').length).toBe(1);
  const shade = section.querySelector('.early') as HTMLElement;
  expect([shade.textContent, section.ariaBusy]).toEqual(['<b>Loading</b>', 'true']);
  // The shade covers what is in sight.
  await expect.poll(() => areaOf(shade)).toEqual(areaOf(section));
  // The browser takes the focus from an inert button in its own time, hence the poll.
  await expect.poll(() => document.activeElement).toBe(document.body);
  refuse?.focus();
  expect(document.activeElement).toBe(document.body);
  expect(canBePressed(outside as Element)).toBe(true);

  unmask(section);
  // "Accept" was inert beforehand, so the mask passed over it and must not release it.
  expect([document.activeElement, section.ariaBusy, accept?.inert]).toEqual([refuse, null, true]);
  expect([section.children.length, section.className]).toEqual([3, '']);
});

test.each(['section', 'body'])(
  'a mask of the %s that comes while the user goes on from a field lets him arrive afterwards',
  async (covered) => {
    const { fields, area } = drawFields(covered);
    const [name, town] = fields;
    // The mask arrives between the two fields: the first has lost the focus and the second doesn't
    // have it yet.
    name.on('blur', () => mask(area, 'Wait'));
    name.focus();
    await userEvent.tab();
    expect(document.activeElement).not.toBe(town.input);
    unmask(area);
    expect(document.activeElement).toBe(town.input);
  },
);

test.each(['section', 'body'])(
  'a field that code focuses under a mask of the %s has the focus afterwards',
  (covered) => {
    const { fields, area } = drawFields(covered);
    const [name, town] = fields;
    name.focus();
    mask(area, 'Wait');
    // The covered field can't take the focus now, but the request outranks the field that had it
    // before the mask.
    town.focus();
    unmask(area);
    expect(document.activeElement).toBe(town.input);
  },
);

test.each(['section', 'body', 'dialog'])(
  'what the user types under a mask of the %s stands in the fields they have gone on to',
  async (covered) => {
    const { fields, area } = drawFields(covered);
    const [code, amount, instalments] = fields;
    instalments.setValue('1');
    code.on('blur', () => mask(area, 'Wait'));
    amount.on('change', () => mask(area, 'Wait'));
    code.focus();
    await userEvent.tab();
    await userEvent.keyboard(
      '7{Control>}a{/Control}13{Backspace}2500{Tab}4{Tab}{Shift>}{Tab}{/Shift}3{Tab}Ma',
    );
    // The amount becomes 7, is selected whole, then reads 13, 1 and 12500. Tab leaves it, its
    // change masks the area again, and the remaining keys wait for the next unmask.
    unmask(area);
    // The amount is looked up too before the user can go on.
    await userEvent.keyboard('r');
    // 4 replaces the selected 1, Tab and Shift+Tab lead away and back, 3 replaces the 4, and the
    // last field gets "Mar".
    unmask(area);
    await userEvent.keyboard('c');
    // Another wait begins and ends while the user types.
    mask(area, 'Wait');
    unmask(area);
    // The caret has to stay behind "Marc" through both masks, or the "h" would replace the word.
    mask(area, 'Wait');
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', 'h');
    // A paste event made by code inserts nothing itself, so the "h" can only come from the keys
    // kept under the mask.
    const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true });
    document.activeElement?.dispatchEvent(paste);
    unmask(area);
    expect(fields.map((field) => field.input.value)).toEqual(['', '12500', '3', 'March']);
  },
);

test.each(['section', 'body'])(
  'a word is not broken by a mask of the %s, and what follows a press on that stands in no field',
  async (covered) => {
    const { fields, area } = drawFields(covered);
    const [payee, amount] = fields;
    payee.focus();
    await userEvent.keyboard('As');
    mask(area, 'Wait');
    await userEvent.keyboard('ha');
    // Without force, the click would wait for the shade to go.
    await userEvent.click(amount.input, { force: true });
    await userEvent.keyboard('12');
    // "ha" completes the name, then the press takes the focus from the field and drops the 12.
    // Otherwise the name would end in 500.
    unmask(area);
    await userEvent.keyboard('500');
    expect(fields.map((field) => field.input.value)).toEqual(['Asha', '', '', '']);
  },
);

test('what is typed under a mask breaks its lines, and leads nobody back from a check box', async () => {
  document.body.innerHTML = '<input><input type="checkbox"><textarea></textarea>';
  const [code, box, address] = document.querySelectorAll<HTMLInputElement>('input, textarea');
  const wait = () => mask(document.body, 'Wait');
  // During blur the body is the active element, so the mask learns from leaveFor which control
  // comes next.
  code?.addEventListener('blur', ({ relatedTarget }) => leaveFor(relatedTarget, wait));
  await userEvent.type(code as Element, 'N-003');
  await userEvent.tab();
  // A check box takes no text, so the space is dropped and must not end up behind "N-003".
  await userEvent.keyboard(' ');
  unmask(document.body);
  expect(document.activeElement).toBe(box);
  await userEvent.tab();
  wait();
  await userEvent.keyboard('1 Mill Road{Enter}Pune');
  unmask(document.body);
  expect([code?.value, address?.value]).toEqual(['N-003', '1 Mill Road\nPune']);
});

test('what is written or scrolled under a mask stays covered', async () => {
  const list = new Component({ html: 'Orders', height: 50, autoScroll: true });
  list.render(document.body);
  list.mask('Loading');
  list.update('<button>Pay</button><p style="height: 300px">Orders</p>');
  const pay = document.querySelector('button') as HTMLElement;
  const isInert = () => pay.closest('[inert]') !== null;
  // New children are made inert by an observer, which runs only after the update has returned.
  await expect.poll(() => [isInert(), canBePressed(pay)]).toEqual([true, false]);
  list.element.scrollTop = 200;
  const shade = document.querySelector('.vq-mask') as HTMLElement;
  // The shade scrolls with the content until the scroll event moves it back.
  await expect.poll(() => areaOf(shade).top).toBe(areaOf(list.element).top);
  list.unmask();
  expect([isInert(), list.element.textContent]).toEqual([false, 'PayOrders']);
});

test('the mask of the page covers modal windows too, and Escape does not open them', async () => {
  document.body.innerHTML = '<dialog><button>Save</button></dialog>';
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  dialog.showModal();
  const save = dialog.querySelector('button') as HTMLElement;
  expect(canBePressed(save)).toBe(true);
  mask(document.body, 'Saving');
  // A browser may let a repeated Escape through where it let a dialog refuse the first, so one
  // press would prove less.
  await userEvent.keyboard('{Escape}{Escape}{Escape}');
  expect(canBePressed(save)).toBe(false);
  await expect.element(page.getByRole('dialog', { name: 'Saving' })).toBeVisible();
  unmask(document.body);
  expect([canBePressed(save), document.activeElement]).toEqual([true, save]);
});

test('a component is masked before and after its drawing, through its element too', () => {
  const component = new Component({ html: 'Orders' });
  component.mask('Loading');
  component.render(document.body);
  expect([component.isMasked(), component.element.textContent]).toEqual([true, 'OrdersLoading']);
  // The component has to notice an unmasking that didn't go through its own method.
  component.el.unmask();
  expect([component.isMasked(), component.element.textContent]).toEqual([false, 'Orders']);
  component.destroy();
  component.mask();
  expect(component.isMasked()).toBe(false);
});
