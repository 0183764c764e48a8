/*
 * Checks that asking for an element with a widget id starts that widget and puts it on the page.
 * The layer and app classes are looked up on `vq.lib` at the time of the call, so each test
 * decides whether a binding is there, and they are reset afterwards.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { standIn } from '#test/standIn';
import { LOGGER } from '../log/logger';
import { vq } from '../root';
import './templateWidget';

afterEach(() => {
  vq.lib.layer = undefined;
  vq.lib.app = standIn(undefined);
});

it('starts the widget in an element of its own, then shows it in the page', () => {
  const started: unknown[] = [];
  vq.lib.layer = class {
    constructor(readonly config: { eleType: string; class: string }) {}
    getLayer() {
      const element = document.createElement(this.config.eleType);
      element.className = this.config.class;
      return element;
    }
  } as unknown as typeof vq.lib.layer;
  vq.lib.app = class {
    constructor(config: { elem: Element }) {
      // Both values are noted during construction, because the element is connected later. The
      // expected `false` fixes that order: start first, then insert.
      started.push(config.elem.className, config.elem.isConnected);
    }
  } as unknown as typeof vq.lib.app;
  const baseElemToAppend = document.body.appendChild(document.createElement('section'));
  vq.util.element.getElement({ WIDGET_ID: 'W1', baseElemToAppend });
  vq.util.element.getElement({ WIDGET_ID: '', baseElemToAppend });
  expect(baseElemToAppend.innerHTML).toBe(
    '<div class="templateWidget"><div class="W1_TEMPLATE"></div></div>',
  );
  expect(started).toEqual(['W1_TEMPLATE', false]);
});

it('only logs while no binding is loaded', () => {
  const log = vi.spyOn(LOGGER, 'warn').mockImplementation(() => {});
  const baseElemToAppend = document.createElement('section');
  vq.util.element.getElement({ WIDGET_ID: 'W1', baseElemToAppend });
  // Without a layer class there is one warning, and the section stays without children.
  expect([log.mock.calls.length, baseElemToAppend.childElementCount]).toEqual([1, 0]);
});
