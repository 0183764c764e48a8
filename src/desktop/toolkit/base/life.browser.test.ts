import { afterEach, expect, test, vi } from 'vitest';
import { Class } from '#core/classes/class';
import { LOGGER } from '#core/log/logger';
import { Component, registerType } from './component';
import { byId } from './componentTable';
import { Container } from './container';

class Box extends Container {
  declare steps: string[];

  protected override derive() {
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
  await vi.waitFor(() => expect(steps.at(-1)).toBe('onResize'));
  expect(byId('crate')).toBe(box);
  const tick = vi.fn();
  box.every(1, tick);
  box.destroy();
  box.destroy();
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
  expect(container.element.textContent).toBe('AC');
  expect(error).toHaveBeenCalledTimes(2);
  expect(container.items).toHaveLength(3);
});

test('a container finds, adds, moves and removes children, drawn or not', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const first = new Container({ childType: 'component' });
  expect(first.getComponent(0)).toBeUndefined();
  expect(error.mock.calls).toEqual([['No Component is available']]);

  const second = new Container({ renderTo: document.body, childType: 'component' });
  const [b, c] = first.add({ itemId: 'B', html: 'B' }, { itemId: 'C', html: 'C' });
  first.insert(0, { itemId: 'A', html: 'A' });
  first.render(document.body);
  expect(first.element.textContent).toBe('ABC');
  expect([first.getComponent('B'), first.getComponent(2)]).toEqual([b, c]);
  const element = b?.element;
  second.add(b as Component);
  second.doLayout();
  expect([first.element.textContent, second.element.textContent]).toEqual(['AC', 'B']);
  expect(b?.element).toBe(element);
  expect(b?.findOwner('container')).toBe(second);
  first.remove('C');
  expect([c?.isDestroyed, first.element.textContent]).toEqual([true, 'A']);
  expect(error).toHaveBeenCalledOnce();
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
  const picture = ({ element }: Component) => element.outerHTML.replace(/id="[^"]+"/, '');
  expect(picture(early)).toBe(picture(late));
  expect(late.element.textContent).toBe('x');
});

test('an event names match in any case, can be refused, and single and delayed ones end', async () => {
  const box = new Component();
  const heard: string[] = [];
  const once = () => heard.push('once');
  box.on('nodeClick', once, undefined, { single: true });
  box.on('nodeclick', () => {
    throw new Error('Logged');
  });
  box.on('NODECLICK', () => false);
  box.on('nodeclick', () => heard.push('never'));
  box.on('late', () => heard.push('late'), undefined, { delay: 0 });
  vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  expect([box.fireEvent('nodeclick'), box.fireEvent('nodeClick')]).toEqual([false, false]);
  box.fireEvent('late');
  await vi.waitFor(() => expect(heard).toEqual(['once', 'late']));
  box.fireEvent('late');
  box.destroy();
  await new Promise((resolve) => setTimeout(resolve));
  expect(heard).toEqual(['once', 'late']);
});

test('screens extend a class of the toolkit with the class factory', () => {
  const Crate = Class(Container, {
    constructor(this: Container, settings: object) {
      Crate.$super.call(this, { ...settings, html: 'Crate' });
    },
  });
  const crate = new Crate({ renderTo: document.body });
  expect(crate.element.textContent).toBe('Crate');
});
