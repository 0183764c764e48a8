/*
 * Loads real script and style elements with prepared answers, and checks their order, their place
 * in the page and the callbacks. The loaded scripts write their names into the shared `order`.
 */
import { expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { untilRequested } from '#test/waiting';
import { LOGGER } from '../log/logger';
import { getScripts, require } from './scripts';

const contentType = 'text/javascript';
const order: string[] = [];
// The loaded scripts run outside this module and can reach the list only through a global name.
Object.assign(globalThis, { scriptOrder: order });

it('loads one script after the other, past a failed one, and calls back once', async () => {
  const log = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const body = (name: string) => `scriptOrder.push(${JSON.stringify(name)});`;
  // The answer is held back, so the check below can see that the next script is not even added
  // while this one loads.
  await commands.answerRequests('/slow.js', { body: body('slow'), contentType, held: true });
  await commands.answerRequests('/missing.js', { status: 404 });
  await commands.answerRequests('/quick.js', { body: body('quick'), contentType });
  const callback = vi.fn(() => order.push('callback'));
  // The parent applies to the outer list only. The inner call names none, so its script goes into
  // the head.
  getScripts(['/slow.js', '/missing.js'], () => getScripts('/quick.js', callback), 'body');
  await untilRequested('/slow.js');
  expect(document.querySelector('script[src="/missing.js"]')).toBeNull();
  await commands.releaseAnswers('/slow.js');
  await vi.waitFor(() => expect(callback).toHaveBeenCalled());
  expect(order).toEqual(['slow', 'quick', 'callback']);
  expect(log).toHaveBeenCalledOnce();
  expect(document.body.querySelector('script[src="/slow.js"]')).not.toBeNull();
  expect(document.head.querySelector('script[src="/quick.js"]')).not.toBeNull();
});

it('calls back at once for an empty list', () => {
  const callback = vi.fn();
  // An empty list becomes an empty text, whose first part is empty, so the callback runs without a
  // request.
  getScripts([], callback);
  expect(callback).toHaveBeenCalledOnce();
});

it('puts style sheets into the head and refuses other files', async () => {
  await commands.answerRequests('/theme.CSS', { contentType: 'text/css' });
  const log = vi.spyOn(LOGGER, 'log').mockImplementation(() => {});
  const callback = vi.fn();
  // The ending is matched in any case, and the parent is ignored for style sheets.
  require('/theme.CSS', callback, 'body');
  const link = document.head.querySelector('link[href="/theme.CSS"]');
  await new Promise((resolve) => link?.addEventListener('load', resolve));
  require('/orders.pdf', callback);
  expect(log).toHaveBeenCalledWith('Unknown file type to load.');
  expect(callback).not.toHaveBeenCalled();
});
