/*
 * Builds an icon button for a panel's title bar, sends its clicks to the handler from the settings
 * and keeps its visibility in the class `x-hidden`.
 */
import { runSafely } from '#core/log/runSafely';
import { createIconButton, nameButton } from '../base/iconButton';
import type { Panel } from './panel';
import type { ToolSettings } from './panelTypes';

/** A button in the title bar of a panel. */
export class Tool {
  readonly id: string;
  readonly element: HTMLButtonElement;

  constructor(
    private readonly panel: Panel,
    private readonly settings: ToolSettings,
  ) {
    // Without a `qtip` the id takes its place, so `{ id: 'close' }` gets the tip "close".
    const { id, qtip = id, iconCls = '', hidden, renderHidden } = settings;
    this.id = id;
    this.element = createIconButton(`x-tool x-tool-${id}`, iconCls, qtip);
    this.element.dataset.tool = id;
    this.setVisible(!hidden && !renderHidden);
    panel.listen(this.element, 'click', (event) => this.press(event));
  }

  setName(name: string): void {
    nameButton(this.element, name);
  }

  setVisible(isVisible: boolean): void {
    this.element.classList.toggle('x-hidden', !isVisible);
  }

  isVisible(): boolean {
    return !this.element.classList.contains('x-hidden');
  }

  private press(event: MouseEvent): void {
    const { panel, element, settings } = this;
    // The handler's `this` is `scope`, or the panel if that is null or undefined. Without a
    // handler a click does nothing.
    runSafely(() => settings.handler?.call(settings.scope ?? panel, event, element, panel, this));
  }
}
