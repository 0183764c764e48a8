/*
 * Checks what becomes of a widget once its Close button is pressed, and how it returns to a
 * workspace, under several arrangements of the desktop's menu. An arrangement is the default, is
 * chosen in the menu during the test, or comes from a setting passed to openDesk. Each test stores
 * its desk in the shared variable, through which the close helper finds the frame and the hook
 * shuts the app down. So a test has to assign the desk before it closes any widget.
 */
import { afterEach, expect, it } from 'vitest';
import { tapPause } from '../tapPause';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

// Runs after a failed test too, so one desk is closed before the next test replaces the variable.
afterEach(() => desk.close());

const close = (widgetId: string) =>
  desk.frame(widgetId).getByRole('button', { name: 'Close' }).click();

it('a closed widget waits below the tabs', async () => {
  desk = await openDesk();
  const { page, frame } = desk;
  await close('DESK_TODO_APP');
  await page.getByRole('button', { name: 'To do' }).click();
  await frame('DESK_TODO_APP').waitFor();
});

it('a closed widget waits in the layer at the side, and returns to its own layout', async () => {
  desk = await openDesk();
  const { page, frame, atRest } = desk;
  await page.getByRole('button', { name: 'Look' }).click();
  await page.getByRole('menuitem', { name: 'Frame' }).hover();
  // The wait is registered before the click that causes the load. Registered afterwards, it could
  // miss a quick load and run into its timeout.
  const loaded = page.waitForEvent('load');
  await page.getByRole('menuitemradio', { name: 'Menu' }).click();
  await loaded;
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  // The drawer is still sliding in and taking the focus, so neither a click nor a key would be sure to reach the
  // entry.
  await page.getByRole('button', { name: 'Notices' }).dispatchEvent('click');
  await atRest();

  const layer = page.locator('#DOCK_LAYER_MENU');
  const icon = layer.getByRole('button', { name: 'From colleagues' });
  const counter = page.locator('.closed-app-counter');
  // The layer only shows for a moment, so the page looks for it in each frame.
  const shown = page.waitForFunction(() =>
    document.querySelector('#DOCK_LAYER_MENU [aria-label="From colleagues"]'),
  );
  // The search in the page is already running at this click. If it began after the click had
  // resolved, the layer might have come and gone.
  await close('OWN_NOTICES_APP');
  await shown;
  expect(await counter.textContent()).toBe('1');
  await page.mouse.move(0, 0);
  await layer.waitFor({ state: 'detached' });

  // Opens the layer by its icon, checks that the closed widget is the only button in it, and
  // clicks that one. It serves both the return that works and the one that fails.
  const reopen = async () => {
    await page.locator('#dock_menu_layout_show_icon').click();
    await icon.waitFor();
    expect(await layer.getByRole('button').count()).toBe(1);
    await icon.click();
  };
  await reopen();
  // The frame is looked for inside the container of its own layout, so a widget put back anywhere
  // else would let this wait time out.
  await page
    .locator('[data-item-id=OWN_NOTICES_LAYOUT_CONTAINER]')
    .locator(frame('OWN_NOTICES_APP'))
    .waitFor();
  expect(await counter.textContent()).toBe('0');

  await close('OWN_NOTICES_APP');
  await page.mouse.move(0, 0);
  await layer.waitFor({ state: 'detached' });
  // Replaces the widget's entry in the page's register by a function that throws, so the next
  // attempt to build it fails. The widget must then stay within reach: its icon is there, the
  // counter still says 1 and no frame is left over.
  await page.evaluate(() => {
    Object.assign(vq.view?.appRegisterMap as object, {
      OWN_NOTICES_APP() {
        throw new Error('It cannot be built.');
      },
    });
  });
  await reopen();
  await icon.waitFor();
  expect(await counter.textContent()).toBe('1');
  expect(await frame('OWN_NOTICES_APP').count()).toBe(0);

  // The layer covers this button, so it has to disappear first, and then opens below the resting pointer.
  await close('MARKET_NOTICES_APP');
  await layer.waitFor({ state: 'detached' });
});

it('a widget is closed and put back by keys alone', async () => {
  desk = await openDesk({ settings: { setApplicaionLayout: 'MENU' } });
  const { page, frame, atRest } = desk;
  const { keyboard } = page;
  // Reads the label of the focused element at the moment of the call and does not wait, so the
  // focus must have moved by then.
  const focused = () => page.evaluate(() => document.activeElement?.ariaLabel);
  await page.getByRole('button', { name: 'Menu', exact: true }).press('Enter');
  expect(await focused()).toBe('My desk');
  await keyboard.press('Tab');
  await keyboard.press('Enter');
  await atRest();

  await frame('OWN_NOTICES_APP').getByRole('button', { name: 'Close' }).press('Enter');
  // The focused button disappears together with its frame. The focus has to land on a labelled
  // element, or the keyboard would have no place to go on from.
  expect(await focused()).toBe('From the marketplace');
  await page.locator('#DOCK_LAYER_MENU').waitFor({ state: 'detached' });
  await page.waitForTimeout(tapPause);
  await page.locator('#dock_menu_layout_show_icon').press('Enter');
  expect(await focused()).toBe('From colleagues');
  await page.waitForTimeout(tapPause);
  await keyboard.press('Enter');
  await frame('OWN_NOTICES_APP').waitFor();
  expect(await focused()).toContain('Apps closed here');
});

it('the card layout starts with all workspaces, and leads back to them', async () => {
  desk = await openDesk({ settings: { setApplicaionLayout: 'CARD' } });
  const { page, frame, atRest } = desk;
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const banner = button('Closed apps');
  // No widget is closed yet, so there must be no banner. Counting does not wait, which is enough
  // here because openDesk returns at rest.
  expect(await banner.count()).toBe(0);
  await button('MY DESK').click();
  await frame('DESK_TODO_APP').waitFor();
  await atRest();
  await close('DESK_TODO_APP');
  // The mouse would open the catalogue after a while, which would cover the banner before the click.
  await banner.press('Enter');
  await button('To do').click();
  await frame('DESK_TODO_APP').waitFor();
  await banner.press('Enter');
  await button('HOME').click();
  await button('NOTICES').click();
  await frame('OWN_NOTICES_APP').waitFor();
});

it('the row of workspaces in the header marks the one on show', async () => {
  desk = await openDesk({ settings: { setApplicaionLayout: 'EXCARD' } });
  const { page, frame } = desk;
  // Playwright refuses to read an attribute if several elements match, so this also fails when
  // more than one workspace is marked.
  const current = () => page.locator('[aria-current=true]').getAttribute('aria-label');
  expect(await current()).toBe('My desk');
  await page.getByRole('button', { name: 'Notices', exact: true }).click();
  await frame('OWN_NOTICES_APP').waitFor();
  expect(await current()).toBe('Notices');
  await close('OWN_NOTICES_APP');
  await page.getByRole('button', { name: 'From colleagues' }).press('Enter');
  await frame('OWN_NOTICES_APP').waitFor();
  // The icon has gone, and the focus is now in the layout.
  await page.locator('[data-item-id=OWN_NOTICES]:focus').waitFor();
});
