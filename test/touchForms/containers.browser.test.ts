/*
 * Opens form containers in a phone-sized page and checks how they are drawn, stacked and closed.
 * The tests give openMarket the forms and container definitions, open a container through
 * openNote, and read the result from the page with find or slots. Opening and closing also touch
 * the browser history, so steps that depend on it wait for settled first. Focus and scroll
 * position are shared by the page and the containers, so they have to come back when the last
 * container closes.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VABR } from '#core/registries/handlerRegistries';
import type { ContainerButton } from '#forms/contract/container';
import type { FormContainer } from '#kit/fields/container/formContainer';
import { preferences } from '#metadata/preferences/preferences';
import { action, form, formContainer, item, mandatory } from '#server/builders/forms';
import { settled } from '#touch/routing/routerFixture';
import { openMarket } from '../market/market';
import { containers, openIds, untilOpen } from '../suites/forms/containerStage';
import { touch } from '../suites/touch/forms/driver';

const find = (selector: string) => document.querySelector<HTMLElement>(selector);

// The main element is 3000 pixels high in a viewport of 780, so the page can be scrolled. Its
// button gives the focus a place to return to.
beforeEach(async () => {
  await page.viewport(360, 780);
  document.body.innerHTML = `
    <div id="app"><div id="applicationContainer">
      <main id="W_WORKSPACE_CONTAINER" style="height: 3000px"><button>Open</button></main>
    </div></div>`;
});

const noteForm = form('NOTE_FORM', [item('NOTE', 'TEXT')]);
const notes = formContainer('NOTE_CONT', noteForm, {
  EXIT_ACTION: 'CANCEL',
  HELP_IND: 'Y',
  ACTIONS: [action('SEND')],
});

/**
 * The call to getWindow starts the opening, and untilOpen waits for its end. The cast gives
 * callers methods such as setTitle and generateBbarBtn, which the tests need.
 */
async function openNote(containerId = 'NOTE_CONT') {
  containers.getWindow(containerId);
  const state = await untilOpen(containerId);
  return { ...state, container: state.container as FormContainer };
}

/**
 * Joins the name of each slot with its text in document order, so that one comparison covers order
 * and wording together.
 */
const slots = () =>
  [...document.querySelectorAll('.jqm-formpanel-bbar > div')].map(
    (slot) => `${slot.getAttribute('name')} ${slot.textContent}`,
  );

test("the buttons stand in the user's order, and the title is text", async () => {
  await openMarket({ forms: [noteForm], formContainers: [notes] });
  // The blanks around the setting must not matter: N still gives the negative slot first, the
  // colon the space, and P the positive slot last.
  preferences.setActionButtonOrder(' N:P ');
  containers.setCustomTitle('<b>Notes</b>');
  const { container } = await openNote();
  expect(slots()).toEqual(['NEGATIVE Cancel', 'TABSPACE \u00a0', 'POSITIVE Send']);
  expect(find('#wrapper-owner_NOTE_CONT_SEND')?.textContent).toBe('Send');
  expect(find('#NOTE_CONTNOTE_FORM_WORKSPACE_CONTAINER h2')?.textContent).toBe('<b>Notes</b>');
  // Tags in a title stay visible as text, but entities are decoded, so &amp; is shown as a plain
  // ampersand.
  container.setTitle('Terms &amp; notes');
  expect(find('#NOTE_CONTNOTE_FORM_WORKSPACE_CONTAINER h2')?.textContent).toBe('Terms & notes');

  const handler = vi.fn<ContainerButton['handler']>();
  const scope = { own: 'scope' };
  // Of the three variants, the tbfill one must be turned down by checkXtype, which leaves two
  // buttons and two calls. A button with a scope hands that scope to its handler, and one without
  // hands over its own description.
  for (const more of [{ xtype: 'tbfill' }, { scope }, {}]) {
    const button = { text: 'More of it', buttonId: '', handler, ...more };
    if (container.checkXtype(button)) container.generateBbarBtn(button);
  }
  for (const button of document.querySelectorAll<HTMLElement>('.MORE button')) {
    await userEvent.click(button);
    expect(document.activeElement).toBe(button);
  }
  expect(handler.mock.calls).toEqual([[scope], [expect.objectContaining({ text: 'More of it' })]]);
});

// Both containers have SEND as the main action but differ in the other one. The left edge of the
// main button is measured in each, so a user going from step to step finds it at the same place.
test.each(['N:P', ':PN', 'P:N'])(
  'in the order %s, the main button keeps its place when a step has other buttons',
  async (order) => {
    const first = formContainer('FIRST_CONT', noteForm, {
      ACTIONS: [action('SEND'), action('SAVE_DRAFT')],
    });
    const next = formContainer('NEXT_CONT', noteForm, {
      ACTIONS: [action('REQ_MODEL_ACTION|BACK'), action('SEND')],
    });
    await openMarket({ forms: [noteForm], formContainers: [first, next] });
    preferences.setActionButtonOrder(order);
    const places: (number | undefined)[] = [];
    for (const { definition } of [first, next]) {
      const { container } = await openNote(definition.CONTAINER_ID);
      places.push(find('.jqm-formpanel-bbar .btn-primary')?.getBoundingClientRect().left);
      container.close();
      await settled();
    }
    // The first entry has to be a number. Otherwise two missing buttons would give undefined twice
    // and count as equal.
    expect(places).toEqual([expect.any(Number), places[0]]);
  },
);

test('a double tap on a tool runs it once', async () => {
  const printed = formContainer('NOTE_PRINT_CONT', noteForm, { PRINT_IND: 'Y' });
  await openMarket({ forms: [noteForm], formContainers: [printed] });
  const { form: shown } = await openNote('NOTE_PRINT_CONT');
  await settled();
  // The export is replaced, so the double tap is counted without any output being made.
  const print = vi.spyOn(shown, 'exportForForms').mockReturnValue();
  await userEvent.dblClick(find('.form-container__tools button') as HTMLElement);
  expect(print).toHaveBeenCalledOnce();
});

test('a tap on a button counts although a message above it comes', async () => {
  const nameForm = form('NAME_FORM', [mandatory('NAME', 'TEXT')]);
  const names = formContainer('NAME_CONT', nameForm, { ACTIONS: [action('SEND')] });
  await openMarket({ forms: [nameForm], formContainers: [names] });
  const send = vi.fn();
  VABR.registerHandler('SEND', 'NAME_CONT', send);
  const { form: shown } = await openNote('NAME_CONT');
  await settled();
  // The focus goes into the empty mandatory field first. The press on Send then takes it away, and
  // the message appears while the tap is still going on.
  await userEvent.click(page.getByRole('textbox'));
  // The button moves down by less than its own height. Only a tap at its upper edge would miss it.
  await userEvent.click(page.getByRole('button', { name: 'Send' }), { position: { x: 9, y: 4 } });
  // Shows that the message really came, without which the tap would prove nothing.
  expect(touch.field(shown, 'NAME').message()).not.toBe('');
  expect(send).toHaveBeenCalledOnce();
});

test('each container covers the one below, and the back key closes only the top one', async () => {
  await openMarket({ forms: [noteForm], formContainers: [notes] });
  // Focus and scroll position are set before the first container opens, because the end of the
  // test expects both to be restored.
  find('main button')?.focus();
  scrollTo(0, 1200);
  const below = await openNote();
  await settled();
  await touch.field(below.form, 'NOTE').enter('Fragile');
  const above = await openNote();
  await settled();
  // Both containers come from one definition, so ids cannot tell them apart. Visibility is read
  // from the field of each form, and the lower one must be hidden.
  const shown = () => [below, above].map(({ form: one }) => touch.field(one, 'NOTE').isShown());
  expect([shown(), scrollY]).toEqual([[false, true], 0]);

  history.back();
  await expect.poll(openIds).toEqual(['NOTE_CONT']);
  expect(touch.field(below.form, 'NOTE').shown()).toBe('Fragile');
  expect(touch.field(below.form, 'NOTE').isShown()).toBe(true);
  await settled();

  // The lower container may also close first, for example when its form has been sent.
  const last = await openNote();
  await settled();
  below.container.close();
  // The lower container is gone, but main keeps a height of 0 as long as the upper one is open.
  // Its 3000 pixels return with the last closing, and only then can the page scroll back to 1200.
  expect([find('main')?.offsetHeight, touch.field(last.form, 'NOTE').isShown()]).toEqual([0, true]);
  last.container.close();
  expect([find('main')?.offsetHeight, scrollY]).toEqual([3000, 1200]);
  expect(document.activeElement).toBe(find('main button'));
  expect(openIds()).toEqual([]);
  // The address changes later than the page, so it is polled.
  await expect.poll(() => location.hash).not.toContain('POPUP_ID');
});

test.each(['.form-container__tools button', '.jqm-formpanel-bbar button'])(
  'a double tap on %s closes one container, and not the one below as well',
  async (selector) => {
    const plain = formContainer('PLAIN_CONT', noteForm);
    await openMarket({ forms: [noteForm], formContainers: [plain] });
    await openNote('PLAIN_CONT');
    await settled();
    const { container } = await openNote('PLAIN_CONT');
    await settled();
    // Both containers match the selector, so the search starts from the element of the upper one.
    const close = (container.getItem(0) as HTMLElement).querySelector(selector);
    await userEvent.dblClick(close as HTMLElement);
    // After the first tap the same button of the lower container lies under the finger. One id
    // left means that the second tap did not reach it.
    expect(openIds()).toEqual(['PLAIN_CONT']);
    await settled();
  },
);

test('no field that gets the focus lies behind the buttons', async () => {
  // At a height of 480 the eight fields do not all fit above the buttons, so focusing has to
  // scroll.
  await page.viewport(360, 480);
  const names = [...'ABCDEFGH'];
  const fields = names.map((name) => item(name, 'TEXT'));
  const long = form('LONG_FORM', fields);
  await openMarket({ forms: [long], formContainers: [formContainer('LONG_CONT', long)] });
  const { container } = await openNote('LONG_CONT');
  // H is the last field, so once it exists the others can be focused too.
  await expect.poll(() => find('#H_field')).not.toBeNull();
  const uncovered = names.filter((name) => {
    const field = find(`#${name}_field`) as HTMLElement;
    field.focus();
    const { left, bottom } = field.getBoundingClientRect();
    // Asks which element lies at a point 2 pixels above the lower edge of the field. If the button
    // bar covered that edge, the answer would be the bar, and the name would drop out of the list.
    return document.elementFromPoint(left + 8, bottom - 2) === field;
  });
  expect(uncovered).toEqual(names);
  container.close();
  await settled();
});
