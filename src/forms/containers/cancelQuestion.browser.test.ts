import { expect, test, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import type { FormManager } from '../manager/formManager';
import { fillForm } from '../submission/standingFixture';
import { askToCancel, closeQuestion, leaveForm } from './cancelQuestion';

const question = () => document.querySelector('dialog[open]');

test('a form that stays although its user has agreed to leave it asks again', () => {
  const view = document.body.appendChild(document.createElement('form'));
  const form = fillForm(view);
  // The next screen doesn't load.
  const leave = vi.fn();
  for (const times of [1, 2]) {
    leaveForm(form as unknown as FormManager, leave);
    expect(leave).toHaveBeenCalledTimes(times - 1);
    question()?.querySelector<HTMLElement>('button:last-of-type')?.click();
    expect(leave).toHaveBeenCalledTimes(times);
  }
  view.remove();
});

test('a question about several forms says what it is about, and closes once all of them have ended', () => {
  const forms = [new Lifetime(), new Lifetime()];
  askToCancel(() => {}, forms);
  forms[0]?.end();
  expect(question()?.textContent).toContain('What you entered will be lost.');
  forms[1]?.end();
  expect(question()).toBeNull();
});

test('a question closes when its own form is sent, and not with any other', () => {
  const [asked, other] = [new Lifetime(), new Lifetime()];
  askToCancel(() => {}, [asked]);
  closeQuestion([other]);
  expect(question()).not.toBeNull();
  closeQuestion([other, asked]);
  expect(question()).toBeNull();
});
