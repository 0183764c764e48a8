/*
 * Gathers the cases for one binding in a single group, so that each binding is held to the same
 * expectations. The driver is handed to every set of cases, and supplies all that differs between
 * bindings.
 */
import { describe } from 'vitest';
import { skipExempt } from '../exemptions';
import { dialogCases } from './dialogCases';
import type { BindingDriver } from './driver';
import { listCases } from './listCases';
import { textCases } from './textCases';
import { widgetCases } from './widgetCases';
import { workspaceCases } from './workspaceCases';

/** Declares what users can expect of every binding, with the same metadata. */
export function describeBinding(driver: BindingDriver): void {
  describe(`the ${driver.binding} binding`, () => {
    skipExempt(driver);
    workspaceCases(driver);
    widgetCases(driver);
    dialogCases(driver);
    textCases(driver);
    // The key is the view type, which also tells the tests of several lists apart by their titles.
    for (const [viewType, list] of Object.entries(driver.lists)) listCases(driver, viewType, list);
  });
}
