import { expect, test } from 'vitest';
import { FieldStage } from '../../forms/fields/stage';
import { describeFields } from '../../forms/fields/suite';
import { texts } from '../../forms/fields/table/texts';
import { touch } from './driver';

describeFields(touch, texts);

test('an address is taken without the blank that a keyboard on the screen adds to its suggestions', async () => {
  const address = 'ravi@example.com';
  const stage = new FieldStage(touch, {
    itemType: 'TEXT',
    properties: { vType: 'EMAIL' },
    samples: [
      { stored: '', shown: '' },
      { stored: address, shown: address },
    ],
  });
  const { manager, field, stored } = await stage.open();
  await field.enter(`${address} `);
  await expect.poll(stored).toBe(address);
  expect([manager.isFormValid(), field.messages()]).toEqual([true, []]);
});
