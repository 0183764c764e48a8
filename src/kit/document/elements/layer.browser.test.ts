/*
 * Checks that a layer turns its configuration into an element and that a click on it raises a
 * single event. The constructor takes two members out of the object it is given and applies the
 * others to the element, so the tests also look at what is left of the configuration.
 */
import { expect, it, vi } from 'vitest';
import { Observable } from '#core/events/observable';
import { DocumentLayer } from './layer';

it('builds the element that its configuration tells of', () => {
  const config = {
    eleType: 'div',
    parent: new Observable(),
    class: 'content-left',
    'data-layout-id': 'L1',
    style: { width: '50%' },
    html: '<b>Orders</b>',
    listeners: '',
  };
  const layer = new DocumentLayer(config);
  const element = layer.getLayer();
  expect(element.outerHTML).toBe(
    '<div class="content-left" data-layout-id="L1" style="width: 50%;"><b>Orders</b></div>',
  );
  expect(element.isConnected).toBe(false);
  expect(layer.parent).toBe(config.parent);
  expect(config).not.toHaveProperty('eleType');
  // The first layer has deleted `eleType` from this same object, so a second one built from it
  // makes no element.
  expect(new DocumentLayer(config).getLayer()).toBeUndefined();
  element.click();

  const outer = new DocumentLayer({ eleType: 'ul', html: element });
  expect([...outer.getLayer().children]).toEqual([element]);
});

it('a click raises the event named last', () => {
  const raise = vi.spyOn(widgetListener, 'raiseEvent');
  const parent = new Observable();
  const opened = vi.fn();
  parent.on('open', opened);
  const config = {
    eleType: 'a',
    parent,
    listeners: 'select',
    attachEventParam: { widgetID: 'W1' },
  };
  const layer = new DocumentLayer(config);
  const element = layer.getLayer();
  expect(config).not.toHaveProperty('attachEventParam');
  // The extra members are set by the click handler, so before the first click the element has none
  // of them.
  expect(element).not.toHaveProperty('widgetID');
  element.click();
  expect(raise.mock.calls).toEqual([['select', element]]);
  expect(element).toHaveProperty('widgetID', 'W1');
  // `raise` assigns `onclick` anew, so the second click reaches only `parent`, and the count for
  // `widgetListener` stays at one.
  layer.raise('open');
  element.click();
  expect(raise).toHaveBeenCalledOnce();
  expect(opened.mock.calls).toEqual([[element]]);
});
