/*
 * Places widgets of the marketplace in a workspace with other neighbours than usual, and checks
 * that they keep their place and their state there. `openPieces` builds that workspace and stores
 * the stage, which `piece` and `afterEach` then read, so it has to come first in a test.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { expectTexts, openScreen } from './marketStage';

let stage: Awaited<ReturnType<typeof openScreen>>;

afterEach(() => stage.close());

/** Opens a workspace of another firm, with some of the marketplace's widgets. The sample has their records. */
async function openPieces(widgetIds: string[], ...modules: string[]): Promise<void> {
  const own = (id: string, ids: string[]) =>
    workspace(id, [
      layout(
        `${id}_LAYOUT`,
        ids.map((one) => slot(widget(one, 'TEMPLATE'))),
      ),
    ]);
  // The firm's workspace has an empty script of its own; what the widgets need comes from the
  // modules listed as its dependencies.
  stage = await openScreen('#WORKSPACE_ID=FIRM_WS', {
    workspaces: [own('FIRM_WS', widgetIds), own('ORDERS_WS', ['ORDERS_APP'])],
    modules: { WSPACE_FIRM_WS: '' },
    dependencies: { WSPACE_FIRM_WS: modules },
  });
}

const piece = (id: string) => stage.page.locator(`[data-widgetid="${id}"]`);
const stageOf = (list: Locator) => list.locator('[data-item-id="selectionType"]');

it('of two lists of orders side by side, each keeps its place and its stage', async () => {
  await openPieces(['ORDERS_APP', 'SERVICES_APP'], 'WSPACE_ORDERS_WS');
  const { atRest } = stage;
  const [goods, services] = [piece('ORDERS_APP'), piece('SERVICES_APP')];
  const offering = goods.locator('[data-item-id="offering_type"]');
  await offering.selectOption({ label: 'Services' });
  await atRest();
  expect([await goods.count(), await services.count()]).toEqual([1, 1]);
  // Services are already on the screen, so the choice doesn't swap the list and jumps back.
  expect(await offering.inputValue()).toBe('ORDERS_APP');
  await stageOf(services).selectOption({ label: 'Paid' });
  await atRest();
  // The brackets matter: a bare 2 would also be found in 42.
  await expectTexts(services, '(2)');
  await expectTexts(goods, '(42)');

  await stage.page.evaluate(() => vq.widgets.getWidget('ORDERS_APP')?.refresh());
  await atRest();
  // The refreshed list must not pick up Paid from its neighbour.
  expect(await stageOf(goods).inputValue()).toBe('0');
  await stageOf(goods).selectOption({ label: 'Completed' });
  await atRest();
  // Now the other list is refreshed, and each must keep the stage that was chosen in it.
  await stage.page.evaluate(() => vq.widgets.getWidget('SERVICES_APP')?.refresh());
  await atRest();
  expect(await stageOf(goods).inputValue()).toBe('OrderCompleted');
  expect(await stageOf(services).inputValue()).toBe('OrderPaid');
});

it('a list of incidents stays where no details can take its place', async () => {
  await openPieces(['INCIDENT_MASTER_APP', 'INCIDENT_APP'], 'WSPACE_INCIDENT_WS');
  const { atRest } = stage;
  const row = piece('INCIDENT_MASTER_APP').getByText(/^999/);
  await row.tap();
  await expectTexts(piece('INCIDENT_APP'), 'Number: 999');
  await atRest();
  // The details have a place of their own here, so the list must not make way for them.
  expect(await row.isVisible()).toBe(true);
});

it('a screen with more than a log diary opens before a service is chosen', async () => {
  await openPieces(
    ['LOG_DIARY_EMPTY_APP', 'UPDATE_PROFILE_VQTPL_APP'],
    'WSPACE_LOG_DIARY_WS',
    'WSPACE_UPDATE_USER_PROFILE_WS',
  );
  const { page, atRest } = stage;
  await page.getByText('Choose a service first.').waitFor();
  await atRest();
  // The end anchor rules out that anything was added to the address.
  expect(page.url()).toMatch(/#WORKSPACE_ID=FIRM_WS$/);
  await expectTexts(piece('UPDATE_PROFILE_VQTPL_APP'), 'Sample Bank');
});
