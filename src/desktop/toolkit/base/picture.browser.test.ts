/*
 * Checks against the real style sheet that an icon class draws its own picture, and that an
 * unknown class falls back to the widget icon.
 */
import { expect, test } from 'vitest';
import { createPicture } from './picture';

test.each([
  ['flaticon-email', '--icon-email'],
  ['flaticon-not-drawn-yet', '--icon-widget'],
  ['of-a-server', '--icon-widget'],
])('%s shows as the picture of %s', (iconCls, icon) => {
  const picture = createPicture(iconCls);
  // The browser resolves the variable on this element, which gives a value to compare with.
  const expected = document.createElement('span');
  expected.style.cssText = `mask: var(${icon})`;
  document.body.append(picture, expected);
  const { content, maskImage, width } = getComputedStyle(picture, '::before');
  expect([content, maskImage, width]).toEqual(['""', getComputedStyle(expected).maskImage, '16px']);
  picture.remove();
  expected.remove();
});
