/*
 * Checks the template manager against answered requests: which address it asks for, and what
 * scripts get that subclass a template and call its steps themselves.
 */
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { ScriptTemplate } from '#workspace/templates/scriptTemplate';
import './templateManager';
import type { TemplateSteps } from './templateManager';

test('a template file is asked for by its address, whatever version the page announces', async () => {
  document.body.innerHTML = '<i data-item-id="DEFAULT_VQTPL">x.vqtpl?v=7</i>';
  await commands.answerRequests('/desk/note.vqtpl', { body: 'Dear {{name}}' });
  const note = vq.templateManager.createTemplate('note.vqtpl', { name: 'Asha' }, '/desk');
  const markup = await new Promise((resolve) => note.getTemplate(resolve));
  expect(markup).toBe('Dear Asha');
  const [request] = await commands.requestsSeen('/desk/note.vqtpl');
  // The pattern ends right after the file name, so a version added as a query, such as the
  // announced `?v=7`, would fail here.
  expect(request?.url).toMatch(/note\.vqtpl$/);
  document.body.replaceChildren();
});

test('a script makes a template itself, and takes its steps one by one', async () => {
  await commands.answerRequests('/desk/bill.vqtpl', { body: 'For {{name}}' });
  class Bill extends ScriptTemplate {
    constructor(name: string) {
      super('bill.vqtpl', { name }, '/desk');
    }
  }
  // The steps are assigned to the prototype at run time, so the class type lacks them and needs
  // the cast.
  const bill = new Bill('Ravi') as Bill & TemplateSteps;
  const markups = [
    new Promise((callback) => bill.getTemplate(callback)),
    new Promise((callback) =>
      bill.checkAndRegisterPartialTemplates(bill, '/desk/bill.vqtpl', false, { callback }),
    ),
    new Promise((resolve) => bill.prepareTplAjax('/desk/bill.vqtpl', resolve)),
  ];
  // The first two ways compile the text with the name. `prepareTplAjax` only fetches it, so its
  // placeholder is still there.
  expect(await Promise.all(markups)).toEqual(['For Ravi', 'For Ravi', 'For {{name}}']);
});
