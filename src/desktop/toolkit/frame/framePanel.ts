import { frameworkText } from '#core/texts/frameworkText';
import { framedAddress } from '#kit/document/frames/framedAddress';
import { pageFrame } from '#kit/document/frames/pageFrame';
import { registerType } from '../base/component';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import './framePanel.css';

export interface FramePanelSettings extends PanelSettings {
  /** The address of the page that shows first. */
  src?: string;
  /** The name of the page for screen readers. */
  frameTitle?: string;
  /** Shown until a page has loaded. */
  loadingMsg?: string;
}

/** Shows another page inside this one. */
export class FramePanel extends Panel {
  src?: string;
  frameTitle?: string;
  loadingMsg?: string;

  constructor(settings?: FramePanelSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), header: false, cls: 'vq-frame-panel' };
  }

  override afterRender(): void {
    super.afterRender();
    this.open(true);
  }

  /** Shows the page of an address. Without one, the last page loads again. */
  setSrc(address = this.src, isMasked = true): void {
    this.src = address;
    if (this.rendered) this.open(isMasked);
  }

  /**
   * Makes a new frame for each page: the old one would not load the same address again when it names a part of the
   * page. Without a mask, the page before shows until the next one has loaded.
   */
  private open(isMasked: boolean): void {
    const address = framedAddress(this.src);
    if (isMasked && address) this.mask(this.loadingMsg ?? frameworkText('LOADING_MSG'));
    const frames = [...this.body.children];
    for (const frame of isMasked ? frames : frames.slice(1)) frame.remove();
    const { frameTitle: title, name, autoScroll } = this;
    const scrolling = autoScroll === false ? 'no' : undefined;
    const page = pageFrame(address || 'about:blank', { class: 'vq-frame', title, name, scrolling });
    const finish = () => {
      page.previousElementSibling?.remove();
      this.unmask();
    };
    page.addEventListener('load', finish);
    this.body.append(page);
    if (page instanceof HTMLAnchorElement) finish();
  }
}

registerType('framepanel', FramePanel);
