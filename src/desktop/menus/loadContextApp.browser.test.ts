/*
 * Checks in a real browser what happens to a widget when a transaction in its form has ended. Each
 * test builds a small workspace with open and calls loadContextApp through vq.jsutil. Results are
 * polled where the form is left, since that happens in the callback of an animation. The workspace
 * is shared with afterEach, which destroys it, so each test has to call open.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { Component } from '../toolkit/base/component';
import { Container } from '../toolkit/base/container';
import '../toolkit/panel/panel';
import './loadContextApp';

let workspace: Container;

/** Builds a widget that shows a form in place of its view, with or without the apps of a record. */
function open(apps: object[] = []) {
  const wrapper = new Component({ name: 'wrapper-owner', html: 'A form' });
  // The hidden view has to be the first item, since that is the one shown again. Apps share the
  // form's owner, which is how the code knows that the form stands beside them.
  const view = new Container({ items: [{ html: 'The view', hidden: true }, ...apps, wrapper] });
  const setWrapperContainer = vi.fn();
  Object.assign(view, { getWrapperContainer: () => wrapper, setWrapperContainer });
  const widget = new Container({ itemId: 'ORDERS', items: [view] });
  workspace = new Container({ renderTo: document.body, items: [widget] });
  workspaceMetadata.setCurrentWorkspace(workspace);
  return { wrapper, view, widget, setWrapperContainer };
}

afterEach(() => {
  vi.unstubAllGlobals();
  workspace.destroy();
  workspaceMetadata.setCurrentWorkspace(null);
});

test('a widget gets its view back, unless the form on show leads the user on', async () => {
  const { wrapper, view, widget, setWrapperContainer } = open();
  // True ends the call before the widget is masked, and false lets it go on to the form.
  const loadDefaultApp = vi.fn(() => true);
  vi.stubGlobal('WUXFORMCONTAINER', { getActiveFormContainer: () => ({ loadDefaultApp }) });
  vq.jsutil.loadContextApp({ appWidget: 'ORDERS' });
  expect([loadDefaultApp.mock.calls.length, widget.isMasked()]).toEqual([1, false]);

  loadDefaultApp.mockReturnValue(false);
  vq.jsutil.loadContextApp({ appWidget: 'ORDERS' });
  expect(widget.isMasked()).toBe(true);
  await expect.poll(() => wrapper.isDestroyed).toBe(true);
  expect(setWrapperContainer).toHaveBeenCalledWith(null);
  expect([view.items[0]?.hidden, widget.isMasked()]).toEqual([false, false]);

  // Without a form, no mask may be left on the page.
  vq.jsutil.loadContextApp({ appWidget: 'ORDERS' });
  expect(widget.isMasked()).toBe(false);
});

test('beside the apps of a record, its list is asked for them anew, unless the record has gone', async () => {
  const record = {};
  // A row of 4 leads to a cellclick with row 4 and column 1, and the form stays.
  const indexOf = vi.fn(() => 4);
  const grid = Object.assign(new Component(), { store: { indexOf } });
  const clicked = vi.fn();
  grid.on('cellclick', (_grid, row, column) => void clicked(row, column));
  const gridId = { mvh: { getGridCmp: () => grid } };
  const { wrapper, widget } = open([{ name: 'content-panel', record, gridId }]);
  vq.jsutil.loadContextApp({ appWidget: 'ORDERS' });
  await expect.poll(() => clicked.mock.calls).toEqual([[4, 1]]);
  expect(wrapper.isDestroyed).toBe(false);

  // With -1 the row is below zero, so the form is destroyed and no second click is fired.
  indexOf.mockReturnValue(-1);
  vq.jsutil.loadContextApp({ appWidget: 'ORDERS' });
  await expect.poll(() => wrapper.isDestroyed).toBe(true);
  expect([clicked.mock.calls.length, widget.isMasked()]).toEqual([1, false]);
});
