/*
 * Runs the invoice preview in a browser, from the server's answer through the window's buttons to
 * the booking request and the dialog that follows. The launch stub draws the window, its buttons
 * call the handlers registered for the widget, and the dialog stub collects what the seller would
 * be told. The kept form, the handlers and the order are shared state. A test therefore calls
 * `keepForm` before it opens a preview, because the window takes over the form when it is
 * constructed.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { noteSending } from '#core/leaving/sentParts';
import type { DialogConfig } from '#core/needs';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ModalWindow } from '#workspace/contract/window';
import { zav } from '../../../common/zav';
import { orderDetails } from '../../record/orderDetails';
import { createInvoiceSuccessHandler } from './invoiceResult';
import { notePreview, openPreview } from './previewWindow';
import { showPreview } from './showPreview';

const widgetId = 'INVOICE_PREV_IFRAME_APP';
const controller = '/invoicePreview';

interface WindowLaunch {
  modalId: string;
  cssClass: string;
  callback(this: ModalWindow): void;
}

/** Opens a window with the widget's two buttons, as a binding does. */
function openWindow({ modalId, cssClass, callback }: WindowLaunch): void {
  // The preview finds its window by `data-modal-id` and its buttons by `data-item-id`, so both
  // must be in the markup.
  document.body.innerHTML = `<div data-modal-id="${modalId}" class="${cssClass}"><div class="modal-content">
    <button class="flaticon-modal-close">Close</button><main></main>
    <a data-item-id="PROCESS_BTN">Create</a><a data-item-id="CANCEL_BTN">Cancel</a></div></div>`;
  const opened = document.body.firstElementChild as HTMLElement;
  // The removal sets off the preview's "destroyed" listeners, which release the form.
  const hideModal = () => void $(opened).remove();
  $(opened).find('button').on('click', hideModal);
  for (const button of opened.querySelectorAll('a')) {
    button.onclick = () =>
      VWEH.getHandler(widgetId, VWEC.BBAR_BUTTON_CLICK)?.(button.dataset.itemId);
  }
  // The window must be in the page by now, because the callback attaches listeners to it. It also
  // keeps `this` as the window to hide later.
  callback.call({ hideModal });
  const elem = opened.querySelector('main');
  VWEH.getHandler(widgetId, VWEC.WIDGET_RENDERED)?.({ elem });
}

const dialogs: DialogConfig[] = [];
/**
 * Launches without a `modalId`, such as the one that opens an order, are only recorded.
 */
const launch = vi.fn((config: object) => {
  if ('modalId' in config) openWindow(config as WindowLaunch);
});
const setEnabledFields = vi.fn();

function keepForm(extraParams = {}): Lifetime {
  // Both `getModelData` functions return this same object, so a test can change the form by
  // writing to it.
  const data = { INVOICE_NO: 'A-1' };
  const model = { getModelData: () => data, updateField() {}, setDataChanged() {} };
  const parts = { extraParams, model, getModelData: () => data, setEnabledFields };
  // The `Lifetime` supplies `own`, `whileAlive` and `hasEnded`, through which the end of a form
  // closes its preview.
  const form = Object.assign(new Lifetime(), parts);
  zav.invoiceForm = form as unknown as FormManager;
  return form;
}

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
const press = (button: string) => find(`[data-item-id="${button}"]`)?.click();
/**
 * Both buttons are locked while a press is handled, so a test waits here before the next one. If
 * the window has gone, the value is undefined, not null, and the wait fails.
 */
const untilFree = () =>
  vi.waitFor(() => expect(find('[data-item-id="CANCEL_BTN"]')?.ariaDisabled).toBeNull());
/**
 * `btoa` refuses characters above code 255, so the markup is turned into UTF-8 bytes first: "₹"
 * becomes three.
 */
const preview = (markup: string) => ({
  responseCode: 'SUCCESS',
  invoice_html: btoa(String.fromCharCode(...new TextEncoder().encode(markup))),
});

const actionsSent = async () =>
  (await commands.requestsSeen(controller)).map(({ body }) =>
    new URLSearchParams(body).get('INPUT_ACTION'),
  );

beforeEach(() => {
  document.body.replaceChildren();
  dialogs.length = 0;
  // This clears the recorded calls, but `launch` keeps its implementation.
  vi.clearAllMocks();
  vq.launch = launch;
  vq.Dialog = class {
    constructor(private readonly config: DialogConfig) {}
    show = () => void dialogs.push(this.config);
    close = () => {};
  };
  workspaceMetadata.setControllerUrl(controller);
  VRB.addBundle('fulfilment', { SHIPMENT_SUCCESSS: 'No. ', ERR_DUP: 'Known already' });
  orderDetails.assignOrderDetails({ number: '1004' });
});

it('books an invoice once its terms are accepted, and keeps the preview until that is done', async () => {
  // One answer for each booking, in order: none at all, a refusal, a success.
  await commands.answerRequests(
    controller,
    { drop: true },
    { body: '{"responseCode":"FAIL","errorCodes":["ERR_DUP"]}' },
    { body: '{"responseCode":"success","zavInvoiceNo":"<7>"}' },
  );
  keepForm();
  // An earlier regeneration must not affect this invoice.
  zav.editInvoice = 'Y';
  await showPreview(
    preview('<p style="color: red">₹ 10</p><img src="x" onerror="window.hit = 1">'),
  );
  expect(find('#preview')?.textContent).toContain('₹ 10');
  expect(find('.flaticon-modal-close')?.checkVisibility()).toBe(false);
  // Cleaning the markup must keep the inline style but drop the event handler.
  expect(find('#preview p')?.style.color).toBe('red');
  expect(find('#preview img')?.onerror).toBeNull();

  press('PROCESS_BTN');
  expect(find('#tcWarn')?.className).toBe('shw');
  await untilFree();
  find('#prevCheckbox')?.click();
  // The click's change event bubbles to `#TC`, whose listener hides the warning.
  expect(find('#tcWarn')?.className).toBe('hid');
  // Round 1 gets no answer, round 2 a refusal. The second and third press come while the first is
  // still being handled, so each round adds just one request and one dialog.
  for (const count of [1, 2]) {
    press('PROCESS_BTN');
    press('PROCESS_BTN');
    press('CANCEL_BTN');
    await untilFree();
    expect(await actionsSent()).toHaveLength(count);
    expect(dialogs).toHaveLength(count);
    expect(find('#prevCheckbox:checked')).not.toBeNull();
  }
  expect(dialogs.at(-1)?.message).toBe('Known already');

  press('PROCESS_BTN');
  await vi.waitFor(() => expect(dialogs).toHaveLength(3));
  expect(await actionsSent()).toEqual(Array(3).fill('CREATE_INVOICE'));
  expect(dialogs.at(-1)).toMatchObject({ title: 'Success', message: 'No. &lt;7&gt;' });
  expect([find('[data-modal-id]'), zav.invoiceForm, zav.editInvoice]).toEqual([
    null,
    undefined,
    undefined,
  ]);
  // OK runs `updateOrder` through the form's `whileAlive`. The form has not ended, so the order
  // opens.
  dialogs.at(-1)?.okHandler?.();
  const summary = expect.objectContaining({ workspaceId: 'ORDER_SUMMARY' });
  await vi.waitFor(() => expect(launch).toHaveBeenLastCalledWith(summary));
});

it('an invoice that has changed since its preview is not booked', async () => {
  await commands.answerRequests(controller, { body: '{"responseCode":"SUCCESS"}' });
  keepForm();
  const form = zav.invoiceForm as FormManager;
  // The note is encoded text, not a reference to the data. It still says "A-1" after the next
  // line, and so differs from the form when the button is pressed.
  notePreview(form);
  form.getModelData().INVOICE_NO = 'A-2';
  await showPreview(preview('<p>A-1</p>'));
  find('#prevCheckbox')?.click();
  press('PROCESS_BTN');
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  expect(dialogs[0]?.message).toContain('has changed since this preview');
  expect(await actionsSent()).toEqual([]);
  expect(find('[data-modal-id]')).toBeNull();
  expect(setEnabledFields).toHaveBeenCalledExactlyOnceWith(['PROCRESS_BTN'], true);
});

it('what a script draws in place of the preview stays, and its box counts', async () => {
  // A script's handler is not replaced by a preview, so if it stayed registered, later previews
  // would not draw their own content.
  onTestFinished(() => VWEH.unregisterHandler(widgetId, VWEC.WIDGET_RENDERED));
  VWEH.registerHandler(widgetId, VWEC.WIDGET_RENDERED, ({ elem }) => {
    elem.innerHTML =
      '<input type="checkbox" id="prevCheckbox"><p id="tcWarn" class="hid">Agree</p>';
  });
  keepForm();
  const book = vi.fn(async () => {});
  await openPreview(widgetId, '<p>Invoice</p>', book);
  press('PROCESS_BTN');
  await untilFree();
  expect([find('#tcWarn')?.className, find('#preview')]).toEqual(['shw', null]);
  find('#prevCheckbox')?.click();
  press('PROCESS_BTN');
  await vi.waitFor(() => expect(book).toHaveBeenCalledOnce());
});

it('a seller who gets no answer can leave the preview after half a minute', async () => {
  keepForm();
  // This promise never settles, so the booking stays open as if no answer came.
  await openPreview(widgetId, '<p>Invoice</p>', () => new Promise(() => {}));
  const opened = find('[data-modal-id]') as HTMLElement;
  // The clock is replaced before the sending is noted, so that the half-minute wait runs on it.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  onTestFinished(noteSending([opened]));
  find('#prevCheckbox')?.click();
  press('PROCESS_BTN');
  // This press is too early: the window is held for the answer and stays.
  press('CANCEL_BTN');
  expect(opened.isConnected).toBe(true);
  vi.advanceTimersByTime(30_000);
  expect(find('[data-item-id="CANCEL_BTN"]')?.ariaDisabled).toBeNull();
  press('CANCEL_BTN');
  expect(opened.isConnected).toBe(false);
  expect(dialogs[0]?.message).toContain('this may have gone through');
});

it('a late answer about an invoice, and the end of its preview, leave the way to the next one', async () => {
  const left = keepForm();
  await showPreview(preview('<p>A-1</p>'));
  const next = keepForm();
  // The first form's window closes and releases it, but the slot already holds the next form and
  // must keep it.
  left.end();
  expect([find('[data-modal-id]'), zav.invoiceForm]).toEqual([null, next]);
  createInvoiceSuccessHandler({ responseCode: 'SUCCESS' }, left as unknown as FormManager);
  expect(zav.invoiceForm).toBe(next);
  expect(dialogs).toHaveLength(1);
});

it('after a refusal the form is no longer kept, but can be used again', async () => {
  await commands.answerRequests(controller, { body: '{"responseCode":"FAIL"}' });
  keepForm();
  await showPreview(preview('<p>Invoice</p>'));
  find('#prevCheckbox')?.click();
  press('PROCESS_BTN');
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  // The slot is cleared after a refusal too, but the window has its own reference to the form.
  // That is how cancelling can still unlock the process button.
  expect(zav.invoiceForm).toBeUndefined();
  await untilFree();
  press('CANCEL_BTN');
  expect(find('[data-modal-id]')).toBeNull();
  expect(setEnabledFields).toHaveBeenCalledExactlyOnceWith(['PROCRESS_BTN'], true);
});

it('a regeneration replaces the invoice, and is told of in other words', async () => {
  await commands.answerRequests(controller, {
    body: '{"responseCode":"SUCCESS","editInvoice":"Y","zavInvoiceNo":"7"}',
  });
  keepForm({ editInvoice: 'Y' });
  await showPreview(preview('<p>Invoice</p>'));
  expect(zav.editInvoice).toBe('Y');
  find('#prevCheckbox')?.click();
  press('PROCESS_BTN');
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  // The answer's `editInvoice` chooses this message, while the form's own decides the action sent.
  // The bundle has no text for the key, so the fixed one appears.
  expect(dialogs[0]?.message).toBe('Shipment modified successfully.');
  expect(await actionsSent()).toEqual(['REGENRATE_INVOICE']);
});

// The last column counts how often the process button is unlocked. It is 0 for a form that has
// ended, which is left alone.
it.each([
  ['cancelled', () => press('CANCEL_BTN'), 1],
  ['closed before its content has come', () => find('.flaticon-modal-close')?.click(), 1],
  ['left with its form', (form: Lifetime) => form.end(), 0],
])('a preview that is %s closes without a request', async (_, leave, released) => {
  const form = keepForm();
  await showPreview(preview('<p>Invoice</p>'));
  leave(form);
  expect([find('[data-modal-id]'), zav.invoiceForm]).toEqual([null, undefined]);
  expect(setEnabledFields).toHaveBeenCalledTimes(released);
});

// None of these answers yields markup: the first is a refusal, the second lacks `invoice_html`,
// and the third is undefined, for which no dialog is added here.
it.each([
  ['refused', { responseCode: 'FAIL', errorCodes: ['ERR_DUP'] }, ['Known already']],
  ['empty', { responseCode: 'SUCCESS' }, ['Error while processing data.']],
  ['lost', undefined, []],
])('after an answer that is %s the form goes on', async (_, answer, messages) => {
  keepForm();
  await showPreview(answer);
  expect(dialogs.map(({ message }) => message)).toEqual(messages);
  expect(setEnabledFields).toHaveBeenCalledWith(['PROCRESS_BTN'], true);
  // The empty list of launches shows that no window was opened.
  expect([launch.mock.calls, zav.invoiceForm]).toEqual([[], undefined]);
});
