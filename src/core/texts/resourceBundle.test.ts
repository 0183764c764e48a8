/*
 * Adds, extends and reads bundles through the one registry that the module holds. Its bundles
 * outlive a test, so the tests use different keys.
 */
import { expect, test } from 'vitest';
import { VRB } from './resourceBundle';

test('bundles are replaced or extended, and what is missing reads as empty', () => {
  const texts = { LBL_SAVE: 'Save', LBL_BACK: 'Back' };
  VRB.addBundle('fulfilment', texts);
  VRB.appendBundle('fulfilment', { LBL_SAVE: 'Keep', LBL_NEW: 'New {0}' });
  expect({ ...VRB.getBundle('fulfilment') }).toEqual({
    LBL_SAVE: 'Keep',
    LBL_BACK: 'Back',
    LBL_NEW: 'New {0}',
  });
  // Adding copies the texts into a map of the registry's own, so the append has not reached the
  // caller's object.
  expect(texts.LBL_SAVE).toBe('Save');
  VRB.addBundle('fulfilment', {});
  expect(VRB.getBundle('fulfilment')).toBeDefined();
  expect(VRB.getBundleValue('fulfilment', 'LBL_BACK')).toBe('');
  VRB.appendBundle('fresh', { LBL_A: 'A' });
  expect(VRB.getBundleValue('fresh', 'LBL_A')).toBe('A');

  // The maps have no prototype, so inherited names such as this one are not found.
  expect(VRB.getBundle('constructor')).toBeUndefined();
  expect(VRB.getBundleValue('fresh', 'constructor')).toBe('');
  expect(VRB.getBundleValue(undefined, 'LBL_A')).toBe('');
});

test('a text that its bundle lacks comes from the fallback bundle', () => {
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_OK: 'OK', LBL_NO: 'No' });
  // The empty LBL_NO counts as missing, so its lookup goes on to the framework's "No".
  VRB.addBundle('orders', { LBL_OK: 'Accept', LBL_NO: '' });
  const text = (key: string) => VRB.getBundleValue('orders', key, VRB.getFWBundleKey());
  expect([text('LBL_OK'), text('LBL_NO'), text('LBL_YES')]).toEqual(['Accept', 'No', '']);
  expect(VRB.getFWBundleValue('LBL_OK')).toBe('OK');
});
