/*
 * Opens the app as each user of the sample and checks the home page and the user's main workspaces
 * with axe-core. The table of devices is flattened into one case per user, which carries the
 * driver and the allowed exceptions along. Each case collects the faults of all its screens and
 * compares them at the end, so one run shows everything that is wrong for that user.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults, RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { users } from '#server/users';
import type { BindingDriver } from '../suites/binding/driver';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';
import { desk } from './marketStage';

/**
 * Read as text, because the checker has to run inside the browser's page and not in this process.
 */
const checker = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/**
 * Maps the id of an axe rule to a CSS selector for the elements that may break it.
 */
type Rules = Record<string, string>;

interface Device {
  driver: BindingDriver;
  /** The main workspaces of each user, beside the home page. */
  users: Record<string, string[]>;
  /** The rules that some elements may break, usually because server scripts and templates rely on their markup. */
  allowed?: Rules;
}

const phoneTabs = '[data-item="tab-strip"], [data-item="tab-strip"] > a, .nav-tabs[role="tablist"]';

/**
 * The scale factor replaces the 3 that `openPhone` sets by default.
 */
const phone = { hasTouch: true, deviceScaleFactor: 1 };

const allowedOnPhone: Rules = {
  // In this strip, the tab index of a tab is its position.
  tabindex: phoneTabs,
  'aria-required-children': `${phoneTabs}, .vq-form__widgets > [role="listbox"]`,
  'aria-required-parent': phoneTabs,
};

/**
 * A user belongs to one device only, since the first test compares the names with the server's
 * list and a repeated name would fail it. The phone's driver appears twice, once with a phone's
 * screen and once with a desk's.
 */
const devices: Device[] = [
  {
    driver: { ...phoneDriver, device: phone },
    users: {
      seller1: [
        ...['NEW_SELLER_DASHBOARD', 'INCIDENT_WS', 'UPDATE_USER_PROFILE_WS', 'OT_EBG_WS'],
        ...['LISTS_WS', 'WIDGETS_WS', 'FORMS_WS', 'REPORTS_WS', 'REQUESTS_WS'],
      ],
      rtl1: ['NEW_SELLER_DASHBOARD'],
      seller2: ['INCIDENT_WS'],
      buyer1: ['ORDERS_WS', 'INCIDENT_WS', 'OFFERS_WS'],
      consignee1: ['SERVICE_REVIEWS_WS'],
      admin1: ['SELLER_ADMIN_WS', 'PRODUCT_APPROVAL_WS'],
      dceo1: ['SELLER_ADMIN_WS'],
      aceo1: ['SELLER_ADMIN_WS'],
    },
    allowed: allowedOnPhone,
  },
  {
    driver: { ...phoneDriver, device: desk },
    users: {
      office1: ['NEW_SELLER_DASHBOARD', 'OT_EBG_WS'],
      admin2: ['SELLER_ADMIN_WS', 'INCIDENT_WS'],
      helpdesk1: ['SELLER_ADMIN_WS'],
    },
    allowed: allowedOnPhone,
  },
  {
    driver: desktopDriver,
    users: {
      desk1: [
        ...['NOTICES_WS', 'LEDGER_WS', 'LISTS_WS', 'WIDGETS_WS', 'REPORTS_WS', 'REQUESTS_WS'],
        ...['FORMS_WS', 'APPS_WS'],
      ],
    },
    // If a box that scrolls contains nothing to focus, the browser itself lets the tab key stop at it.
    allowed: { 'scrollable-region-focusable': '.vq-panel-body' },
  },
  {
    driver: { ...touchDriver, device: phone },
    users: {
      touch1: ['LISTS_WS', 'WIDGETS_WS', 'REPORTS_WS', 'PAYMENT', 'WINDOWS_WS', 'FORMS_WS'],
      touch2: ['WIDGETS_WS'],
    },
  },
  {
    driver: webDriver,
    users: { web1: ['SUPPLIERS_WS', 'SOLD_ORDERS_WS', 'LISTS_WS', 'REPORTS_WS', 'FORMS_WS'] },
    // A tab refers to its content by something else than an id.
    allowed: { 'aria-valid-attr-value': '.resp-tab-item' },
  },
];

/**
 * The first device, for example, becomes eight cases, from seller1 to aceo1, which share its
 * driver and exceptions.
 */
const cases = devices.flatMap(({ users, ...device }) =>
  Object.entries(users).map(([userName, screens]) => ({ ...device, userName, screens })),
);

/** Returns the serious and critical violations on the page, each with its element. */
async function faultsOn(page: Page, allowed: Rules): Promise<string[]> {
  // Runs for every check, so that the checker is there even if the page has loaded a new document
  // since the last one.
  await page.evaluate(checker);
  // This function runs in the browser and can't see variables of the test, so the exceptions go in
  // as an argument. Elements can't come back either, so it returns texts.
  return page.evaluate(async (known) => {
    const { axe } = window as unknown as {
      axe: { run(root: Document, options: RunOptions): Promise<AxeResults> };
    };
    const { violations } = await axe.run(document, {
      resultTypes: ['violations'],
      elementRef: true,
    });
    // An exception covers one rule on matching elements only: a tab that may break `tabindex` is
    // still reported for any rule not listed. A node without an element is always reported.
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) =>
        nodes
          .filter(({ element }) => !known[id] || !element?.matches(known[id]))
          .map(({ html }) => `${id}: ${html}`),
      );
  }, allowed);
}

// Adding a user to the server's list requires an entry in the table above, or this fails.
it('every user of the sample has a case', () => {
  expect(cases.map(({ userName }) => userName).sort()).toEqual(
    users.map(({ name }) => name).sort(),
  );
});

it.each(cases)(
  'the main screens of $userName can be used with a screen reader and by keyboard',
  async ({ driver, userName, screens, allowed = {} }) => {
    const app = await openApp({}, { ...driver.device, reducedMotion: 'reduce' });
    // Registered before the first step that can fail, so the browser context and the server are
    // closed in any case.
    onTestFinished(app.close);
    const { page, atRest } = app;
    await app.startAtHome({}, '', userName);
    // Waits for something to use on the screen, as a check of a page that is still empty would
    // find little.
    await page.locator('a, button, [role="tab"]').filter({ visible: true }).first().waitFor();
    await atRest();
    const faults = await faultsOn(page, allowed);
    for (const workspaceId of screens) {
      await driver.goTo(page, workspaceId);
      // The driver's navigation may return before the workspace has changed. Without this wait,
      // the previous screen could be checked under the new name.
      await page.waitForFunction(
        `vq.workspace.metadata.getCurrentWorkspaceId() === '${workspaceId}'`,
      );
      await atRest();
      // Faults of a workspace start with its id, and those of the home page have no prefix.
      faults.push(...(await faultsOn(page, allowed)).map((fault) => `${workspaceId}, ${fault}`));
    }
    expect(faults).toEqual([]);
  },
);
