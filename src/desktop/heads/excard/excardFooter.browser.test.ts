/*
 * Checks that the footer chooses its dock by the preference, and that the width of the icons shows
 * which dock was made. An app cached before the footer exists must appear first, and one added
 * later must follow it.
 */
import { afterEach, expect, test } from 'vitest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { Container } from '../../toolkit/base/container';
import { ExcardFooter } from './excardFooter';
import '../../catalogue/catalogues';

afterEach(() => {
  VCDM.emptyAppDock();
  workspaceMetadata.getCatalogCache().length = 0;
});

test.each([
  ['APP', 40],
  ['', 90],
])('with the preference "%s" the closed widgets stand in a dock of its own kind', (type, width) => {
  preferences.setStrExcardLayoutFooterType(type);
  workspaceMetadata.addToCatalogCache({ WORKSPACE_ID: 'DESK', ITEM_ID: 'EARLIER' });
  const host = new Container({ renderTo: document.body, items: new ExcardFooter() });
  VCDM.addIconToAppDockModel({ id: 'ORDERS', label: 'Orders' });
  const icons = [...host.element.querySelectorAll<HTMLElement>('.item-show')];
  expect(icons.map(({ id, offsetWidth }) => [id, offsetWidth])).toEqual([
    ['EARLIER', width],
    ['ORDERS', width],
  ]);
  // Destroying the host must also end the dock, so an app added afterwards may not draw an icon.
  host.destroy();
  VCDM.addIconToAppDockModel({ id: 'BIDS', label: 'Bids' });
  expect(document.getElementById('BIDS')).toBeNull();
});
