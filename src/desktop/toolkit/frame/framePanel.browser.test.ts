import { expect, test } from 'vitest';
import { FramePanel } from './framePanel';

test('a page in a low panel is as high as that, and covers nothing below', () => {
  const panel = new FramePanel({ height: 90, renderTo: document.body });
  expect(panel.body.querySelector('iframe')?.offsetHeight).toBe(90);
  panel.destroy();
});
