import { createPicture } from '../toolkit/base/picture';
import { setTip } from '../toolkit/tips/setTip';
import type { Dock } from './dock';
import type { DockSizes } from './dockPositions';

/** The classes of a dock's items, and what the dock shows. */
export interface DockKind {
  itemClass: string;
  holderClass: string;
  labelClass: string;
  /** Returns the classes of a picture. Those of links may differ. */
  pictureClasses(iconCls: string, isLink?: boolean): string;
  /** True if the dock shows the widgets that the user has closed. */
  holdsWidgets: boolean;
  /** A further class of the strip. */
  stripClass?: string;
  /** The height of the strip. Without it the strip is as high as the arch. */
  stripHeight?: number;
  /** Sizes of this kind of dock. The settings of a dock win over them. */
  sizes?: Partial<DockSizes>;
  /** The strip is so many pixels narrower than the owner. */
  ownerMargin: number;
}

/** An icon that runs a handler. The dock sets the last two members. */
export interface DockIcon {
  itemId: string;
  label?: string;
  /** Replaces the label. */
  tip?: string;
  /** By default the item id. */
  iconCls?: string;
  hidden?: boolean;
  /** The position of the icon's workspace. The first one is open at the start. */
  myTabIndex?: number;
  /** Runs with these settings as `this`. */
  handler?(): void;
  catalog?: Dock;
  show?(): void;
}

/** A link to another page. */
export interface DockLink {
  text?: string;
  tip?: string;
  /** Names the picture if there is no image. */
  itemId?: string;
  imagePath?: string;
  url?: string;
  target?: string;
}

/** The element of an icon, which callers find by its item id. They use these members. */
export type IconElement = HTMLElement & {
  catalog: Dock;
  itemId: string;
  show(): void;
  setLabel(label: string): void;
};

function createLabel({ labelClass }: DockKind, text = ''): HTMLElement {
  const label = document.createElement('span');
  label.className = labelClass;
  // A long text is cut off at its own end, whatever the direction of the page.
  label.dir = 'auto';
  label.textContent = text;
  return label;
}

export function createIcon(dock: Dock, icon: DockIcon): IconElement {
  const { kind, showTitle, vOrient } = dock;
  const { itemId, hidden = false, iconCls = itemId, label: name = '', tip = name } = icon;
  const button = document.createElement('button');
  const label = createLabel(kind);
  button.type = 'button';
  button.id = itemId;
  button.dataset.itemId = itemId;
  button.className = `${kind.itemClass} ${kind.holderClass}`;
  button.hidden = hidden;
  const parts = [createPicture(kind.pictureClasses(iconCls)), label];
  button.append(...(['top', 'bottom'].includes(vOrient) ? parts : parts.reverse()));
  const setLabel = (text: string) => {
    // Names the icon for screen readers, also where the dock shows no labels.
    button.ariaLabel = text;
    if (showTitle !== true) return;
    label.textContent = text;
    setTip(button, text);
  };
  setLabel(tip);
  const show = () => dock.show(itemId);
  return Object.assign(button, { catalog: dock, itemId, show, setLabel });
}

const webProtocols = ['http:', 'https:'];

export function createLink({ kind, showTitle }: Dock, link: DockLink, id: string): HTMLElement {
  const { text, tip = text, itemId = '', imagePath, url = '#', target = '_blank' } = link;
  const anchor = document.createElement('a');
  anchor.id = id;
  anchor.className = kind.itemClass;
  anchor.href = url;
  // Addresses of other kinds could run code.
  if (!webProtocols.includes(anchor.protocol)) anchor.href = '#';
  anchor.target = target;
  anchor.rel = 'noopener';
  if (showTitle === true) setTip(anchor, tip);
  const picture = imagePath
    ? Object.assign(document.createElement('img'), { alt: '', src: imagePath })
    : createPicture(kind.pictureClasses(itemId, true));
  anchor.append(picture, createLabel(kind, text));
  return anchor;
}
