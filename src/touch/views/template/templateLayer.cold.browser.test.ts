/*
 * Shows that compileTpl returns escaped markup from the call itself, while canCompile still
 * answers false just before.
 */
import { expect, it } from 'vitest';
import { canCompile } from '#workspace/templates/engine';
import { TemplateLayer } from './templateLayer';

it('a text that business code has becomes markup at once, before anything else has been compiled', () => {
  expect(canCompile()).toBe(false);
  expect(new TemplateLayer('a.vqtpl').compileTpl('<b>{{NAME}}</b>', { NAME: 'a&b' })).toBe(
    '<b>a&amp;b</b>',
  );
});
