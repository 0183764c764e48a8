/*
 * Checks which buttons dialogs and windows show, and what a press does. A dialog takes its buttons
 * from its own bar or else from its style, while a window can show both together.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { type ButtonSettings, dialogButtons, windowButtons } from './dialogButtons';

beforeEach(() => {
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_YES: 'Ja' });
  VRB.addBundle('orders', { SEND: 'Send order' });
});

afterEach(() => {
  VRB.addBundle(VRB.getFWBundleKey(), {});
});

/**
 * With both `close` and `leaveBy`, the same object can serve as a dialog and as a form window.
 */
const createDialog = (settings: ButtonSettings) => ({
  ...settings,
  close: vi.fn(),
  leaveBy: vi.fn(),
});
const handler = () => {};

it.each([
  [{}, { dialogBtnOk: 'OK' }],
  [{ cancelHandler: handler }, { dialogBtnCancel: 'Cancel', dialogBtnOk: 'OK' }],
  [{ dialogStyle: 'OK', cancelHandler: handler }, { dialogBtnOk: 'OK' }],
  [{ dialogStyle: 'YES_NO' }, { dialogBtnNo: 'No', dialogBtnYes: 'Ja' }],
  [{ dialogStyle: 'OK', bbar: [{ text: 'ok' }] }, { dialogWindowok: 'ok' }],
])('a dialog with %o shows %o', (settings, expected) => {
  const buttons = dialogButtons(createDialog(settings));
  // Pairs are compared in order, so Cancel must stand before OK and No before Yes. Without a
  // style, a cancel handler is enough to bring Cancel, but a given style wins over it. 'Ja' comes
  // from the bundle, and the other labels fall back to the built-in text.
  expect(buttons.map(({ itemId, label }) => [itemId, label])).toEqual(Object.entries(expected));
});

it('a window has Cancel beside the buttons of its own, and skips those without a text', () => {
  const settings = { bundleKey: 'orders', bbar: [{ text: 'SEND', title: 'Now' }, {}] };
  // The id keeps the key SEND, while the label is the text that the bundle has for it.
  const send = { itemId: 'dialogWindowSEND', label: 'Send order', tip: 'Now' };
  expect(windowButtons(createDialog(settings))).toMatchObject([{ label: 'Cancel' }, send]);
  const buttons = windowButtons(createDialog({ ...settings, hideDefaultButton: true }));
  expect(buttons).toMatchObject([send]);
  const asking = windowButtons(createDialog({ dialogStyle: 'OK_CANCEL' }));
  expect(asking).toMatchObject([{ label: 'Cancel' }, { label: 'OK' }]);
});

it('a button runs its handler on the scope, or closes the dialog', () => {
  const [cancelHandler, scope] = [vi.fn(), {}];
  const dialog = createDialog({ cancelHandler, scope });
  const [cancel, ok] = dialogButtons(dialog);
  cancel?.press();
  expect([cancelHandler.mock.contexts, cancelHandler.mock.calls]).toEqual([[scope], [[dialog]]]);
  expect(dialog.close).not.toHaveBeenCalled();
  // There is no `okHandler`, so this press closes the dialog itself.
  ok?.press();
  expect(dialog.close).toHaveBeenCalledOnce();
});
