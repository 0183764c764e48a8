import { ownTaps } from '#kit/document/gestures/ownTaps';
import { Component, type ComponentSettings } from '../toolkit/base/component';
import { createPicture } from '../toolkit/base/picture';
import { setTip } from '../toolkit/tips/setTip';
import './icon.css';

export interface IconSettings extends ComponentSettings {
  label?: string;
  iconCls?: string;
  /** The icon stands for what is on show. */
  isCurrent?: boolean;
  handler?(this: Icon, event: Event): void;
}

/** The kinds of icons differ in these classes. Themes know them. */
export interface IconClasses {
  holder: string;
  picture: string;
  label: string;
}

/** A button that stands for a widget or a workspace. */
export abstract class Icon extends Component {
  declare label?: string;
  declare iconCls?: string;
  declare isCurrent?: boolean;
  declare handler?: (event: Event) => void;
  declare private picture: HTMLElement;
  declare private text: HTMLElement;

  constructor(settings?: IconSettings) {
    super(settings);
  }

  protected abstract get classes(): IconClasses;

  /** Is as much of the label as the icon has room for. */
  protected get shownLabel(): string {
    return this.label ?? '';
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const button = document.createElement('button');
    button.type = 'button';
    this.element = button;
    this.picture = createPicture('');
    this.text = document.createElement('span');
    // A long text loses its own end, whatever the direction of the page.
    this.text.dir = 'auto';
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    const isOwnTap = ownTaps();
    this.listen(this.element, 'click', (event) => {
      if (isOwnTap(event)) this.handler?.(event);
    });
  }

  /** Shows the present label and picture. */
  override update(): void {
    if (this.rendered) this.writeContent();
  }

  setLabel(label: string): void {
    this.label = label;
    this.update();
  }

  /** A template of the caller's own takes the place of picture and label. */
  protected override writeContent(): void {
    const { element, picture, text, classes, label = '' } = this;
    element.classList.add('vq-place-icon', classes.holder);
    element.ariaLabel = label;
    element.ariaCurrent = this.isCurrent ? 'true' : null;
    setTip(element, label);
    if (this.tpl) {
      super.writeContent();
      return;
    }
    picture.className = `vq-picture ${classes.picture}`;
    text.className = `vq-icon-label ${classes.label}`;
    text.textContent = this.shownLabel;
    element.replaceChildren(picture, text);
  }
}
