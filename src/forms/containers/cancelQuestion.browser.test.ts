import { expect, test } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { askToCancel } from './cancelQuestion';

const question = () => document.querySelector('dialog[open]');

test('a question about several forms says what it is about, and closes once all of them have ended', () => {
  const forms = [new Lifetime(), new Lifetime()];
  askToCancel(() => {}, forms);
  forms[0]?.end();
  expect(question()?.textContent).toContain('What you entered will be lost.');
  forms[1]?.end();
  expect(question()).toBeNull();
});
