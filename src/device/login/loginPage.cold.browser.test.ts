import { expect, it, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import markup from '../../pages/login.html?raw';
import { container, type Dialogs } from '../container/container';
import { openLoginPage } from './loginPage';

it('a double tap asks for the server once', async () => {
  await commands.answerRequests('/Hybrid.xml', { body: '<settings/>' });
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  document.body.replaceChildren(...body.querySelectorAll('main'));
  const prompt = vi.fn<Dialogs['prompt']>();
  container.dialogs = { confirm: vi.fn(), prompt };
  openLoginPage();
  await page.getByRole('heading', { name: 'Zav' }).click();
  await page.getByRole('button', { name: 'CHANGE SERVER' }).dblClick();
  expect(prompt).toHaveBeenCalledOnce();
});
