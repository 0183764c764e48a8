/*
 * Runs both address steps in a browser page: the versions are read from elements of the document,
 * and on the phone the context root goes in front of a path. The document, the folder function and
 * the phone setting are shared, so they are put back after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { loadDetailsFromXML } from '#device/settings/settings';
import { systemPreferences } from '#metadata/preferences/preferences';
import { getManipulatedURL, prepareETag } from './templateAddress';

const standardFolder = vq.util.getFWTemplatePath;

afterEach(() => {
  document.body.replaceChildren();
  vq.util.getFWTemplatePath = standardFolder;
  systemPreferences.setHybrid(false);
});

function announce(itemId: string, text: string): void {
  const element = document.createElement('span');
  element.dataset.itemId = itemId;
  element.textContent = text;
  document.body.append(element);
}

it('a page that tells versions gets its templates by them', () => {
  expect(prepareETag('templates/a.vqtpl')).toBe('templates/a.vqtpl');
  announce('CHANGED_VQTPL', ' [b.vqtpl?7, a.vqtpl?8 9] ');
  expect(prepareETag('templates/other.vqtpl')).toBe('templates/other.vqtpl');
  announce('DEFAULT_VQTPL', 'all?3');
  // The entry is found by its start, and what follows its last question mark, "8 9", is encoded.
  expect(prepareETag('templates/a.vqtpl')).toBe('templates/a.vqtpl?8%209');
  expect(prepareETag('templates/other.vqtpl')).toBe('templates/other.vqtpl?3');
});

it('on the phone a path below the context root leads into the package', async () => {
  const body = '<settings><context-path>fulfilment</context-path></settings>';
  await commands.answerRequests('/Hybrid.xml', { body, contentType: 'text/xml' });
  loadDetailsFromXML();
  vq.util.getFWTemplatePath = () => 'fulfilment/UITemplates/jqtbs/';
  const partial = 'UITemplates/jqtbs/menu.vqtpl';
  expect(getManipulatedURL(partial)).toBe(partial);
  systemPreferences.setHybrid(true);
  expect(getManipulatedURL(partial)).toBe(`fulfilment/${partial}`);
  // The first address already has the whole folder, and the second lacks "UITemplates/jqtbs/", so
  // neither gets the root again.
  for (const address of [`fulfilment/${partial}`, 'templates/zav/fulfilment/menu.vqtpl']) {
    expect(getManipulatedURL(address)).toBe(address);
  }
});
