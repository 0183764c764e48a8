import type { Point } from '#kit/document/gestures/followPointer';
import type { Component, ComponentSettings } from '../base/component';
import type { Container, ContainerSettings, Item } from '../base/container';

/** A menu, its settings or only its entries. */
export type GivenMenu = MenuLike | MenuSettings | Item[];

export interface MenuItemSettings extends ComponentSettings {
  text?: string;
  iconCls?: string;
  menu?: GivenMenu;
  /** The menu stays open after a click. */
  staysOpen?: boolean;
  /** Runs on the item, unless there is a scope. */
  handler?(item: Component, event: Event): unknown;
}

export interface MenuSettings extends ContainerSettings {
  /** Off: what stands in the menu, such as a form, keeps the keys. */
  keys?: boolean;
  /** The menu is destroyed when it hides. */
  once?: boolean;
}

/** Buttons, fields and tabs open menus through these members. */
export interface MenuLike extends Container {
  /** The entry that opens this menu. */
  parentItem?: Component;
  /** Is the menu from which all others of the chain have opened. */
  readonly outermost: MenuLike;
  /** Opens beside an element, the element of an id, or at a point of the page. */
  showAt(place: Element | string | Point, anchors?: string): void;
  /** Gives the focus back to what had it before the menu opened. */
  leaveFocus(): void;
}
