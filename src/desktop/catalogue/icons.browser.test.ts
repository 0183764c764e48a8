/*
 * Tests the small icons of catalogues and the large ones of the landing page in a browser, where
 * labels are cut by real text widths. The icons live in one shared container: a test adds them,
 * lays the container out and reads the resulting elements. Afterwards the container is emptied and
 * the mocks are restored.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { Container } from '../toolkit/base/container';
import { CatalogueIcon } from './catalogueIcon';
import { LandingPage } from './landingPage';
import { MasterIcon } from './masterIcon';

const host = new Container({ renderTo: document.body });

afterEach(() => {
  host.removeAll(true);
  vi.restoreAllMocks();
});

/**
 * The match must be exact: "Bids" would otherwise also find the icon whose label is still "Orders
 * <i>and</i> bids".
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

test('an icon shows what it has room for, and keeps its whole label as its name', async () => {
  const handler = vi.fn();
  const label = 'Orders <i>and</i> bids';
  const icon = new CatalogueIcon({ label, iconCls: 'BIDS', width: 60, handler });
  const wide = new CatalogueIcon({ label });
  const unnamed = new CatalogueIcon({ label: 'null' });
  host.add(icon, wide, unnamed);
  host.doLayout();
  // At a width of 60 the label is cut and ends in two dots. The icon without a width has no limit
  // and shows all of it, and the label "null" counts as missing.
  expect(icon.element.textContent).toMatch(/^O.*\.\.$/);
  expect([wide, unnamed].map(({ element }) => element.textContent)).toEqual([label, '']);

  await userEvent.click(button(label).first());
  // The handler runs with the icon as its `this`, not the button.
  expect(handler.mock.contexts).toEqual([icon]);
  icon.setLabel('Bids');
  // A new label doesn't take the focus away from the icon.
  expect(document.activeElement).toBe(icon.element);
  await userEvent.click(button('Bids'));
  expect(handler).toHaveBeenCalledTimes(2);
  expect(icon.element.querySelector('.cardcatalog_iconDefault.BIDS')).not.toBeNull();
});

test('a template of its own shows the label, also a new one', () => {
  // The title takes the whole label, the content the one cut to the width. The "&" in the label
  // must come out as itself in both.
  const tpl = '<i class="{iconCls}" title="{title}">{label}</i>';
  const icon = new CatalogueIcon({ label: 'Orders & bids', iconCls: 'BIDS', width: 60, tpl });
  host.add(icon);
  host.doLayout();
  const shown = () => icon.element.querySelector('i.BIDS');
  expect(shown()?.getAttribute('title')).toBe('Orders & bids');
  expect(shown()?.textContent).toMatch(/^O.*\.\.$/);
  icon.setLabel('Bids');
  expect(icon.element.textContent).toBe('Bids');
});

test('the landing page has a large icon for each workspace', async () => {
  const activate = vi.fn();
  // The first tab is that of the landing page, so it must get no icon.
  const items = ['MASTER_PANEL', 'DESK', 'NOTICES'].map((itemId) => ({
    itemId,
    title: itemId === 'MASTER_PANEL' ? '' : `My ${itemId}`,
  }));
  vi.spyOn(workspaceMetadata, 'getWorkspaceManager').mockReturnValue({ items, activate });
  const landing = new LandingPage();
  host.add(landing);
  host.doLayout();
  landing.renderWidgets();
  const icons = landing.findBy((item) => item instanceof MasterIcon);
  expect(icons.map(({ element }) => element.textContent)).toEqual(['MY DESK', 'MY NOTICES']);
  expect(icons.map((icon) => [icon.getWidth(), icon.getHeight()])).toEqual([
    [150, 150],
    [150, 150],
  ]);
  await userEvent.click(button('MY NOTICES'));
  // The label is in capitals, but the tab is opened by its `itemId`.
  expect(activate.mock.calls).toEqual([['NOTICES']]);

  // Starts from `false`, so that the last check proves that `removeWidgets` sets the flag.
  workspaceMetadata.setWorkspaceChangeAcceptable(false);
  landing.removeWidgets();
  expect(landing.element.querySelector('button')).toBeNull();
  expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(true);
});
