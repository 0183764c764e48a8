import { stringToBoolean } from '#core/values/flags';
import { isEmpty } from '#core/values/kinds';
import type { FormContainerConfig } from '#forms/contract/container';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { Item } from '../toolkit/base/container';
import { Window } from '../toolkit/windows/window';
import { FrameworkWindow, type FrameworkWindowSettings } from '../windows/frameworkWindow';
import { focusWhenDrawn } from './focusWhenDrawn';
import type { FrameControls } from './frameControls';
import './formWindow.css';

interface Settings extends FrameworkWindowSettings {
  controls: FrameControls;
}

/** Shows a form with its buttons, which stay in sight while the form scrolls. */
class FormWindow extends FrameworkWindow {
  declare controls: FrameControls;

  constructor(settings: Settings) {
    super(settings);
  }

  /** The tools come ready-made, so the classes below don't know that one of them closes the window. */
  override initComponent(): void {
    super.initComponent();
    this.closable = true;
  }

  /** Gives the focus to the first field, not to a button. */
  override focus(): void {
    Window.prototype.focus.call(this);
  }

  /** Escape does the same as the close tool, which may ask before typed values are lost. */
  override leave(): void {
    this.controls.leave();
  }
}

const isWholePage = ({ fullScreenInd }: FormContainerConfig): boolean =>
  stringToBoolean(
    isEmpty(fullScreenInd) ? systemPreferences.getWindowFullScreenInd() : fullScreenInd,
  );

/** Opens the window of a container, in front of all others. */
export function openFormWindow(controls: FrameControls, config: FormContainerConfig): FormWindow {
  const { itemId, title, width, height, formObj } = config;
  const window = new FormWindow({
    ...controls.settings,
    controls,
    itemId,
    cls: isWholePage(config) ? 'vq-form-window vq-form-page' : 'vq-form-window',
    rawTitle: title,
    width: Number(width) || undefined,
    height: Number(height) || undefined,
    // Windows that open later don't close a modal one.
    modal: true,
    items: formObj.getFormView() as unknown as Item,
  });
  focusWhenDrawn(formObj, window);
  window.show();
  return window;
}
