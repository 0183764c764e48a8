import type { Point } from '#kit/document/gestures/followPointer';
import type { Component, ComponentSettings } from '../base/component';
import type { Container, ContainerSettings, Item } from '../base/container';

/** A menu, its settings or only its entries. */
export type GivenMenu = MenuLike | MenuSettings | Item[];

export interface MenuItemSettings extends ComponentSettings {
  text?: string;
  iconCls?: string;
  menu?: GivenMenu;
  /** If true, the menu stays open after a click. */
  staysOpen?: boolean;
  /** Runs with the item as `this`, unless there is a scope. */
  handler?(item: Component, event: Event): unknown;
}

export interface MenuSettings extends ContainerSettings {
  /** If false, the content of the menu, such as a form, handles the keys. */
  keys?: boolean;
  /** If true, the menu is destroyed when it hides. */
  once?: boolean;
}

/** The members by which buttons, fields and tabs open menus. */
export interface MenuLike extends Container {
  /** The entry that opens this menu. */
  parentItem?: Component;
  /** The first menu of the chain from which this one was opened. */
  readonly outermost: MenuLike;
  /** Opens beside an element, the element with an id, or at a point of the page. */
  showAt(target: Element | string | Point, anchors?: string): void;
  /** Returns the focus to the element that had it before the menu opened. */
  leaveFocus(): void;
}
