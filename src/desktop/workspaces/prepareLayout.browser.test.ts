/*
 * Checks how the global prepareLayout fills a container from data in the format of business code,
 * and how the published registry keeps region handlers. Stub container types note each successful
 * call of an adding method in a shared list, which shows the order of the calls and what was left
 * out.
 */
import { expect, it, test, vi } from 'vitest';
import { vq } from '#core/root';
import { registerType } from '../toolkit/base/component';
import { Container } from '../toolkit/base/container';
import './prepareLayout';
import type { RegionHandlers } from './regionHandlers';
import './regionHandlers';

interface Published {
  applicationlayout: { container: { Register: RegionHandlers } };
}

declare const prepareLayout: (data?: object) => Container | undefined;

let added: string[];

class Columns extends Container {}
// The methods go on the prototype, so the type for stacks inherits them and both types write to
// the same list.
for (const method of ['addLeft', 'addRight', 'addCenter', 'addItems']) {
  Object.assign(Columns.prototype, {
    [method]({ itemId = '' }) {
      // This throws before the push, so a failed entry leaves no trace in the list, while the
      // entry after it must still appear there.
      if (itemId === 'broken') throw new Error('no room');
      added.push(`${method} ${itemId}`);
    },
  });
}
registerType('own-columns', Columns);
registerType('own-stack', class extends Columns {});

// The name own-stack contains "stack", so only the centre entries are read: a and b never reach
// the container, and c arrives through addItems.
it.each([
  ['own-columns', 'addLeft a,addRight b,addCenter c'],
  ['own-stack', 'addItems c'],
])('%s takes its widgets back', (layoutType, expected) => {
  // Without the reset, the alert from the first case could count in the second, which expects
  // exactly one.
  const alert = vi.spyOn(globalThis, 'alert').mockReset();
  added = [];
  const columns = prepareLayout({
    layoutType,
    leftColumns: [null, { itemId: 'a' }],
    rightColumns: [{ itemId: 'b' }],
    centerColumns: [{ itemId: 'broken' }, { itemId: 'c' }],
  });
  expect([added.join(), columns?.xtype]).toEqual([expected, layoutType]);
  expect(alert).toHaveBeenCalledExactlyOnceWith('error adding components: Error: no room');
});

test('each region of an application layout has the last handler that it was given', () => {
  const { applicationlayout } = vq as unknown as Published;
  const { Register } = applicationlayout.container;
  for (const handler of ['first', 'second']) Register.registerRegionHandler('TAB', 'top', handler);
  expect(Register.getRegionHandler('TAB', 'top')).toBe('second');
  expect(Register.getRegionHandler('TAB', 'bottom')).toBeUndefined();
});
