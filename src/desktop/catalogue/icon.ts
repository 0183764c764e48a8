import { Component, type ComponentSettings } from '../toolkit/base/component';
import { createPicture } from '../toolkit/base/picture';
import { drawContent, setContent } from '../toolkit/base/setContent';
import { setTip } from '../toolkit/tips/setTip';
import './icon.css';

export interface IconSettings extends ComponentSettings {
  label?: string;
  iconCls?: string;
  /** True if the icon's workspace is on show. */
  isCurrent?: boolean;
  handler?(this: Icon, event: Event): void;
}

/** The classes by which the kinds of icons differ. Themes use them. */
export interface IconClasses {
  holder: string;
  picture: string;
  label: string;
}

/** A button for a widget or a workspace. */
export abstract class Icon extends Component {
  label?: string;
  iconCls?: string;
  isCurrent?: boolean;
  handler?: (event: Event) => void;
  declare private picture: HTMLElement;
  declare private text: HTMLElement;

  constructor(settings?: IconSettings) {
    super(settings);
  }

  protected abstract get classes(): IconClasses;

  /** The part of the label that fits the icon. */
  protected get shownLabel(): string {
    return this.label ?? '';
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const button = document.createElement('button');
    button.type = 'button';
    this.element = button;
    this.picture = createPicture('');
    this.text = document.createElement('span');
    // A long text is cut off at its own end, whatever the direction of the page.
    this.text.dir = 'auto';
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'click', (event) => this.handler?.(event));
  }

  /** Shows the current label and picture. */
  override update(): void {
    if (this.rendered) this.writeContent();
  }

  setLabel(label: string): void {
    this.label = label;
    this.update();
  }

  /** A template in the settings replaces picture and label. It gets both, and the whole label as its title. */
  protected override writeContent(): void {
    const { element, picture, text, classes, label = '' } = this;
    element.classList.add('vq-place-icon', classes.holder);
    element.ariaLabel = label;
    element.ariaCurrent = this.isCurrent ? 'true' : null;
    setTip(element, label);
    if (this.tpl) {
      const values = { label: this.shownLabel, title: label, iconCls: this.iconCls, ...this.data };
      setContent(element, drawContent(this.tpl, values));
      return;
    }
    picture.className = `vq-picture ${classes.picture}`;
    text.className = `vq-icon-label ${classes.label}`;
    text.textContent = this.shownLabel;
    element.replaceChildren(picture, text);
  }
}
