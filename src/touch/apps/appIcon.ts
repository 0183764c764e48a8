import type { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import { decode } from '#core/values/encoding';
import { isArray, isEmpty, isFunction, isString } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { DocumentLayer } from '#kit/document/elements/layer';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { pictureAddress } from '#kit/files/pictureAddress';
import type { AppRecord } from '#metadata/holders/appContainers';
import './appIcon.css';

declare global {
  interface VqLib {
    /** The modules of the touch views add their classes here. */
    view?: VqTouchViews;
  }
  interface VqTouchViews {
    icon?: typeof AppIcon;
  }
}

/** One line of a name, which is no key of the bundle. */
interface NameLine {
  APP_DISPLAY_NM_KEY?: string;
  /** Any value gives the line a style of its own. */
  CLASS?: unknown;
}

/** The entries of a record's menu have icons too. */
export interface IconRecord extends Omit<AppRecord, 'APP_TYPE' | 'APP_DISPLAY_NM_KEY'> {
  /** "HEADER" is for a picture with a text beside it. Without a type there is no icon. */
  APP_TYPE?: string;
  APP_DISPLAY_NM_KEY?: string | NameLine[];
  BUNDLE_KEY?: string;
  /** Added to the app's id in the id of the element. */
  idSuffix?: string;
  ICON_IMAGE_PATH?: string;
  ICON_HOVER_IMAGE_PATH?: string;
  /** "Y" puts the text of a header's icon into a bubble. */
  BUBBLE_TEXT?: string;
}

interface IconSettings {
  /** Gets the taps, if it has a handler for them. */
  parentElem?: unknown;
  iconlistener?: string;
  /** A text holds the record as JSON. */
  icondata: IconRecord | string;
  additionalClass?: string;
  /** "APP" marks the apps that the user has added. */
  viewType?: string;
}

const createButton = (className: string, ...content: Element[]): HTMLElement =>
  element('button', { class: className, type: 'button' }, ...content);

/** Draws the icon with which the user opens an app, or chooses from a record's menu. */
export class AppIcon {
  readonly iconConfigData: IconRecord;
  readonly bundleKey: string;
  readonly parentElem: unknown;
  readonly iconListener: string;
  readonly viewType: string;
  readonly additionalClass: string;
  iconObject?: DocumentLayer;

  constructor({
    parentElem,
    iconlistener = '',
    icondata,
    additionalClass = '',
    viewType = '',
  }: IconSettings) {
    this.iconConfigData = isString(icondata) ? decode(icondata) : icondata;
    this.bundleKey = this.iconConfigData.BUNDLE_KEY || VRB.getFWBundleKey();
    this.parentElem = parentElem;
    this.iconListener = iconlistener;
    this.viewType = viewType;
    this.additionalClass = additionalClass;
    this.createIconControl();
  }

  createIconControl(): void {
    const { APP_TYPE } = this.iconConfigData;
    if (APP_TYPE === 'HEADER') this.createHeaderIcon();
    else if (APP_TYPE) this.createDashBoardIcon();
  }

  createDashBoardIcon(): void {
    const { APP_ID, APP_CSS_CLASS = '', APP_DISPLAY_NM_KEY, idSuffix = '' } = this.iconConfigData;
    this.iconObject = new DocumentLayer({
      eleType: 'div',
      id: `${APP_ID}${idSuffix}`,
      class: `x-app-icon ${APP_CSS_CLASS} ${this.additionalClass}`.trim(),
    });
    const icon = this.iconObject.getLayer();
    this.followPointer(icon);
    icon.append(
      ...this.createMarks(),
      element('div', { class: 'contextapp-icon' }),
      element('div', { class: 'contextapp-glassyicon' }),
    );
    if (isEmpty(APP_DISPLAY_NM_KEY)) return;
    // A tap anywhere on the icon counts. The button is for the keyboard.
    icon.append(createButton('contextapp-name', ...this.createNames('span', 'contextapp-label')));
    icon.addEventListener(
      'click',
      onFirstTap((evt) => this.tellOwner({ evt, appDetails: this.iconConfigData })),
    );
  }

  createHeaderIcon(): void {
    const { APP_ID, APP_CSS_CLASS = '', APP_DISPLAY_NM_KEY, BUBBLE_TEXT } = this.iconConfigData;
    this.iconObject = new DocumentLayer({ eleType: 'span', class: 'header-app-icon' });
    const imageClass = `x-app-icon ${APP_CSS_CLASS}`.trim();
    const image = element('img', { class: imageClass, id: APP_ID, alt: '' });
    const button = element('button', { type: 'button' }, image);
    button.addEventListener(
      'click',
      onFirstTap((event) => this.tellOwner(event)),
    );
    this.iconObject.addLayer(button);
    const isBubble = String(BUBBLE_TEXT).trim().toUpperCase() === 'Y';
    const names = isArray(APP_DISPLAY_NM_KEY)
      ? this.createNames('div')
      : this.createNames('span', isBubble ? 'bubbletext typeF' : undefined);
    button.ariaLabel = names.map(({ textContent }) => textContent).join(' ');
    if (!button.ariaLabel.trim()) return;
    this.iconObject.addLayer(element('span', { class: 'header-app-name' }, ...names));
  }

  getIconControlDOM(): HTMLElement | undefined {
    return this.iconObject?.getLayer();
  }

  /** A name is a key of the bundle, or a list of lines that are shown as they are. */
  private createNames(tag: 'div' | 'span', className?: string): HTMLElement[] {
    const { APP_TYPE, APP_DISPLAY_NM_KEY: name = '' } = this.iconConfigData;
    if (!isArray(name)) {
      return [element(tag, { class: className }, nameInBundle(this.bundleKey, name))];
    }
    return name.map((line) => {
      const marks = 'CLASS' in line ? 'username typeE' : undefined;
      const lineClass = APP_TYPE === 'HEADER' ? 'typeE' : marks;
      return element(tag, { class: lineClass }, line.APP_DISPLAY_NM_KEY ?? '');
    });
  }

  private createMarks(): HTMLElement[] {
    if (this.viewType !== 'APP') return [];
    if (this.iconConfigData.IS_FAV_APP !== 'Y')
      return [element('span', { class: 'defaultAppImg' })];
    const cross = createButton('cross');
    cross.ariaLabel = frameworkText('LBL_REMOVE', 'Remove');
    return [cross, element('span', { class: 'favAppImg' })];
  }

  private followPointer(icon: HTMLElement): void {
    const { ICON_IMAGE_PATH, ICON_HOVER_IMAGE_PATH } = this.iconConfigData;
    if (isEmpty(ICON_HOVER_IMAGE_PATH)) return;
    const show = (path?: string) => () => {
      icon.style.background = `url(${JSON.stringify(pictureAddress(path))}) no-repeat`;
    };
    icon.addEventListener('mouseenter', show(ICON_HOVER_IMAGE_PATH));
    icon.addEventListener('mouseleave', show(ICON_IMAGE_PATH));
  }

  private tellOwner(given: unknown): void {
    const owner = this.parentElem as Partial<Observable> | undefined;
    if (isFunction(owner?.raiseEvent)) owner.raiseEvent(this.iconListener, given);
  }
}

publish('vq.lib.view.icon', AppIcon);
