/*
 * Opens forms on a phone-sized page by a launch, with a container, from a record's menu and as the
 * preferences, and checks that one step back in the browser's history closes them. A further test
 * lets an action finish and checks that its result stays on screen after the form has gone. Each
 * test calls prepare first, which sets up the page and registers the clean-up. The tests share
 * containers.formContList, the list of open containers, which must be empty once a form has
 * closed.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import '#kit/actions/modeler';
import { menuclickHandler } from '#kit/menus/recordActions';
import { form, formContainer, item } from '#server/builders/forms';
import '#touch/launching/launchService';
import { settled } from '#touch/routing/routerFixture';
import '#touch/shell/showPreferences';
import { usePrecompiledTemplates } from '#touch/templateFixture';
import '#touch/windows/dialog/dialog';
import { openMarket } from '../market/market';
import { containers } from '../suites/forms/containerStage';
import '../suites/touch/forms/driver';

const note = form('MEMO_FORM', [item('NOTE', 'TEXT', { plainLbl: 'Note' })]);

async function prepare() {
  await page.viewport(360, 780);
  await openMarket({ forms: [note], formContainers: [formContainer('MEMO_CONT', note)] }, 'touch1');
  // Replacing the whole body removes what an earlier test has drawn, which could otherwise match
  // the searched text.
  document.body.innerHTML = '<div id="app"><div id="applicationContainer"></div></div>';
  onTestFinished(async () => {
    // The loop runs over a copy, because closing a container can take it out of the list
    // meanwhile.
    for (const container of [...containers.formContList]) container.close();
    await settled();
  });
}

const record = { data: { NOTE: 'Fragile' } };

test.each<[string, string, () => void]>([
  ['a launch of the form', 'Note', () => vq.launch?.({ formId: 'MEMO_FORM' })],
  [
    'a launch with a container',
    'Note',
    () => vq.launch?.({ formId: 'MEMO_FORM', containerId: 'MEMO_CONT' }),
  ],
  [
    "an entry of a record's menu",
    'Note',
    () =>
      menuclickHandler({ itemId: '', formContainerId: 'MEMO_CONT', formId: 'MEMO_FORM', record }),
  ],
  ['the preferences', 'Dates', () => vq.showPreferences()],
])('a form opens by %s, and the back key closes it', async (way, label, open) => {
  await prepare();
  open();
  const shown = page.getByText(label, { exact: true });
  await expect.element(shown).toBeVisible();
  // Only the route through the record's menu passes data, so only there must the field be filled.
  if (way.includes('record')) expect(page.getByLabelText(label).element()).toHaveValue('Fragile');
  // The opening has to come to rest before the step back, or the two could cross in the history.
  await settled();
  history.back();
  await expect.poll(() => shown.elements()).toEqual([]);
  expect(containers.formContList).toEqual([]);
});

test('the result of a request shows when its form has gone', async () => {
  await prepare();
  usePrecompiledTemplates();
  vq.modeler.launch('PRICE_CHANGE', 'INIT');
  await userEvent.click(page.getByRole('button', { name: 'Save draft' }));
  await expect.element(page.getByText(/Reference No: PR-/)).toBeVisible();
  // The container is gone while the message still stands, so the message does not depend on it.
  expect(containers.formContList).toEqual([]);
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  await vi.waitFor(() => expect(document.querySelector('.page-dialog')).toBeNull());
});
