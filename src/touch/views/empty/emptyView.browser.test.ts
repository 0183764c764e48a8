import { beforeEach, expect, it, vi } from 'vitest';
import { VGH } from '#core/registries/globalHandlers';
import { $ } from '#kit/document/jquery';
import '#metadata/viewBase';
import { EmptyView } from './emptyView';

const host = () => document.querySelector('main') as HTMLElement;

beforeEach(() => {
  document.body.innerHTML = '<main>earlier</main>';
});

function open(handler: unknown): EmptyView {
  const md = { VIEW_ID: 'V1' };
  VGH.registerHandler('V1', handler);
  // A script may pass no more than this.
  return new EmptyView({ appendTO: host(), md, widgetId: 'W1' });
}

it('shows what its handler returns, and its new content after a refresh', () => {
  const handler = vi.fn(() => 'first');
  const view = open(handler);
  expect(handler.mock.calls).toEqual([[host(), { VIEW_ID: 'V1' }]]);
  expect(handler.mock.contexts).toEqual([view]);
  expect(host().textContent).toBe('first');
  handler.mockReturnValue('second');
  view.refresh();
  expect([host().textContent, host().childElementCount]).toEqual(['second', 1]);
});

function fillView(this: EmptyView) {
  this.elem.append('own');
}

it.each([
  ['the handler fills it', (elem: Element) => elem.append('own'), 'own'],
  ['the handler fills it through the view', fillView, 'own'],
  ['the handler does nothing', () => {}, ''],
  ['there is no handler', null, ''],
])('has only its own content when %s', (_, handler, text) => {
  open(handler);
  expect(host().textContent).toBe(text);
});

it('ends with its element', () => {
  const view = open(() => 'content');
  $(host()).remove();
  expect(view.hasEnded).toBe(true);
});
