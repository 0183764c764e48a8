/*
 * Checks when a step passed to `leave` waits for the question about lost entries, and when it runs
 * at once. The import of `./answers` is needed for its effect, since it puts the real functions on
 * the shared `leaving` object. The tests register forms with `fillForm` or `keepOnPage`, cause
 * steps by presses, events or plain calls, and compare which steps have run. Where `leave` gets no
 * third argument, the origin of the step decides whether a form may go along unasked.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { asUsersStep } from '#core/events/latestStep';
import { fillForm } from '#forms/submission/standingFixture';
import { keepOnPage } from '#forms/submission/standingForms';
import { leave } from './leave';
import './answers';

test('what a right click leads to asks before it takes a form along that the user has just filled in', async () => {
  document.body.innerHTML =
    '<div data-widgetid="W"><input></div><div data-widgetid="LIST">Row</div>';
  const [field, list] = document.querySelectorAll<HTMLElement>('input, [data-widgetid="LIST"]');
  fillForm(field);
  const left = vi.fn();
  // Nothing tells `leave` that this step is the user's own, so that has to be found out from the
  // right click itself.
  list?.addEventListener('contextmenu', () => leave(left));
  await userEvent.type(field as HTMLElement, 'Depot');
  await userEvent.click(list as HTMLElement, { button: 'right' });
  await expect
    .element(page.getByRole('dialog'))
    .toHaveTextContent('What you entered will be lost.');
  expect(left).not.toHaveBeenCalled();
});

test('a form that is not drawn yet, as on a shut tab of the desktop, keeps no other one from being guarded', async () => {
  const [field, link] = [document.createElement('input'), document.createElement('button')];
  document.body.append(field, link);
  // The view without an element is registered first and reports nothing filled, so a search that
  // stopped at it would miss the real field.
  for (const view of [{}, field]) {
    fillForm(view, () => view === field);
  }
  let hasLeft = false;
  link.addEventListener('click', () =>
    leave(() => {
      hasLeft = true;
    }),
  );
  await userEvent.click(link);
  await expect
    .element(page.getByRole('dialog'))
    .toHaveTextContent('What you entered will be lost.');
  expect(hasLeft).toBe(false);
});

test('a form that stays after a step to which the user has agreed asks again before the next one', async () => {
  // Only `setTimeout` is faked, so the test itself decides when delayed work runs between two
  // steps.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const field = document.body.appendChild(document.createElement('input'));
  fillForm(field);
  const question = () => document.querySelector('dialog[open]');
  const steps: string[] = [];
  // The next screen doesn't load.
  const goOn = (step: string) =>
    leave(
      () => {
        steps.push(step);
        // This inner step runs unasked, because `askOnce` gives up the lost forms before it runs
        // the outer one.
        leave(() => steps.push(`what ${step} leads to`), undefined, true);
      },
      undefined,
      true,
    );
  for (const step of ['one', 'two']) {
    goOn(step);
    // The last button agrees to the loss, so the held step runs during this click.
    question()?.querySelector<HTMLElement>('button:last-of-type')?.click();
    vi.runAllTimers();
  }
  // Nobody answers this third question. Steps one and two would be listed even if they had passed
  // unasked, so only the missing "three" and the open dialog prove that the form is guarded again.
  goOn('three');
  expect(steps).toEqual(['one', 'what one leads to', 'two', 'what two leads to']);
  expect(question()).not.toBeNull();
});

test('the action of a notification asks before it leaves a form, and what a form leads to does not', async () => {
  const widget = document.createElement('div');
  widget.dataset.widgetid = 'W';
  const button = document.createElement('button');
  widget.append(button);
  document.body.append(widget);
  fillForm(button);
  const left: string[] = [];
  const leaveAfter = (name: string) => () => leave(() => left.push(name));
  await userEvent.click(button);
  // This step follows the press on the form's own button, so the form goes along without a
  // question.
  leaveAfter('the form')();
  // The press is still the same one. Only the wrapper makes this a step of the user, which has to
  // ask.
  asUsersStep(leaveAfter('the notification'))();
  await expect
    .element(page.getByRole('dialog'))
    .toHaveTextContent('What you entered will be lost.');
  expect(left).toEqual(['the form']);
});

test('what a form leads to asks before it takes the entries of another one along', async () => {
  const filled = new Set<string>();
  const buttonOf = (widgetid: string) => {
    const widget = document.body.appendChild(document.createElement('div'));
    Object.assign(widget.dataset, { widgetid });
    const button = widget.appendChild(document.createElement('button'));
    fillForm(button, () => filled.has(widgetid));
    return button;
  };
  // Both forms are registered, but neither counts as filled until its id is in `filled`.
  const [sent] = ['SENT', 'OTHER'].map(buttonOf);
  const left: string[] = [];
  await userEvent.click(sent as HTMLElement);
  filled.add('SENT');
  leave(() => left.push('the sent form'));
  // From here on the same step would also lose a form in which nothing was pressed, so it has to
  // wait.
  filled.add('OTHER');
  leave(() => left.push('both'));
  expect(left).toEqual(['the sent form']);
  document.querySelector<HTMLElement>('dialog[open] button:last-of-type')?.click();
  expect(left).toEqual(['the sent form', 'both']);
});

test('what a form leads to after a while asks before it takes what the user has entered elsewhere since', async () => {
  document.body.innerHTML = `<div data-widgetid="SENT"><button>Send</button></div>
    <div data-widgetid="OTHER"><input></div>`;
  const field = document.querySelector('input') as HTMLElement;
  fillForm(field);
  const left = vi.fn();
  await userEvent.click(document.querySelector('button') as Element);
  // The press on Send is no longer the latest input, so the step below can't count as its result.
  await userEvent.click(field);
  await userEvent.keyboard('Depot');
  leave(left);
  expect(left).not.toHaveBeenCalled();
  // The first button keeps the entries and drops the held step. Otherwise `left` would have been
  // called twice at the end.
  document.querySelector<HTMLElement>('dialog[open] button')?.click();
  // A step from within the field's own change event belongs to that form again and passes.
  field.addEventListener('change', () => leave(left));
  field.dispatchEvent(new Event('change'));
  expect(left).toHaveBeenCalledOnce();
});

test('what a choice leads to after a while asks before it takes a form along whose button was pressed earlier', async () => {
  document.body.innerHTML = `<div data-widgetid="FILLED"><input><button>Add a row</button></div>
    <div data-widgetid="CHOICE"><input type="radio"></div>`;
  const fields = [...document.querySelectorAll('input')];
  const [filled, choice] = fields;
  // Both inputs are registered, but only the text field reports entries.
  for (const field of fields) {
    fillForm(field, () => field === filled);
  }
  const left = vi.fn();
  await userEvent.click(document.querySelector('button') as Element);
  // This later press replaces the one on the button, so the filled form no longer counts as the
  // origin.
  await userEvent.click(choice as Element);
  leave(left);
  expect(left).not.toHaveBeenCalled();
  await expect
    .element(page.getByRole('dialog'))
    .toHaveTextContent('What you entered will be lost.');
});

test('entries that outlive their screen are lost with the page only if the user agrees', () => {
  let hasEntries = true;
  keepOnPage(() => hasEntries);
  const left: string[] = [];
  leave(() => left.push('the screen'), undefined, true);
  // `askOnce` takes the root element to mean that the whole page goes, which also loses entries
  // that survive a change of screen.
  leave(() => left.push('the page'), document.documentElement, true);
  expect(left).toEqual(['the screen']);
  document.querySelector<HTMLElement>('dialog[open] button:last-of-type')?.click();
  expect(left).toEqual(['the screen', 'the page']);
  // The callback isn't unregistered here, so it must report nothing once the test is done.
  hasEntries = false;
});
