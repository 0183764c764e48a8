/*
 * Checks that the desktop's controls show markup as plain characters when it is given to them as
 * text. The same string serves as title, tip, label, value and option, first in the dock and then
 * in one container with many controls. The controls are found by role and exact name, so a changed
 * text would fail the search.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#modules/ext_VQ_VIEW_BASE';
import { FisheyeMenu } from '#desktop/docks/fisheyeMenus';
import { Container } from '#desktop/toolkit/base/container';
import { VCDM } from '#workspace/dock/dockModel';

/**
 * Parsed as markup, this would create an image that fails to load and calls alert. The test looks
 * for both signs at its end.
 */
const text = '<img src=x onerror=alert(1)>';
const button = () => page.getByRole('button', { name: text, exact: true });

afterEach(() => {
  VCDM.emptyAppDock();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('what comes as a text shows as these very characters', async () => {
  await page.viewport(1200, 800);
  // Replaced so that a real dialog cannot hold up the run.
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  document.body.innerHTML = '<div id="dock"></div>';
  const dock = new FisheyeMenu({ renderTo: 'dock', catalogWidth: 900 });
  VCDM.addIconToAppDockModel({ id: 'ORDERS', label: text });
  await expect.element(button()).toHaveTextContent(text);
  // The dock's button has the same name, so it goes before the searches below.
  dock.destroy();

  const screen = new Container({
    renderTo: document.body,
    items: [
      { title: text, tools: [{ id: 'help', qtip: text }] },
      { xtype: 'tabs', items: [{ title: text }] },
      { xtype: 'button', text, tip: text, menu: [{ text }] },
      { xtype: 'formpanel', items: { xtype: 'textfield', fieldLabel: text, value: text } },
      { xtype: 'multiselect', store: [['A', text]] },
      { xtype: 'dropdown', store: [['A', text]], value: 'A' },
    ],
  });
  await userEvent.hover(button().last());
  await expect.element(page.getByRole('tooltip')).toHaveTextContent(text);
  // Opens the button's menu, which the loop below needs for its menuitem.
  await userEvent.click(button().last());
  for (const role of ['heading', 'tab', 'menuitem', 'textbox', 'option'] as const) {
    await expect.element(page.getByRole(role, { name: text, exact: true }).first()).toBeVisible();
  }
  expect(document.querySelector('img')).toBeNull();
  expect(alert).not.toHaveBeenCalled();
  screen.destroy();
});
