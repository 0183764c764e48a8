/*
 * Checks that findViewClass prefers a class registered for APP, falls back to one registered under
 * the view type alone, and logs an error only when both lookups fail.
 */
import { expect, test, vi } from 'vitest';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { findViewClass } from './viewClass';

class First {}
class Second {}

test('a view is found under either criteria, and only a missing one is an error', () => {
  const errors = vi.spyOn(LOGGER, 'error').mockReturnValue();
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'LIST' }, First);
  VLCR.registerCmp({ COMP_TYPE: 'LIST' }, Second);
  // TREE has no APP entry, so its first lookup must fail silently.
  VLCR.registerCmp({ COMP_TYPE: 'TREE' }, Second);
  expect([findViewClass('LIST'), findViewClass('TREE')]).toEqual([First, Second]);
  expect(errors).not.toHaveBeenCalled();
  expect(findViewClass('ORG')).toBeUndefined();
  expect(errors).toHaveBeenCalledOnce();
});
