import { frameworkText } from '#core/texts/frameworkText';
import { framedAddress } from '#kit/document/framedAddress';
import { registerType } from '../base/component';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import './framePanel.css';

export interface FramePanelSettings extends PanelSettings {
  /** Is the address of the page that shows first. */
  src?: string;
  /** Names the page for those who can't see it. */
  frameTitle?: string;
}

/** Shows another page inside this one. */
export class FramePanel extends Panel {
  declare src?: string;
  declare frameTitle?: string;
  declare frameElement: HTMLIFrameElement;

  constructor(settings?: FramePanelSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), header: false, cls: 'vq-frame-panel' };
  }

  override afterRender(): void {
    super.afterRender();
    this.frameElement = document.createElement('iframe');
    this.frameElement.className = 'vq-frame';
    this.frameElement.title = this.frameTitle ?? '';
    this.frameElement.name = this.name ?? '';
    if (this.autoScroll === false) this.frameElement.scrolling = 'no';
    this.listen(this.frameElement, 'load', () => this.unmask());
    this.open(true);
  }

  /** Shows the page of an address. Without one, the last page loads again. */
  setSrc(address = this.src, isMasked = true): void {
    this.src = address;
    if (this.rendered) this.open(isMasked);
  }

  /** A frame that stays would not load the same address again when it names a part of the page. */
  private open(isMasked: boolean): void {
    const address = framedAddress(this.src);
    if (isMasked && address) this.mask(frameworkText('LOADING_MSG'));
    this.frameElement.remove();
    this.frameElement.src = address || 'about:blank';
    this.body.append(this.frameElement);
  }
}

registerType('framepanel', FramePanel);
