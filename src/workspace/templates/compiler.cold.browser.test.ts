/*
 * Checks that drawing waits for the compiler instead of failing. Nothing may have loaded the
 * compiler before this test, or its first expectation would not hold.
 */
import { expect, it } from 'vitest';
import { TextTemplate } from './textTemplate';

it('before the compiler has loaded there is no compiled template, and the callbacks wait for it', async () => {
  const template = new TextTemplate('<b>{{name}}</b>', { name: 'Asha' });
  expect(template.getCompiledTemplate()).toBeUndefined();

  const drawn: string[] = [];
  template.getTemplate((markup) => drawn.push(markup));
  template.getRawTpl((raw) => drawn.push(template.compileTemplate(raw, { name: 'Ravi' })));
  expect(drawn).toEqual([]);
  // The results must come in the order of the calls.
  await expect.poll(() => drawn).toEqual(['<b>Asha</b>', '<b>Ravi</b>']);
  expect(template.getCompiledTemplate()?.({ name: 'Mira' })).toBe('<b>Mira</b>');
});
