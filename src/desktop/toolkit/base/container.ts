import { LOGGER } from '#core/log/logger';
import { isArray, isNumber, isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { createLayout, type Layout } from '../layouts/layout';
import { Component, type ComponentSettings, create, registerType } from './component';

/** A component, or the settings of one. Settings may have members of their own type besides. */
export type Item = Component | ComponentSettings | (ComponentSettings & Record<string, unknown>);

export interface ContainerSettings extends ComponentSettings {
  items?: Item | Item[];
  /** Settings for all children. Those of a child win. */
  defaults?: ComponentSettings | (ComponentSettings & Record<string, unknown>);
  /** The type of children whose settings have none. */
  childType?: string;
  /** A layout, or the name of one. */
  layout?: string | Layout;
  layoutConfig?: object;
  /** If false, a removed child isn't destroyed. */
  autoDestroy?: boolean;
  /** If true, hidden children are drawn, too. */
  drawAll?: boolean;
}

export type Visitor = (component: Component, ...given: unknown[]) => unknown;

export class Container extends Component {
  declare items: Component[];
  defaults?: ComponentSettings;
  childType?: string;
  declare layout: Layout;
  layoutConfig?: object;
  autoDestroy?: boolean;
  drawAll?: boolean;
  declare private hadChild: boolean;
  private isTelling?: boolean;

  constructor(settings?: ContainerSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    const given = this.items as Item | Item[] | undefined;
    this.items = [];
    this.hadChild = false;
    this.layout = createLayout(this.layout, this.layoutConfig);
    this.layout.setContainer(this);
    if (given) this.add(...[given].flat());
  }

  /** Returns a child by its position, its item id or itself. */
  getComponent(key: number | string | Component): Component | undefined {
    if (!this.hadChild) {
      LOGGER.error('No Component is available');
      return undefined;
    }
    if (isNumber(key)) return this.items[key];
    if (isString(key)) return this.items.find(({ itemId, id }) => (itemId ?? id) === key);
    return this.items.find((child) => child === key);
  }

  /** Adds components. Returns one for one, and a list for several. */
  add(items: Item[]): Component[];
  add(item: Item): Component | undefined;
  add(...items: Item[]): Component[];
  add(...given: (Item | Item[])[]): Component | Component[] | undefined {
    const added = given
      .flat()
      .map((item) => this.insert(this.items.length, item))
      .filter((child) => child !== undefined);
    return given.length === 1 && !isArray(given[0]) ? added[0] : added;
  }

  /**
   * Inserts a component. If it has another owner, it leaves that, and moves with its element and all that the user
   * has typed there.
   */
  insert(position: number, item: Item): Component | undefined {
    if (this.isDestroyed) return undefined;
    const child = this.lookupComponent(item);
    if (!child) return undefined;
    if (this.items.includes(child)) return child;
    if (!this.fireEvent('beforeadd', this, child, position)) {
      if (child !== item) child.destroy();
      return undefined;
    }
    if (child.owner !== this) child.owner?.remove(child, false);
    // The other owner may have refused to release it.
    if (child.owner && child.owner !== this) return undefined;
    this.items.splice(position, 0, child);
    this.hadChild = true;
    child.owner = this;
    this.fireEvent('add', this, child, position);
    return child;
  }

  remove(key: number | string | Component, destroy = this.autoDestroy !== false): void {
    const child = this.getComponent(key);
    if (!child || !this.fireEvent('beforeremove', this, child)) return;
    this.release(child);
    if (destroy) child.destroy();
    else if (child.element) $(child.element).detach();
  }

  removeAll(destroy?: boolean): void {
    for (const child of [...this.items]) this.remove(child, destroy);
  }

  /** Forgets a child that has been removed or destroyed. */
  release(child: Component): void {
    const position = this.items.indexOf(child);
    if (position < 0) return;
    this.items.splice(position, 1);
    child.owner = undefined;
    this.onRemove(child);
    this.fireEvent('remove', this, child);
  }

  onRemove(_child: Component): void {}

  /** Returns all components below whose property has the value. */
  find(property: string, value: unknown): Component[] {
    return this.findBy((component) => (component as never)[property] === value);
  }

  findBy(test: (component: Component) => unknown, scope: unknown = this): Component[] {
    const found: Component[] = [];
    this.cascade((component) => {
      if (component !== this && test.call(scope, component)) found.push(component);
    });
    return found;
  }

  /**
   * Visits this container and then all components below. If the visitor returns false, those below that component are
   * skipped.
   */
  cascade(visitor: Visitor, scope: unknown = this, given: unknown[] = []): void {
    if (visitor.call(scope, this, ...given) === false) return;
    for (const child of [...this.items]) {
      if (child instanceof Container) child.cascade(visitor, scope, given);
      else visitor.call(scope, child, ...given);
    }
  }

  /** Makes a child of one entry of `items`. */
  lookupComponent(item: Item): Component | undefined {
    if (item instanceof Component) return item;
    return create({ ...this.defaults, ...item, owner: this }, this.childType ?? 'panel');
  }

  /** Draws what is not drawn yet, and puts everything in order. It may be called again while it runs. */
  override doLayout(): void {
    if (!this.rendered || this.isDestroyed) return;
    this.layout.run();
    // A listener of "afterlayout" that lays out again gets no second event.
    if (this.isTelling) return;
    this.isTelling = true;
    this.fireEvent('afterlayout', this);
    this.isTelling = false;
  }

  protected override destroyChildren(): void {
    for (const child of [...this.items]) child.destroy();
  }
}

registerType('container', Container);
