/*
 * Checks how template layers fetch their text, share it and draw it with options. Each test
 * prepares the answers for a path, asks a layer for its template, and polls until the callback has
 * been called.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { OwnTemplateLayer, TemplateLayer } from './templateLayer';

const inFolder = '/VAVAVUrezivudu/UITemplates/jqm';

const requests = async (path: string) => (await commands.requestsSeen(path)).length;

beforeEach(() => {
  // With this base, relative paths are resolved against the root and not against the address of
  // the test page.
  const base = Object.assign(document.createElement('base'), { href: '/' });
  document.head.prepend(base);
  onTestFinished(() => base.remove());
});

it('layers over one template share its text, and draw it with their own options', async () => {
  await commands.answerRequests(`${inFolder}/a.vqtpl`, { body: '<b>{{name}}</b>' });
  const first = new TemplateLayer('a.vqtpl', { name: '<i>' });
  const use = vi.fn();
  const scope = {};
  first.getTemplate(use, scope);
  await expect.poll(() => use.mock.calls).toEqual([['<b>&lt;i&gt;</b>', first]]);
  expect(use.mock.contexts[0]).toBe(scope);

  const second = new TemplateLayer('a.vqtpl');
  second.setParams('name', 0);
  // getParams gives '' for the 0 just set as well as for an unknown name, while the template still
  // draws the 0.
  expect([second.getParams('name'), second.getParams('none')]).toEqual(['', '']);
  second.getTemplate(use);
  // There is no wait here: the text is known from the first layer, so the callback runs at once.
  expect(use).toHaveBeenLastCalledWith('<b>0</b>', second);
  second.resetOpts();
  second.getTemplate(use);
  expect(use).toHaveBeenLastCalledWith('<b></b>', second);
  expect(first.compileTpl('{{name}}', { name: 'x' })).toBe('x');
  expect(first.tmplOpts).toEqual({ name: '<i>' });
  expect(await requests(`${inFolder}/a.vqtpl`)).toBe(1);
});

it.each([
  [TemplateLayer, false, `${inFolder}/b.vqtpl`],
  [OwnTemplateLayer, false, '/b.vqtpl'],
  [TemplateLayer, true, `/fulfilment${inFolder}/b.vqtpl`],
])('%o with hybrid %s asks for %s', async (Layer, isHybrid, path) => {
  vi.spyOn(needs, 'isHybrid', 'get').mockReturnValue(isHybrid);
  // The slash at the end of the context root must not be doubled in the path.
  vi.spyOn(needs.workspace, 'getContextRoot').mockReturnValue('/fulfilment/');
  onTestFinished(() => void vi.restoreAllMocks());
  await commands.answerRequests(path, { body: '{{raw}}' });
  const use = vi.fn();
  new Layer('b.vqtpl').getRawTpl(use);
  await expect.poll(() => use.mock.calls).toEqual([['{{raw}}']]);
});

it('a template that has failed is requested again', async () => {
  const logged = vi.spyOn(LOGGER, 'error').mockReturnValue();
  await commands.answerRequests(`${inFolder}/c.vqtpl`, { status: 500, body: '' }, { body: 'c' });
  const layer = new TemplateLayer('c.vqtpl');
  const use = vi.fn();
  layer.getTemplate(use);
  // The failure has to be logged before the next call, which then gets the second answer. The
  // callback runs for that one alone.
  await expect.poll(() => logged.mock.calls[0]?.[0]).toBe('Template loading failed');
  layer.getTemplate(use);
  await expect.poll(() => use.mock.calls).toEqual([['c', layer]]);
  expect([layer.isFile('a/B.HTML'), layer.isFile('a/b.txt')]).toEqual([true, false]);
});
