/*
 * Checks the event names against their constants.
 */
import { expect, test } from 'vitest';
import { VFEC } from './formEvents';

test('every event has a name of its own, which follows from its constant', () => {
  // These two break the rule: POST_FORM_RENDERER would give `wuxpostformrenderer`, but its value
  // is `wuxpostformrender`.
  const { FORM_BEFORE_INITIALIZE, POST_FORM_RENDERER, ...regular } = VFEC;
  expect([FORM_BEFORE_INITIALIZE, POST_FORM_RENDERER]).toEqual([
    'formbeforeinitialize',
    'wuxpostformrender',
  ]);
  for (const [constant, name] of Object.entries(regular)) {
    expect(name).toBe(`wux${constant.toLowerCase().replaceAll('_', '')}`);
  }
});
