/*
 * Follows one report through its life: it is saved under a new name, run, downloaded and deleted.
 * Each step needs the one before, as the report Sales exists only after the save and its runs only
 * after the run. Most steps end in a dialog that confirm reads and closes, and the expected
 * messages come from the server's own texts.
 */
import { afterEach, expect, it } from 'vitest';
import { reports as feature } from '#server/features/reports/index';
import { type Desk, openDesk } from './deskStage';

const { framework = {} } = feature.texts ?? {};

let desk: Desk;
afterEach(() => desk.close());

it('a seller at a desk defines a report, runs it, fetches its file and deletes it', async () => {
  desk = await openDesk();
  const { page, context, openTab, atRest, errors } = desk;
  await openTab('Reports');
  const hint = page.getByText('Choose a report to open it.');
  await hint.waitFor();
  // The exact match keeps a name from also finding longer names that contain it.
  const node = (name: string) => page.getByRole('treeitem', { name, exact: true });
  const name = page.getByRole('textbox', { name: 'Name', exact: true });
  const runs = page.locator('#WGT_GEN_REPORT__GRID tr[data-row-index]');
  const press = (button: string) => page.getByRole('button', { name: button, exact: true }).click();
  /** Answers the dialog, and returns what it says. */
  const confirm = async () => {
    // The wait message is a dialog too, but has no button.
    const ok = page.getByRole('button', { name: 'OK', exact: true });
    const dialog = page.getByRole('dialog').filter({ has: ok }).last();
    // The text is read before the click, because the dialog may be gone afterwards.
    const text = await dialog.innerText();
    await dialog.locator(ok).click();
    await atRest();
    return text;
  };
  const open = async (report: string) => {
    await node(report).getByText(report, { exact: true }).click();
    // The name in the field shows that the form has been filled with the chosen report; typing
    // earlier could be overwritten.
    await expect.poll(() => name.inputValue()).toBe(report);
    await atRest();
  };

  await open('Orders');
  await name.fill('Sales');
  await press('Save report');
  expect(await confirm()).toContain(framework.MSG_REPORT_SAVE_SUCCESS);
  // The hint comes back when the form has closed, so the tree can be used again.
  await hint.waitFor();
  await open('Sales');
  await press('Run');
  await expect.poll(() => runs.count()).toBe(4);
  expect(await confirm()).toContain(framework.MSG_REPORT_RUN_SUCCESS);

  await runs.first().click({ button: 'right' });
  // The test checks the address that is asked for and not the file. It listens before the click so
  // that the request is not missed.
  const opening = context.waitForEvent('request', (request) =>
    request.url().includes('FileAttach'),
  );
  await page.getByRole('menuitem', { name: 'Download' }).click();
  const { searchParams } = new URL((await opening).url());
  expect(searchParams.get('DOWNLOAD_FILENAME')).toMatch(/^Sales_\d+\.pdf$/);
  // Any character will do: the parameter must be present and not empty.
  expect(searchParams.get('_asywnmb')).toMatch(/./);
  await page.bringToFront();

  await node('Sales').getByText('Sales', { exact: true }).click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Delete' }).click();
  // Deleting brings two dialogs in turn, first the question and then the message of success.
  expect(await confirm()).toContain(framework.CONFIRM_MSG_REPORT_DELETE);
  expect(await confirm()).toContain(framework.MSG_REPORT_DELETE_SUCCESS);
  await node('Sales').waitFor({ state: 'detached' });
  expect(errors).toEqual([]);
});
