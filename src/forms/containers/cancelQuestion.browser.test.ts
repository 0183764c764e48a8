import { expect, test } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { askToCancel } from './cancelQuestion';

const questions = () => document.querySelectorAll('dialog[open]').length;

test('a question about several forms closes once all of them have ended', () => {
  const forms = [new Lifetime(), new Lifetime()];
  askToCancel(() => {}, forms);
  forms[0]?.end();
  expect(questions()).toBe(1);
  forms[1]?.end();
  expect(questions()).toBe(0);
});
