/*
 * Checks that printing goes on when the outbox cannot store an item, with a mock in place of the
 * opened window.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { print, readOutbox } from './outbox';

it('a page with a large picture is printed, although the browser has no room to keep it', () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  const page = { document: document.implementation.createHTMLDocument(), print: vi.fn() };
  vi.spyOn(window, 'open').mockReturnValue(page as unknown as Window);
  print('<p>First</p>', 'First');
  // Six million characters exceed what browsers usually allow, so only the first item stays in the
  // outbox.
  print(`<img src="data:image/png;base64,${'A'.repeat(6_000_000)}">`, 'Second');
  expect(page.print).toHaveBeenCalledTimes(2);
  expect(readOutbox()).toMatchObject([{ documentName: 'First' }]);
});
