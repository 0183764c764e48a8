/*
 * Checks the global names for older screens. The module does its work while it is imported, so the
 * test prepares the globals first and imports it afterwards.
 */
import { expect, test } from 'vitest';
import { VWMH } from '../registries/menuHandlers';
import { publish } from '../registries/publish';
import { vq } from '../root';

test('the older names hold what the framework held first, also where that comes later', async () => {
  const widget = { id: 'now' };
  const names = vq as unknown as Record<string, unknown>;
  names.widget = widget;
  globalThis.quorvel = { own: 1 };
  await import('./olderPortal');
  names.widget = { id: 'later' };
  expect(quorvel).toMatchObject({ own: 1, util: vq.util, jsutil: vq.jsutil, workspace: {} });
  expect([quorvel.widget, quorvel.Widget, QWMH]).toEqual([widget, widget, VWMH]);
  // Each binding brings its own windows, and the older forms load with the first view that needs them.
  for (const id of ['first', 'second']) names.Window = { id };
  expect([quorvel.Window, names.Window]).toEqual([{ id: 'first' }, { id: 'second' }]);
  publish('vq.formelement.TextField', widget);
  expect(quorvel.formelement).toEqual({ TextField: widget });
});
