/*
 * Checks that a container built by hand can draw the items of an open form into an element outside
 * that form.
 */
import { expect, test } from 'vitest';
import { FormCmpManager } from '#phone/forms/cmpManager';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

test('a container of a server script draws the items of a form into its own element', async () => {
  const { manager: formManager } = await openItems([item('CITY', 'TEXT')], { CITY: 'Pune' });
  const element = document.body.appendChild(document.createElement('div'));
  const container = new FormCmpManager({ formManager, formData: formManager.formData });
  // The layout goes into the element first, and the items are then drawn into the same element.
  // The stored value has to arrive there too.
  container.ncollayout(element);
  container.renderChildItems(element);
  expect(element.querySelector('input')?.value).toBe('Pune');
  container.destroy();
});
