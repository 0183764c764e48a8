/*
 * Checks a password that is too short: six characters where eight are required. It still reaches
 * the model, while the recorded screen view holds dots.
 */
import { expect, test } from 'vitest';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

test('a password has one message, and reaches the model but not the screen view', async () => {
  const { manager, field } = await openItems([item('PIN', 'PASSWORD', { minLength: '8' })]);
  await field('PIN').enter('s3cret');
  expect(field('PIN').messages()).toEqual(['Enter a valid password.']);
  expect(manager.getModelData()).toEqual({ PIN: 's3cret' });
  const recorded = JSON.stringify(manager.screenView.getFormScreenView());
  expect(recorded).toContain('••••••••');
  // Searches the page's markup as well, where a password written into an attribute would show up.
  expect(recorded + document.body.innerHTML).not.toContain('s3cret');
});
