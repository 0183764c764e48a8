import { runSafely } from '#core/log/runSafely';
import { createPicture } from '../base/picture';
import { setTip } from '../tips/setTip';
import type { Panel } from './panel';
import type { ToolSettings } from './panelTypes';

/** A button in the title bar of a panel. */
export class Tool {
  readonly id: string;
  readonly element = document.createElement('button');

  constructor(
    private readonly panel: Panel,
    private readonly settings: ToolSettings,
  ) {
    const { id, qtip = id, iconCls = '', hidden } = settings;
    const { element } = this;
    this.id = id;
    element.type = 'button';
    element.className = `x-tool x-tool-${id}`;
    element.dataset.tool = id;
    element.append(createPicture(iconCls));
    this.setName(qtip);
    this.setVisible(!hidden);
    panel.listen(element, 'click', (event) => this.press(event));
  }

  /** The tip is also what a reader says. */
  setName(name: string): void {
    this.element.ariaLabel = name;
    setTip(this.element, name);
  }

  setVisible(isVisible: boolean): void {
    this.element.classList.toggle('x-hidden', !isVisible);
  }

  isVisible(): boolean {
    return !this.element.classList.contains('x-hidden');
  }

  private press(event: Event): void {
    const { panel, element, settings } = this;
    runSafely(() => settings.handler?.call(settings.scope ?? panel, event, element, panel, this));
  }
}
