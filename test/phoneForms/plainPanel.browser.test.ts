/*
 * Checks what a panel draws: its own children, or content that a handler supplies. The handlers
 * answer an event that the panels raise for their content, and the test compares the texts on the
 * page and the data of the fields inside.
 */
import { expect, test } from 'vitest';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { item } from '#server/builders/forms';
import { formOf, openFirst } from './fixtures';

const holding = (id: string, type: string, properties = {}) =>
  item(id, type, { children: [item(`${id}_TEXT`, 'TEXT')], ...properties });

test('a panel shows its children, or what the handler gives in their place', async () => {
  // Covers three kinds of answer: an element, markup, and false, which leaves the panel with its
  // own child.
  const given: Record<string, unknown> = {
    ELEMENT: Object.assign(document.createElement('p'), { textContent: 'A map' }),
    MARKUP: '<b>A note</b><img src="x" onerror="document.title = 1">',
    PLAIN: false,
  };
  const registerHandlers = (form: FormManager) => {
    for (const id of Object.keys(given)) {
      form.registerHandler(VFEC.EXTERNAL_PLUGIN, id, () => given[id]);
    }
  };
  const items = [
    holding('ELEMENT', 'PANEL'),
    holding('MARKUP', 'PANEL'),
    holding('PLAIN', 'PANEL', { plainLbl: 'Goods' }),
    holding('DESIGNED', 'DESIGNER_PANEL'),
  ];
  // The handlers are registered from a listener that runs before the form is initialized, because
  // the panels are already drawn when openFirst returns.
  const { manager, all, field } = await openFirst([formOf(items)], {
    listeners: { [VFEC.FORM_BEFORE_INITIALIZE]: registerHandlers },
  });
  const texts = (selector: string) => all(selector).map(({ textContent }) => textContent.trim());
  expect(texts('[data-item-id="lazzyPanel"]')).toEqual(['A map', 'A note', 'PLAIN_TEXT']);
  expect([texts('h3'), all('[onerror]')]).toEqual([['Goods'], []]);

  await field('PLAIN_TEXT').enter('Chair');
  await field('DESIGNED_TEXT').enter('Lamp');
  // Fields inside panels store their values directly under their own ids. The two replaced panels
  // add nothing.
  expect(manager.getModelData()).toEqual({ PLAIN_TEXT: 'Chair', DESIGNED_TEXT: 'Lamp' });
});
