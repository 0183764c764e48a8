import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import './templateManager';

test('a template file is asked for by its address, whatever version the page announces', async () => {
  document.body.innerHTML = '<i data-item-id="DEFAULT_VQTPL">x.vqtpl?v=7</i>';
  await commands.answerRequests('/desk/note.vqtpl', { body: 'Dear {{name}}' });
  const note = vq.templateManager.createTemplate('note.vqtpl', { name: 'Asha' }, '/desk');
  const markup = await new Promise((resolve) => note.getTemplate(resolve));
  expect(markup).toBe('Dear Asha');
  const [request] = await commands.requestsSeen('/desk/note.vqtpl');
  expect(request?.url).toMatch(/note\.vqtpl$/);
  document.body.replaceChildren();
});
