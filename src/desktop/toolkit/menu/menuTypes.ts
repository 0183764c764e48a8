import type { Component, ComponentSettings } from '../base/component';
import type { Container, ContainerSettings } from '../base/container';

export interface MenuItemSettings extends ComponentSettings {
  text?: string;
  iconCls?: string;
  menu?: MenuSettings | MenuItemSettings[] | MenuLike;
  /** The menu stays open after a click. */
  staysOpen?: boolean;
  /** Runs on the item, unless there is a scope. */
  handler?(item: Component, event: Event): unknown;
}

export interface MenuSettings extends ContainerSettings {
  /** Off: a form in the menu keeps the keys. */
  keys?: boolean;
  /** The menu is destroyed when it hides. */
  once?: boolean;
}

/** Buttons, fields and tabs open menus through these members. */
export interface MenuLike extends Container {
  /** Opens beside an element, the element of an id, or at a point of the page. */
  showAt(place: Element | string | { left: number; top: number }, anchors?: string): void;
  hide(): void;
}
