import type { Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { openApp } from './app';
import { formIn } from './formPlace';

function touchForm(page: Page, selector: string) {
  const form = formIn(page, selector);
  return { ...form, tap: form.press };
}

/** Opens a workspace of the sample on a phone, with the touch screens. */
export async function openTouchForms(workspaceId = 'FORMS_WS', userName = 'touch1') {
  const app = await openApp({}, { hasTouch: true });
  onTestFinished(app.close);
  const { page, server } = app;
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`, userName);
  return {
    ...app,
    ...touchForm(page, 'body'),
    /** Finds the form of a widget. */
    widget: (id: string) => touchForm(page, `#${id}`),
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
