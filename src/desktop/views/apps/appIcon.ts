import { isSecondTap } from '#core/events/secondTap';
import { publish } from '#core/registries/publish';
import type { Flag } from '#core/values/flags';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { launchState } from '#kit/layouts/launchState';
import type { AppRecord } from '#metadata/holders/appContainers';
import { type Component, registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import './appIcon.css';

/** The mark on an icon, by which the user removes or chooses the app. */
type Mark = 'remove' | 'check' | 'none';

export interface AppIconSettings extends PanelSettings {
  label: string;
  md: AppRecord;
  /** By default a check box. */
  mark?: Mark;
  handler?(event: Event): void;
  addHandler?(event: Event, element: HTMLElement): void;
  /** Code that launches an app reads this, too. */
  scope?: { panel: Component; metadata: AppRecord };
  isFavouriteApp?: Flag;
  defaultSelectionReq?: unknown;
}

/** Themes use these classes. */
const usualLook = 'LayoutAppsContainerOpacNone';
const selectedLook = 'LayoutAppsContainerOpacVal';

/** Shows an app with its label. Scripts find the parts of its body by their order. */
export class AppIcon extends Panel {
  declare label: string;
  declare md: AppRecord;
  declare mark: Mark;
  declare checked: boolean;
  isFavouriteApp?: Flag;
  /** If set, the app opens together with its layout. */
  defaultSelectionReq?: unknown;

  constructor(settings: AppIconSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      header: false,
      cls: 'vq-app-icon',
      mark: 'check',
      checked: false,
    };
  }

  /** Runs at a click on the icon. */
  handler(_event: Event): void {}

  /** Runs at a click on the check box. */
  addHandler(_event: Event, _element: HTMLElement): void {}

  /** Runs when the user removes the app. */
  removeHandler(_event: Event): void {}

  override initEvents(): void {
    super.initEvents();
    this.listen(
      this.body,
      'click',
      everyTap((event) => this.onClick(event)),
    );
    this.listen(this.body, 'keydown', (event) => {
      const isPress = event.key === 'Delete' && !event.repeat;
      if (isPress && this.mark === 'remove') this.removeHandler(event);
    });
  }

  /** Shows the current label, icon and mark. */
  override update(): void {
    if (this.rendered) this.writeContent();
  }

  override focus(): void {
    this.control?.focus();
  }

  /** Opens the app, and marks it as the last one opened in its container. */
  open(): void {
    launchState.appClickHandler?.call(this, this.md);
    const container = this.findOwner(({ itemId }) => itemId === 'app-container');
    for (const icon of container?.findBy((one) => one instanceof AppIcon) ?? []) {
      (icon as AppIcon).showSelected(icon === this);
    }
  }

  protected override writeContent(): void {
    const { body, label, iconCls = '', mark, id } = this;
    const wrapper = mark === 'check' ? document.createElement('label') : createButton();
    const picture = document.createElement('span');
    const name = document.createElement('label');
    wrapper.className = `appicon-wrap ${usualLook}`;
    picture.className = `vq-picture ${iconCls}`;
    name.className = 'vq-app-name';
    name.textContent = label;
    wrapper.append(picture);
    if (mark !== 'none') picture.append(createMark(mark));
    body.replaceChildren(wrapper, name);
    const { control } = this;
    if (!control) return;
    // With this id the label names the control, and a click on it counts as one on the control.
    control.id = `${id}-control`;
    name.htmlFor = control.id;
    if (mark === 'remove') control.setAttribute('aria-keyshortcuts', 'Delete');
  }

  private get control(): HTMLButtonElement | HTMLInputElement | null {
    return this.body?.querySelector('button, input');
  }

  private showSelected(isSelected: boolean): void {
    const wrapper = this.body?.firstElementChild;
    wrapper?.classList.toggle(selectedLook, isSelected);
    if (wrapper) wrapper.ariaCurrent = isSelected ? 'true' : null;
  }

  private onClick(event: MouseEvent): void {
    const target = event.target as HTMLElement;
    if (this.mark !== 'check' && isSecondTap(event)) {
      // The label would pass the click on to the button, where it would count as a first one.
      event.preventDefault();
      return;
    }
    if (target.closest('.vq-app-remove')) this.removeHandler(event);
    else if (target.closest('.vq-app-check')) this.addHandler(event, target);
    else if (target.closest('.appicon-wrap')) this.handler(event);
  }
}

function createButton(): HTMLButtonElement {
  return Object.assign(document.createElement('button'), { type: 'button' });
}

/** The keyboard has its own key for removing an app, so only the pointer needs this mark. */
function createMark(mark: Exclude<Mark, 'none'>): HTMLElement {
  const element = document.createElement('span');
  element.className = `vq-app-${mark}`;
  if (mark === 'remove') element.ariaHidden = 'true';
  else element.append(Object.assign(document.createElement('input'), { type: 'checkbox' }));
  return element;
}

registerType('app-container-app-icon', AppIcon);
publish('varnel.appContainer.appIcon', AppIcon);
