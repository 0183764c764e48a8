import { describe } from 'vitest';
import { skipExempt } from '../exemptions';
import { containerCases } from './containerCases';
import type { FormDriver } from './driver';
import { keyCases } from './keyCases';
import { lifeCases } from './lifeCases';
import { rowCases } from './rowCases';
import { textCases } from './textCases';

/** Declares the life of a form, which is the same in every binding. */
export function describeForms(driver: FormDriver): void {
  describe(`forms of the ${driver.binding} binding`, () => {
    skipExempt(driver);
    lifeCases(driver);
    containerCases(driver);
    rowCases(driver);
    textCases();
    keyCases(driver);
  });
}
