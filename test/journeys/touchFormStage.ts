import type { Page } from 'playwright-core';
import { expect, onTestFinished } from 'vitest';
import { openApp } from './app';

const exactly = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Finds what the user of a form sees within a part of the page. Of several, the one that lies on top counts. */
function formIn(page: Page, selector: string) {
  const place = page.locator(selector);
  const named = (label: string) => new RegExp(`^${exactly(label)}\\*{0,2}$`);
  return {
    place,
    input: (label: string) => place.getByRole('textbox', { name: named(label) }).last(),
    list: (label: string) => place.getByRole('combobox', { name: named(label) }).last(),
    /** Waits until so many rows have this input. */
    rows: (label: string, count: number) =>
      expect.poll(() => place.getByRole('textbox', { name: named(label) }).count()).toBe(count),
    tap: (name: string) => place.getByRole('button', { name, exact: true }).last().tap(),
    choose: (name: string) => place.getByText(name, { exact: true }).last().tap(),
    addFile: (label: string, fileName: string) =>
      place
        .getByRole('group', { name: named(label) })
        .locator('input[type=file]')
        .setInputFiles({ name: fileName, mimeType: 'application/pdf', buffer: Buffer.from('x') }),
  };
}

/** Opens a workspace of the sample on a phone, with the touch screens. */
export async function openTouchForms(workspaceId = 'FORMS_WS', userName = 'touch1') {
  const app = await openApp({}, { hasTouch: true });
  onTestFinished(app.close);
  const { page, server } = app;
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`, userName);
  return {
    ...app,
    ...formIn(page, 'body'),
    /** Finds the form of a widget. */
    widget: (id: string) => formIn(page, `#${id}`),
    async acknowledge(message: string | RegExp) {
      const dialog = page.getByRole('dialog').filter({ hasText: message }).last();
      await dialog.getByRole('button', { name: 'OK', exact: true }).tap();
      await dialog.waitFor({ state: 'detached' });
    },
    /** Returns the values with which a form was last sent to an action. */
    sent(action: string): Record<string, unknown> {
      const found = server.requests.findLast(({ fields }) => fields.INPUT_ACTION === action);
      return JSON.parse(String(found?.fields.JSON_DATA ?? '{}'));
    },
  };
}
