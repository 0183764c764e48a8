/*
 * Checks in a browser that a double click on a tool's anchor reaches the tool's handler only once.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Component } from '#core/components/component';
import type { FormContainer } from '#forms/contract/container';
import { $ } from '#kit/document/jquery';
import { ContainerControls } from './containerControls';

test('a double tap on a tool runs it once', async () => {
  const handler = vi.fn();
  const container = new Component() as unknown as FormContainer & Component;
  const email = { id: 'email' as const, qtip: 'E-mail', handler };
  // The anchor name `mail` has to equal the `data-item-id` in the header below, because the tap
  // finds its tool by that name.
  const controls = new ContainerControls(container, { tools: [email] }, { email: 'mail' });
  const header = $('<header><a href="#" role="button" data-item-id="mail">E-mail</a></header>');
  document.body.replaceChildren(...header);
  controls.bindTools(header);
  await page.getByRole('button', { name: 'E-mail' }).dblClick();
  expect(handler).toHaveBeenCalledOnce();
});
