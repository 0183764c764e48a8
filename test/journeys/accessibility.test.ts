import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults, RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import type { BindingDriver } from '../suites/binding/driver';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';
import { desk } from './marketStage';

const checker = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

type Rules = Record<string, string>;

interface Binding {
  driver: BindingDriver;
  userName: string;
  /** For each workspace, a widget that shows that the screen is there. */
  screens: Record<string, string>;
  /** The rules that some elements may break, usually because server scripts and templates rely on their markup. */
  allowed?: Rules;
}

const phoneTabs = '[data-item="tab-strip"], [data-item="tab-strip"] > a, .nav-tabs[role="tablist"]';

const phone = { hasTouch: true, deviceScaleFactor: 1 };

const allowedOnPhone: Rules = {
  // In this strip, the tab index of a tab is its position.
  tabindex: phoneTabs,
  'aria-required-children': `${phoneTabs}, .vq-form__widgets > [role="listbox"]`,
  'aria-required-parent': phoneTabs,
  // Screen readers read the links "Older" and "Newer" as "Previous" and "Next".
  'label-content-name-mismatch': '[data-paginate]',
};

const bindings: Record<string, Binding> = {
  phone: {
    driver: { ...phoneDriver, device: phone },
    userName: 'seller1',
    screens: {
      ORDERS_WS: 'ORDERS_APP',
      NEW_SELLER_DASHBOARD: 'NEW_ORDERS_APP',
      INCIDENT_WS: 'INCIDENT_MASTER_APP',
      UPDATE_USER_PROFILE_WS: 'UPDATE_USER_PROFILE_APP',
      LISTS_WS: 'PAGING_LIST_APP',
      WIDGETS_WS: 'TEMPLATE_EXAMPLE_APP',
      FORMS_WS: 'PRODUCT_FORM_APP',
    },
    allowed: allowedOnPhone,
  },
  'phone (in a wide window)': {
    driver: { ...phoneDriver, device: desk },
    userName: 'admin2',
    screens: { SELLER_ADMIN_WS: 'ADMIN_INCIDENT_APP', INCIDENT_WS: 'INCIDENT_MASTER_APP' },
    allowed: allowedOnPhone,
  },
  desktop: {
    driver: desktopDriver,
    userName: 'desk1',
    screens: {
      DESK_WS: 'DESK_TODO_APP',
      LEDGER_WS: 'LEDGER_APP',
      LISTS_WS: 'PAGING_LIST_APP',
      WIDGETS_WS: 'TEMPLATE_EXAMPLE_APP',
      REPORTS_WS: 'SALES_BY_CITY_APP',
      FORMS_WS: 'PRODUCT_FORM_APP',
    },
    // If a box that scrolls contains nothing to focus, the browser itself lets the tab key stop at it.
    allowed: { 'scrollable-region-focusable': '.vq-panel-body' },
  },
  touch: {
    driver: { ...touchDriver, device: phone },
    userName: 'touch1',
    screens: {
      LISTS_WS: 'PAGING_LIST_APP',
      WIDGETS_WS: 'TEMPLATE_EXAMPLE_APP',
      REPORTS_WS: 'SALES_BY_CITY_APP',
      PAYMENT: 'PAYMENTS_DUE_APP',
      FORMS_WS: 'PRODUCT_FORM_APP',
    },
  },
  web: {
    driver: webDriver,
    userName: 'web1',
    screens: {
      CATALOGUE_WS: 'OFFER_TILES_APP',
      SUPPLIERS_WS: 'SUPPLIERS_APP',
      SOLD_ORDERS_WS: 'SOLD_ORDERS_APP',
      LISTS_WS: 'PAGING_LIST_APP',
      FORMS_WS: 'PRODUCT_FORM_APP',
    },
    // A tab refers to its content by something else than an id.
    allowed: { 'aria-valid-attr-value': '.resp-tab-item' },
  },
};

/** Returns the serious and critical violations on the page, each with its element. */
async function faultsOn(page: Page, allowed: Rules): Promise<string[]> {
  await page.evaluate(checker);
  return page.evaluate(async (known) => {
    const { axe } = window as unknown as {
      axe: { run(root: Document, options: RunOptions): Promise<AxeResults> };
    };
    const { violations } = await axe.run(document, {
      resultTypes: ['violations'],
      elementRef: true,
    });
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) =>
        nodes
          .filter(({ element }) => !known[id] || !element?.matches(known[id]))
          .map(({ html }) => `${id}: ${html}`),
      );
  }, allowed);
}

it.each(Object.entries(bindings))(
  'the main screens of the %s binding can be used with a screen reader and by keyboard',
  async (_, { driver, userName, screens, allowed = {} }) => {
    const app = await openApp({}, { ...driver.device, reducedMotion: 'reduce' });
    onTestFinished(app.close);
    const { page, atRest } = app;
    await app.startAtHome({}, '', userName);
    await page.locator('a, button, [role="tab"]').filter({ visible: true }).first().waitFor();
    await atRest();
    const faults = await faultsOn(page, allowed);
    for (const [workspaceId, widgetId] of Object.entries(screens)) {
      await driver.goTo(page, workspaceId);
      await driver.frame(page, widgetId).first().waitFor();
      await atRest();
      faults.push(...(await faultsOn(page, allowed)).map((fault) => `${workspaceId}, ${fault}`));
    }
    expect(faults).toEqual([]);
  },
);
