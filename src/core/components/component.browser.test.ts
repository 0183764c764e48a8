/*
 * Checks the life of a component in a real document, from its configuration through the ownership
 * of elements to its end. `Panel` adds its configured element as item 0 while the base constructor
 * is still running, so destroying a panel also takes that element off the page. The later tests
 * record steps in a list, because the order in which things end matters as much as the result.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { vq } from '../root';
import { Component } from './component';
import { CompManager } from './componentManager';

const addDiv = () => document.body.appendChild(document.createElement('div'));

class Panel extends Component {
  /**
   * `declare` creates no field. An ordinary one would be initialized after the base constructor,
   * and could wipe the element taken from the configuration.
   */
  declare elem: Element;

  override initialize() {
    this.addItem(this.elem);
  }
}

afterEach(() => {
  // The hook is shared by all tests, and one of them replaces it.
  vq.util.removeElement = undefined;
  document.body.replaceChildren();
});

it('takes over its configuration before it initializes, and has an id', () => {
  const elem = addDiv();
  // The configured `items` are applied first and then replaced by an empty list, so the element
  // added in `initialize` is the sole item.
  const panel = new Panel({ elem, id: 'p1', items: ['not an item'] });
  expect([panel.id, panel.getItem(0), panel.items.length]).toEqual(['p1', elem, 1]);
  expect(new Component().id).not.toBe(new Component().id);
});

it('leads from an element to its component, however the element was given', () => {
  const component = new Component();
  const [plain, layered, inSet, inChild] = [addDiv(), addDiv(), addDiv(), addDiv()];
  const child = new Panel({ elem: inChild });
  component.addItem(plain);
  component.addItem({ getLayer: () => layered });
  component.addItem({ 0: inSet, length: 1 });
  component.addItem(child);
  expect([plain, layered, inSet, child].map((item) => item.parentCt === component)).toEqual(
    Array(4).fill(true),
  );
  // A child component is linked to its container, but its elements keep pointing to the child
  // itself.
  expect(inChild.parentCt).toBe(child);
  // Without the `destroy` flag, the child is merely released and its element stays on the page.
  // The elements of the other items are removed.
  component.removeAll();
  expect([...document.body.children]).toEqual([inChild]);
  component.setCmp(plain);
  expect(component.getCmp()).toBe(plain);
});

it('ends in order: it leaves its container, then its children go, then it tells its end', () => {
  const steps: string[] = [];
  const panel = new Panel({ elem: addDiv(), id: 'p2' });
  const child = new Panel({ elem: addDiv() });
  const container = new Component();
  // The container is told `false`, as the panel is already ending and must not be destroyed from
  // there again.
  container.remove = (component, destroy) => steps.push(`left ${component === panel} ${destroy}`);
  panel.parentCt = container;
  panel.addItem(child);
  child.on('destroy', () => steps.push('child destroyed'));
  panel.on('beforedestroy', () => steps.push('beforedestroy'));
  panel.on('destroy', () => steps.push('destroy'));
  CompManager.registerCmp('p2', panel);

  panel.destroy();
  // The listeners are gone by now, so this adds no step. The second `destroy` returns early
  // because `hasEnded` is stored outside the component and outlasts its members.
  panel.raiseEvent('destroy');
  panel.destroy();
  expect(steps).toEqual(['beforedestroy', 'left true false', 'child destroyed', 'destroy']);
  expect(CompManager.getCmp('p2')).toBeUndefined();
  expect({ ...panel }).toEqual({ listeners: {}, events: [] });
  expect(document.body.children.length).toBe(0);
});

it('ends once when the removal of its element asks for its end again', () => {
  const panel = new Panel({ elem: addDiv() });
  const [before, after] = [vi.fn(), vi.fn()];
  panel.on('beforedestroy', before);
  panel.on('destroy', after);
  vq.util.removeElement = (element) => {
    // At this point `hasEnded` is still false, since the clean-ups run after the items are
    // removed. It is `isEnding` that stops this inner call.
    panel.destroy();
    element.remove();
  };
  panel.destroy();
  expect([before, after].map((listener) => listener.mock.calls.length)).toEqual([1, 1]);
});

it('runs its clean-ups once, the latest first, even when one of them throws', () => {
  const component = new Component({ name: 'list' });
  const steps: unknown[] = [];
  // Reading "list" here proves that the clean-ups run before the component forgets its members.
  component.own(() => steps.push(Reflect.get(component, 'name')));
  component.own(() => {
    throw new Error('The store is gone.');
  });
  component.own(() => steps.push('latest'));
  component.on('destroy', () => steps.push('destroy'));
  component.destroy();
  component.destroy();
  // The owner has ended, so this clean-up runs at once instead of waiting for an end that will not
  // come again.
  component.own(() => steps.push('too late'));
  expect(steps).toEqual(['latest', 'list', 'destroy', 'too late']);
});

it('drops the callbacks that come after its end', () => {
  const component = new Component();
  const draw = vi.fn();
  const answer = component.whileAlive(draw);
  answer('first');
  expect(component.hasEnded).toBe(false);
  component.destroy();
  // The wrapper looks at `hasEnded` when it is called, not when it is made, so an answer that was
  // requested earlier is dropped too.
  answer('second');
  expect([component.hasEnded, draw.mock.calls]).toEqual([true, [['first']]]);
});
