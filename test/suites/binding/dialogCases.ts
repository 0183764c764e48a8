/*
 * Checks dialogs that business code opens, as a user and a screen reader meet them. The code of
 * the workspace puts `ask` and the list `heard` on the global object of the page. The tests call
 * into the page, operate what the `dialogs` locator finds, and read the answers back with
 * `heard()`. Each test opens a stage of its own, so no dialog is left from another.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import type { BindingDriver } from './driver';
import { hostileText, openStage, plainWidget, stacked } from './stage';

/** The business code asks a question, and closes the dialog at the answer. */
const code = `
  globalThis.heard = [];
  globalThis.ask = (message) => {
    const answer = (word) => () => {
      heard.push(word);
      dialog.close();
    };
    const dialog = new vq.Dialog({
      dialogType: 'CONFIRMATION',
      dialogStyle: 'YES_NO',
      title: 'Order 7',
      message,
      yesHandler: answer('Yes'),
      noHandler: answer('No'),
    });
    dialog.show();
  };`;

/** What a screen reader reads out after the title of the open dialog. */
const descriptionOf = (dialogs: Locator): Promise<string | undefined> =>
  dialogs.evaluate((dialog) => {
    // The result is undefined if no element has the id, so the expectation fails and not the
    // lookup.
    const id = dialog.getAttribute('aria-describedby') ?? '';
    return document.getElementById(id)?.textContent.trim();
  });

export function dialogCases(driver: BindingDriver): void {
  async function openWorkspace() {
    const plain = plainWidget(driver, 'W1');
    const stage = await openStage(driver, {
      widgets: [plain],
      workspaces: [stacked('WS1', plain)],
      modules: { WSPACE_WS1: code },
    });
    // The code of the workspace defines `ask`, so no test may call it before the page is at rest.
    await stage.startAt('WS1');
    await stage.frame('W1').waitFor();
    await stage.atRest();
    // JSON turns the message into a string literal. The quotes in `hostileText` would otherwise
    // end the string and break the call.
    const ask = (message: string) => stage.page.evaluate(`ask(${JSON.stringify(message)})`);
    return { ...stage, ask };
  }

  it('a dialog gives the answer to business code, once', async () => {
    const { ask, dialogs, heard } = await openWorkspace();
    for (const answer of ['Yes', 'No']) {
      await ask('Reject it?');
      await dialogs.getByText('Order 7').waitFor();
      await dialogs.getByText('Reject it?').waitFor();
      await dialogs.getByText(answer, { exact: true }).click();
      // `heard()` also empties the list, so the second round expects ['No'] and not ['Yes', 'No'].
      // A handler that ran twice would give ['Yes', 'Yes'].
      expect(await heard()).toEqual([answer]);
      expect(await dialogs.count()).toBe(0);
    }
  });

  it('a screen reader reads out the text of a dialog, and hostile text runs no script', async () => {
    const { ask, dialogs, isHit, page } = await openWorkspace();
    await ask(`Reject ${hostileText}?`);
    await dialogs.getByText('Reject').waitFor();
    expect(await descriptionOf(dialogs)).toMatch(/^Reject /);
    expect(await isHit()).toBe(false);
    await dialogs.getByText('No', { exact: true }).click();
    // The message is an element here. It is made within the page, because the helper `ask` can
    // only pass a string.
    await page.evaluate(`
      const drawn = document.createElement('div');
      drawn.innerHTML = '<p>It is late.</p><p>Go on?</p>';
      ask(drawn);`);
    await dialogs.getByText('Go on?').waitFor();
    // `textContent` puts no space between two paragraphs.
    expect(await descriptionOf(dialogs)).toBe('It is late.Go on?');
  });

  it('an error stands above a window that opens after it, so it is not taken for that of the window', async () => {
    const { dialogs, page } = await openWorkspace();
    await page.evaluate(`
      vq.core.showErrorWin('A file is missing.');
      const items = document.createElement('form');
      items.append(document.createElement('input'));
      new vq.Window({ title: 'New incident', items, hideDefaultButton: true }).show();`);
    await dialogs.filter({ hasText: 'New incident' }).waitFor();
    const error = dialogs.filter({ hasText: 'A file is missing.' });
    // Playwright clicks a button once nothing covers it. If the window stood above the error, the
    // click would fail after five seconds.
    await error.getByText('OK', { exact: true }).click({ timeout: 5000 });
    await error.waitFor({ state: 'detached' });
    expect(await dialogs.count()).toBe(1);
  });
}
