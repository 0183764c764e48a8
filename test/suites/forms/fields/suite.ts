import { describe } from 'vitest';
import { skipExempt } from '../../exemptions';
import type { FieldsDriver } from './driver';
import type { FieldKind } from './kind';
import { pageCases } from './pageCases';
import { FieldStage } from './stage';
import { stateCases } from './stateCases';
import { untidyCases } from './untidyCases';
import { valueCases } from './valueCases';

/**
 * Declares the behaviour of every field, for some rows of the table. A binding has one test file for each file of
 * `table/`, so that these can run in parallel.
 */
export function describeFields(driver: FieldsDriver, kinds: FieldKind[]): void {
  for (const kind of kinds) {
    const stage = new FieldStage(driver, kind);
    if (!stage.modes.includes('edit')) continue;
    const name = [kind.itemType, kind.variant].filter(Boolean).join(', ');
    describe(`${driver.binding}: ${name}`, () => {
      skipExempt(driver);
      valueCases(stage);
      untidyCases(stage);
      stateCases(stage);
      pageCases(stage);
    });
  }
}
