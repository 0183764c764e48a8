/*
 * Draws one app of a record as a button with a picture and a name, and runs the app when it is
 * pressed. The settings carry the click data, which press hands to executeHandler as its `this`
 * after marking the app. The apps of one owner find each other through its items, so choosing one
 * takes the mark from the others.
 */
import { createPicture } from '../../toolkit/base/picture';
import { animate } from '../../toolkit/effects/animate';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { executeHandler, type RecordAppClick } from './recordAppClick';
import '../../catalogue/icon.css';
import './recordApp.css';

export interface RecordAppSettings extends PanelSettings {
  label: string;
  click: RecordAppClick;
}

const chosenClass = 'LayoutAppsContainerOpacVal';

/** A button for one app of a record. The widget shows it when all apps are there. */
export class RecordApp extends Panel {
  /**
   * Declared for the types only. A real field would be set to undefined once super(settings)
   * returns, and would lose what that call had stored.
   */
  declare label: string;
  declare click: RecordAppClick;
  declare private button: HTMLElement;

  constructor(settings: RecordAppSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), hidden: true, header: false, cls: 'contextapp-c' };
  }

  override afterRender(): void {
    super.afterRender();
    const button = document.createElement('button');
    this.button = button;
    button.type = 'button';
    button.className = 'vq-place-icon';
    const icon = document.createElement('span');
    icon.className = 'appicon-wrap LayoutAppsContainerOpacNone';
    icon.append(createPicture(`appicon-default ${this.iconCls}`));
    const label = document.createElement('span');
    label.className = 'div-ab-wrap vq-icon-label';
    label.textContent = this.label;
    button.append(icon, label);
    this.body.append(button);
    this.listen(button, 'click', (event) => this.press(event));
    // The first app starts as the chosen one. Later ones may not be rendered yet, so showChosen
    // skips those without a button.
    if (this.owner?.items[0] === this) this.choose();
  }

  override onShow(): void {
    super.onShow();
    animate(this.element, 'fadeIn');
  }

  /** Does what a click does. */
  press(event?: Event): void {
    this.choose();
    executeHandler.call(this.click, event, this.element, this);
  }

  /** Marks this app as the one on show. */
  private choose(): void {
    for (const other of this.owner?.items ?? []) {
      if (other instanceof RecordApp) other.showChosen(other === this);
    }
  }

  private showChosen(isChosen: boolean): void {
    const { button } = this;
    if (!button) return;
    button.ariaCurrent = isChosen ? 'true' : null;
    button.firstElementChild?.classList.toggle(chosenClass, isChosen);
  }
}
