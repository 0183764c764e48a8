import { describe } from 'vitest';
import { skipExempt } from '../../exemptions';
import type { PanelsDriver } from './driver';
import { tabCases } from './tabCases';
import { uploadCases } from './uploadCases';
import { wizardCases } from './wizardCases';

/** Declares the behaviour of tabs, and of wizards that consist of them. */
export function describeTabs(driver: PanelsDriver): void {
  describe(`tabs of the ${driver.binding} binding`, () => {
    skipExempt(driver);
    tabCases(driver);
    describe('a wizard', () => wizardCases(driver));
  });
}

/** Declares the behaviour of panels for choosing files. */
export function describeUploads(driver: PanelsDriver): void {
  describe(`uploads of the ${driver.binding} binding`, () => {
    skipExempt(driver);
    uploadCases(driver);
  });
}
