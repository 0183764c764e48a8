/*
 * Runs the tessaline plugin on plain markup, without widgets. The tests cover which tab is open at
 * the start for each option, and which events the owner gets when tabs change.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $ } from '#kit/document/jquery';
import { find, textsShown } from '../widgetFixture';
import './tessaline';

beforeEach(() => {
  $(document.body).empty();
  // The third tab carries the active class, so the plugin begins with "three" and not with the
  // first tab.
  document.body.innerHTML = `<div id="tabs">
    <ul class="resp-tabs-list"><li>A</li><li>B</li><li class="resp-tab-active">C</li></ul>
    <div class="resp-tabs-container"><div>one</div><div>two</div><div>three</div></div></div>`;
});

const shown = () => textsShown('.resp-tab-content');

// A `closed` that names a mode counts only in that mode: "accordion" leaves default tabs open.
it.each([
  [{}, ['three']],
  [{ closed: 'accordion' }, ['three']],
  [{ closed: 'tabs' }, []],
  [{ closed: true }, []],
  [{ type: 'accordion' }, ['three']],
  [{ type: 'accordion', closed: 'accordion' }, []],
] as const)('with %j it begins with %j', (options, expected) => {
  $('#tabs').tessaline(options);
  expect(shown()).toEqual(expected);
});

it('tells its owner which tab was left and which one is open', async () => {
  const told = vi.fn();
  const scope: { tabActiveById?(index: number): void } = {};
  // A plain function, because the plugin passes the tab as `this`.
  function tell(this: HTMLElement, event: { type: string; scope?: unknown }): void {
    told(event.type, this.textContent, event.scope === scope);
  }
  $('#tabs').tessaline({ activate: tell, deactivate: tell, scope });
  expect(told).not.toHaveBeenCalled();
  await userEvent.click(find('li'));
  // The second click hits the open tab and raises no events.
  await userEvent.click(find('li'));
  expect(shown()).toEqual(['one']);
  scope.tabActiveById?.(1);
  // No tab has index 9, so the second tab stays open.
  scope.tabActiveById?.(9);
  expect(shown()).toEqual(['two']);
  expect(told.mock.calls).toEqual([
    ['tabdeactivate', 'C', true],
    ['tabactivate', 'A', true],
    ['tabdeactivate', 'A', true],
    ['tabactivate', 'B', true],
  ]);
});
