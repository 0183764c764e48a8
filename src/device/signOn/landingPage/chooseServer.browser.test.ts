import { expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { container, type Dialogs } from '../../container/container';
import { chooseServer } from './chooseServer';

test('without a configured server the user is asked, and finds the last address there', async () => {
  await commands.answerRequests('/Hybrid.xml', { body: '<settings/>' });
  const prompt = vi.fn<Dialogs['prompt']>();
  container.dialogs = { confirm: vi.fn(), prompt };
  localStorage.setItem('appServer', 'https://market.example');
  chooseServer();
  await vi.waitFor(() => expect(prompt).toHaveBeenCalledOnce());
  expect(prompt.mock.lastCall?.at(-1)).toBe('https://market.example');
});
