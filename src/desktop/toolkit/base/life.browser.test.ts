/*
 * Builds components and containers in a real browser and checks the promises that other code
 * relies on, from the first step of a component to its end. The small classes declared here
 * override single steps, to record them, to fail in them or to start a layout in the middle of
 * one. Most tests compare what the objects say with what the page shows, since the two can drift
 * apart. The page body and the spies on the logger are shared, so both are reset after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Class } from '#core/classes/class';
import { LOGGER } from '#core/log/logger';
import { whenRemoved } from '#kit/document/elements/removal';
import { Panel } from '../panel/panel';
import { Component, registerType } from './component';
import { byId } from './componentTable';
import { Container } from './container';

/**
 * Writes each step into a list before it passes the call on, so an entry marks the beginning of a
 * step, ahead of the event that follows it.
 */
class Box extends Panel {
  /**
   * With `declare` no field is created here. A plain field could be reset to undefined once the
   * base constructor returns, after steps have already been recorded.
   */
  declare steps: string[];

  protected override derive() {
    // These are defaults. A `steps` array in the settings wins, which lets the first test collect
    // the steps and the events in one list.
    return { steps: [], hidden: false, cls: 'box' };
  }

  override initComponent(): void {
    this.steps.push('initComponent');
    super.initComponent();
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.steps.push('onRender');
    super.onRender(parent, before);
  }

  override afterRender(): void {
    this.steps.push('afterRender');
    super.afterRender();
  }

  override onResize(): void {
    this.steps.push('onResize');
  }

  override onDestroy(): void {
    this.steps.push('onDestroy');
  }
}

registerType('box', Box);

afterEach(() => {
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('a component lives in fixed steps, and what it started ends with it', async () => {
  const steps: string[] = [];
  const note = (name: string) => () => void steps.push(name);
  const events = ['beforerender', 'render', 'afterrender', 'afterlayout', 'beforedestroy'];
  const box = new Box({
    id: 'crate',
    steps,
    plugins: [{ init: note('plug-in') }],
    listeners: Object.fromEntries([...events, 'destroy'].map((name) => [name, note(name)])),
    renderTo: document.body,
  } as object);
  // The size is reported some time after the drawing, so the test waits for it. Destroying the box
  // earlier would lose this step.
  await vi.waitFor(() => expect(steps.at(-1)).toBe('onResize'));
  expect(byId('crate')).toBe(box);
  const tick = vi.fn();
  // The timer starts and the box is destroyed in the same run of code, so not even one tick may
  // come through.
  box.every(1, tick);
  box.destroy();
  // A second call must change nothing, and a timer asked for after the end must not start. The 20
  // milliseconds give both timers the time to show up if they were alive.
  box.destroy();
  box.every(1, tick);
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(steps).toEqual([
    'initComponent',
    'plug-in',
    'beforerender',
    'onRender',
    'render',
    'afterRender',
    'afterrender',
    'afterlayout',
    'onResize',
    'beforedestroy',
    'onDestroy',
    'destroy',
  ]);
  // The table and the page let go of the component, but the object keeps its id for code that
  // still holds it.
  expect([byId('crate'), document.querySelector('#crate'), box.id]).toEqual([
    undefined,
    null,
    'crate',
  ]);
  expect([box.signal.aborted, tick.mock.calls.length]).toEqual([true, 0]);
});

test('a child that fails to draw and one of an unknown type leave their neighbours alone', () => {
  class Broken extends Component {
    override onRender(): void {
      throw new Error('No ink');
    }
  }
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const container = new Container({
    childType: 'component',
    items: [{ html: 'A' }, new Broken(), { xtype: 'balloon' }, { html: 'C' }],
    renderTo: document.body,
  });
  // The broken child and the unknown type are logged once each, which makes two errors. Three
  // items remain, because the broken child was created before it failed, while nothing was ever
  // created for "balloon".
  expect(container.element.textContent).toBe('AC');
  expect(error).toHaveBeenCalledTimes(2);
  expect(container.items).toHaveLength(3);
});

test('a container finds, adds, moves and removes children, drawn or not', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // This container has no `renderTo`, so its children are first added and reordered without any
  // elements.
  const first = new Container({ childType: 'component' });
  expect(first.getComponent(0)).toBeUndefined();
  // Asking an empty container for a child is logged. It is the one error of this test, as the last
  // line checks.
  expect(error.mock.calls).toEqual([['No Component is available']]);

  const second = new Container({ renderTo: document.body, childType: 'component' });
  const [b, c] = first.add({ itemId: 'B', html: 'B' }, { itemId: 'C', html: 'C' });
  first.insert(0, { itemId: 'A', html: 'A' });
  first.render(document.body);
  expect(first.element.textContent).toBe('ABC');
  // A child is found by its `itemId` or by its position. C is at 2 because A was inserted before
  // B.
  expect([first.getComponent('B'), first.getComponent(2)]).toEqual([b, c]);
  const element = b?.element;
  // Adding a child that has an owner moves it. Its element goes along and isn't drawn again, so
  // whatever holds on to that element stays valid.
  second.add(b as Component);
  second.doLayout();
  expect([first.element.textContent, second.element.textContent]).toEqual(['AC', 'B']);
  expect(b?.element).toBe(element);
  expect(b?.findOwner('container')).toBe(second);
  first.remove('C');
  // Removing a child also destroys it, unlike moving it.
  expect([c?.isDestroyed, first.element.textContent]).toEqual([true, 'A']);
  expect(error).toHaveBeenCalledOnce();
});

test('a child stays where it is when its container or the new one refuses the move', () => {
  const [first, second] = [new Container(), new Container()];
  const child = first.add(new Component({ id: 'guest' })) as Component;
  first.on('beforeremove', () => false);
  second.add(child);
  // The old container is asked before anything changes, so after a refusal both lists and the
  // owner are as before.
  expect([first.items, second.items, child.owner]).toEqual([[child], [], first]);
  second.on('beforeadd', () => false);
  expect(second.add({ xtype: 'component', id: 'stranger' })).toBeUndefined();
  second.destroy();
  expect(second.add({ xtype: 'component', id: 'stranger' })).toBeUndefined();
  // Neither a refused component nor one offered to a destroyed container may stay in the table,
  // where it would occupy its id.
  expect(byId('stranger')).toBeUndefined();
});

test('a layout pass inside another one ends, and draws what has come in between', () => {
  class Eager extends Component {
    override onRender(parent: HTMLElement, before: Node | null): void {
      // This asks for a layout while the owner is in the middle of one. Starting over at once
      // would draw this child again, and so on without end.
      this.owner?.doLayout();
      super.onRender(parent, before);
    }
  }
  const container = new Container({ childType: 'component', items: new Eager({ html: 'A' }) });
  container.on('afterlayout', () => {
    // The check of the length adds B just once. The layout asked for below it must still draw B,
    // though it is requested from within the end of another pass.
    if (container.items.length < 2) container.add({ html: 'B' });
    container.doLayout();
  });
  container.render(document.body);
  expect(container.element.textContent).toBe('AB');
});

test('a class may change its id or give it back for a new one', () => {
  class Named extends Component {
    override initComponent(): void {
      this.itemId = this.id;
      // The id changes after the settings are applied, so the table has to follow. With the name
      // "DATE_1" the component is found under that. Without a name the id becomes empty, and the
      // component gets a new one, while "W1" lives on as its `itemId`.
      this.id = this.name ?? '';
    }
  }
  const [changed, emptied] = [new Named({ name: 'DATE_1' }), new Named({ id: 'W1' })];
  expect([changed.id, byId('DATE_1')]).toEqual(['DATE_1', changed]);
  expect([emptied.itemId, byId(emptied.id)]).toEqual(['W1', emptied]);
  expect(emptied.id).toBeTruthy();
});

test('sizes and scrolling that stand in the style hold until others are set', () => {
  const style = 'width: 50px; overflow: hidden';
  const component = new Component({ style, height: 20, renderTo: document.body });
  component.setHeight(30);
  // The new height replaces the 20 pixels of the settings, and the width and the overflow from the
  // style text survive.
  expect(component.element.getAttribute('style')).toMatch(/width: 50px;.*hidden;.*height: 30px/);
  component.setWidth(60);
  component.setAutoScroll(true);
  expect([component.getWidth(), component.getHeight()]).toEqual([60, 30]);
  expect(component.element.style.overflow).toBe('auto');
  // For "y" the computed pair reads across first, then down, so only the vertical direction
  // scrolls.
  expect(component.setAutoScroll('y').element.style.overflow).toBe('hidden auto');
});

test('a listener hears the size of a component that has long been drawn, and each new one', async () => {
  const component = new Component({ width: 200, height: 50, renderTo: document.body });
  // Two frames let the first report of the size pass before anyone listens. The listener must then
  // be told the current size although nothing changes.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
  const heard = vi.fn();
  component.on('resize', heard);
  await vi.waitFor(() => expect(heard.mock.calls).toEqual([[component, 200, 50]]));
  component.element.style.width = '300px';
  await vi.waitFor(() => expect(heard.mock.calls.slice(1)).toEqual([[component, 300, 50]]));
});

test('code that works on earlier content hears that it has gone', () => {
  const component = new Component({ html: '<p><b>May</b></p>', renderTo: document.body });
  const gone = vi.fn();
  // The watched element lies inside the paragraph that is replaced, so the news has to reach
  // deeper than the direct children.
  whenRemoved(component.element.querySelector('b') as Element, gone);
  component.update('June');
  expect([gone.mock.calls.length, component.element.textContent]).toEqual([1, 'June']);
});

test('what is set before the drawing and after it gives one picture', () => {
  const settings = { html: '<b>x</b><script>1</script>', width: 80, cls: 'one' };
  const early = new Component(settings);
  early.addClass('two');
  early.hide();
  early.disable();
  early.render(document.body);
  const late = new Component({ ...settings, renderTo: document.body });
  late.addClass('two');
  late.hide();
  late.disable();
  // Ids are generated and differ between the two, so they are cut out before the comparison.
  const picture = ({ element }: Component) => element.outerHTML.replace(/id="[^"]+"/, '');
  expect(picture(early)).toBe(picture(late));
  // The script is gone along with its text, since a text given as `html` is cleaned.
  expect(late.element.textContent).toBe('x');
});

test('an event names match in any case, can be refused, and single and delayed ones end', async () => {
  const box = new Component();
  const heard: string[] = [];
  // `push` returns the new length, here 1. Only false refuses an event, so the later listeners
  // still run.
  const once = () => heard.push('once');
  box.on('nodeClick', once, undefined, { single: true });
  box.on('nodeclick', () => {
    throw new Error('Logged');
  });
  box.on('NODECLICK', () => false);
  box.on('nodeclick', () => heard.push('never'));
  box.on('late', () => heard.push('late'), undefined, { delay: 0 });
  vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // In the first round "once" is heard, the error is logged, and false stops the round before
  // "never". The second round differs only in that the single listener is gone.
  expect([box.fireEvent('nodeclick'), box.fireEvent('nodeClick')]).toEqual([false, false]);
  box.fireEvent('late');
  await vi.waitFor(() => expect(heard).toEqual(['once', 'late']));
  // The delayed listener is still waiting when the box is destroyed, so this second "late" must
  // not be heard.
  box.fireEvent('late');
  box.destroy();
  await new Promise((resolve) => setTimeout(resolve));
  expect(heard).toEqual(['once', 'late']);
});

test('screens extend a class of the toolkit with the class factory', () => {
  const Crate = Class(Container, {
    constructor(this: Container, settings: object) {
      // The caller's settings are copied and extended, so `renderTo` still reaches the container.
      Crate.$super.call(this, { ...settings, html: 'Crate' });
    },
  });
  const crate = new Crate({ renderTo: document.body });
  expect(crate.element.textContent).toBe('Crate');
});
