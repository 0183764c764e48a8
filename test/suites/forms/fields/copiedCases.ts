import { expect, test } from 'vitest';
import type { FieldsDriver } from './driver';
import { FieldStage } from './stage';

/** What is copied often has a blank after it, and so has an address that a keyboard on the screen suggests. */
export function copiedCases(driver: FieldsDriver): void {
  test.each([
    ['EMAIL', 'ravi@example.com'],
    ['NUMBER', '000123456789'],
    ['ALPHANUMERIC', 'HDFC0000123'],
  ])('%s: a copied "%s" is taken without the blanks around it', async (vType, text) => {
    const stage = new FieldStage(driver, {
      itemType: 'TEXT',
      properties: { vType },
      samples: [
        { stored: '', shown: '' },
        { stored: text, shown: text },
      ],
    });
    const { manager, field, stored } = await stage.open();
    await field.enter(` ${text} `);
    await expect.poll(stored).toBe(text);
    expect([field.shown(), manager.isFormValid(), field.messages()]).toEqual([text, true, []]);
  });
}
