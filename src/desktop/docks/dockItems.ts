import { createPicture } from '../toolkit/base/picture';
import { setTip } from '../toolkit/tips/setTip';
import type { Dock } from './dock';
import type { DockSizes } from './dockPlaces';

/** The docks differ in the classes of their items, and in what they show. */
export interface DockKind {
  itemClass: string;
  holderClass: string;
  labelClass: string;
  pictureClasses(iconCls: string): string;
  /** The dock shows the widgets that the user has closed. */
  holdsWidgets: boolean;
  /** The strip has this class besides. */
  stripClass?: string;
  /** Without this the strip is as high as the arch. */
  stripHeight?: number;
  /** The settings of a dock win over these. */
  sizes?: Partial<DockSizes>;
  /** The strip is narrower than the owner by so many pixels. */
  ownerMargin: number;
}

/** An icon runs its handler. The dock gives it the last two members. */
export interface DockIcon {
  itemId: string;
  label?: string;
  iconCls?: string;
  hidden?: boolean;
  /** The icon of the workspace at this position. The first one is open at the start. */
  myTabIndex?: number;
  /** Runs on these settings. */
  handler?(): void;
  catalog?: Dock;
  show?(): void;
}

/** A link leads to another page. */
export interface DockLink {
  text?: string;
  tip?: string;
  imagePath?: string;
  url?: string;
  target?: string;
}

/** Callers find an icon on the page by its item id, and use these members of its element. */
export type IconElement = HTMLElement & {
  catalog: Dock;
  itemId: string;
  show(): void;
  setLabel(label: string): void;
};

function createLabel({ labelClass }: DockKind, text = ''): HTMLElement {
  const label = document.createElement('span');
  label.className = labelClass;
  // A long text loses its own end, whatever the direction of the page.
  label.dir = 'auto';
  label.textContent = text;
  return label;
}

export function createIcon(dock: Dock, icon: DockIcon): IconElement {
  const { kind, showTitle } = dock;
  const { itemId, hidden = false, iconCls = '' } = icon;
  const button = document.createElement('button');
  const label = createLabel(kind);
  button.type = 'button';
  button.id = itemId;
  button.dataset.itemId = itemId;
  button.className = `${kind.itemClass} ${kind.holderClass}`;
  button.hidden = hidden;
  button.append(createPicture(kind.pictureClasses(iconCls)), label);
  const setLabel = (text: string) => {
    // The icon keeps its name where the dock shows no labels.
    button.ariaLabel = text;
    if (showTitle !== true) return;
    label.textContent = text;
    setTip(button, text);
  };
  setLabel(icon.label ?? '');
  const show = () => dock.show(itemId);
  return Object.assign(button, { catalog: dock, itemId, show, setLabel });
}

const webProtocols = ['http:', 'https:'];

export function createLink({ kind, showTitle }: Dock, link: DockLink, id: string): HTMLElement {
  const { text, tip = text, imagePath, url = '#', target = '_blank' } = link;
  const anchor = document.createElement('a');
  anchor.id = id;
  anchor.className = kind.itemClass;
  anchor.href = url;
  // An address of another kind could run code.
  if (!webProtocols.includes(anchor.protocol)) anchor.href = '#';
  anchor.target = target;
  anchor.rel = 'noopener';
  if (showTitle === true) setTip(anchor, tip);
  const image = document.createElement('img');
  image.alt = '';
  if (imagePath) image.src = imagePath;
  anchor.append(image, createLabel(kind, text));
  return anchor;
}
