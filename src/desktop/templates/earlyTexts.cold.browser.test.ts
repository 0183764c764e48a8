/*
 * Checks that importing the template manager is enough to load the compiler. After that
 * `getTemplate` calls back synchronously, so the result is compared without waiting.
 */
import { expect, it } from 'vitest';
import { vq } from '#core/root';
import { canCompile } from '#workspace/templates/engine';
import './templateManager';

it('the compiler comes with the desktop, so the first handlers get the markup of a text at once', async () => {
  await expect.poll(canCompile).toBe(true);
  const drawn: string[] = [];
  vq.templateManager
    .createTemplate('<b>{{NAME}}</b>', { NAME: 'Asha' })
    .getTemplate((markup) => drawn.push(markup));
  expect(drawn).toEqual(['<b>Asha</b>']);
});
