/*
 * Checks that equal criteria find a registered class, that partial criteria do not, and that both
 * global names hold one registry.
 */
import { expect, it } from 'vitest';
import './appSelectorRegistry';

it('finds a class by equal criteria, in whatever order and form', () => {
  class ListHandler {}
  ASHR.registerHandler({ COMP_TYPE: 'APP', LEVEL: 1 }, ListHandler);
  expect(ASHR.getViewHandler({ LEVEL: '1', COMP_TYPE: 'APP' })).toBe(ListHandler);
  expect(ASHR.getViewHandler({ COMP_TYPE: 'APP' })).toBeUndefined();
  expect(ASHR).toBe(vq.core.appSelectorRegistry);
});
