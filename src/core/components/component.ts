import { Observable } from '../events/observable';
import { type Layer, needs } from '../needs';
import { vq } from '../root';
import { apply } from '../values/copy';
import { id } from '../values/ids';
import { isValidDOMObject } from '../values/kinds';
import { CompManager } from './componentManager';

/** An element, something that holds elements, or another component. */
export type Item = (Element | Layer | ArrayLike<Element> | Component) & { parentCt?: Component };

declare global {
  interface Element {
    /** The component to which the element belongs. Forms use this to find their fields. */
    parentCt?: Component;
  }
  interface VqCore {
    Component: typeof Component;
  }
}

/** Returns the elements of an item. A component has none here, because it removes its own. */
export function elementsOf(item: Item): Element[] {
  if (item instanceof Component) return [];
  if (isValidDOMObject(item)) return [item];
  return 'getLayer' in item ? [item.getLayer()] : Array.from(item);
}

/**
 * The base class of everything that a binding draws. It is an observable that owns items and clean-ups. Its constructor
 * runs before the fields of a subclass are set, so subclasses set them in `initialize`. Only required ones need `declare`.
 */
export class Component extends Observable {
  declare id: string;
  declare items: Item[];
  parentCt?: Component;
  declare private mainElement: unknown;
  /** True from the start of `destroy`, while the items still exist. */
  isEnding?: boolean;

  constructor(config?: object) {
    super(config);
  }

  override construct(config?: object): void {
    super.construct();
    apply(this, config);
    this.id ??= id();
    this.items = [];
    this.initialize?.(config);
  }

  /** Builds the component's elements. */
  initialize?(config?: object): void;

  /** Removes one child component. Only some containers offer it. */
  remove?(component: Component, destroy: boolean): void;

  /** Item 0 is by convention the component's own root element. */
  addItem(item: Item): void {
    this.items.push(item);
    item.parentCt = this;
    for (const element of elementsOf(item)) element.parentCt = this;
  }

  getItem(index: number): Item | undefined {
    return this.items[index];
  }

  removeAll(destroy = false): void {
    for (const item of this.items?.splice(0) ?? []) {
      if (item instanceof Component) {
        if (destroy) item.destroy();
        else item.parentCt = undefined;
      } else for (const element of elementsOf(item)) needs.removeElement(element);
    }
  }

  setCmp(element: unknown): void {
    this.mainElement = element;
  }

  getCmp() {
    return this.mainElement;
  }

  /** Tells the label whether its field is for input ("N") or only for display ("S"). */
  setEleType(type: 'N' | 'S', config: { eleType?: string }): void {
    config.eleType = type;
  }

  override destroy(): void {
    // Removing the elements may call destroy a second time.
    if (this.isEnding || this.hasEnded) return;
    this.isEnding = true;
    this.raiseEvent('beforedestroy');
    this.parentCt?.remove?.(this, false);
    this.removeAll(true);
    // The clean-ups run while the component still has its members.
    this.endOwned();
    this.raiseEvent('destroy');
    this.purgeListeners();
    CompManager.removeCmp(this.id);
    this.forgetMembers();
  }
}

vq.core.Component = Component;
