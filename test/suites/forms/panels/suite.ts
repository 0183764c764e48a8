import { describe } from 'vitest';
import { skipExempt } from '../../exemptions';
import type { PanelsDriver } from './driver';
import { tabCases } from './tabCases';
import { uploadCases } from './uploadCases';
import { wizardCases } from './wizardCases';

/** Declares what tabs do, and wizards made of them. */
export function describeTabs(driver: PanelsDriver): void {
  describe(`tabs of the ${driver.binding} binding`, () => {
    skipExempt(driver);
    tabCases(driver);
    describe('a wizard', () => wizardCases(driver));
  });
}

/** Declares what panels do in which the user chooses files. */
export function describeUploads(driver: PanelsDriver): void {
  describe(`uploads of the ${driver.binding} binding`, () => {
    skipExempt(driver);
    uploadCases(driver);
  });
}
