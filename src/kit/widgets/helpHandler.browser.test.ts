/*
 * Checks in a browser that a help page answered with 404 is replaced by the page from the
 * preferences, in the folder of the primary language.
 */
import { expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { widgetHelp } from './helpHandler';

it('a missing help page gives way to the one that the preferences name', async () => {
  const openNewWindow = vi.fn();
  // The mock keeps the address that would be opened.
  vq.openNewWindow = openNewWindow;
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setPrimaryLang('en_US');
  preferences.setunderConstructionPage('Soon.html');
  // The answer must be in place before the handler asks for the page.
  await commands.answerRequests('/ORDERS_APP_Help.htm', { status: 404 });
  await widgetHelp.execute('ORDERS_APP_Help.htm');
  expect(openNewWindow.mock.calls[0]?.[0]).toBe('/fulfilment/help_files/en_US/Soon.html');
});
