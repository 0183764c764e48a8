/*
 * Lays out the given components in a row and adds two buttons that scroll the body by a set number
 * of pixels. After a layout or a resize, the panel compares the width of its content with its own
 * and marks itself with a class if the content is wider.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import { createScrollButton } from '../../toolkit/base/scrollButton';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import './buttonScrollingPanel.css';

export interface ButtonScrollingPanelSettings extends PanelSettings {
  scrollCmp?: Item | Item[];
  /** The number of pixels for each press of a button. */
  amountOfxScroll?: number;
}

/** Shows components in a row. If they don't fit, the row scrolls, and has two buttons for that. */
export class ButtonScrollingPanel extends Panel {
  scrollCmp?: Item | Item[];
  amountOfxScroll?: number;

  constructor(settings?: ButtonScrollingPanelSettings) {
    super(settings);
  }

  /**
   * Both keys come after the base result, so they replace a layout or items found there.
   */
  protected override derive(settings: ButtonScrollingPanelSettings): object {
    return { ...super.derive(settings), layout: 'row', items: settings.scrollCmp };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element, body, amountOfxScroll } = this;
    element.classList.add('vq-scroll-panel');
    const back = createScrollButton(this, body, 'back', amountOfxScroll);
    const on = createScrollButton(this, body, 'on', amountOfxScroll);
    element.append(back, on);
  }

  override initEvents(): void {
    super.initEvents();
    // The method is passed unbound and reads its elements from this, so the event has to call it
    // with the panel as this.
    this.on('afterlayout', this.checkRoom);
    this.on('resize', this.checkRoom);
  }

  /**
   * Five components of 100 px in a panel of 300 px set the class, as 500 > 300. At 520 px it goes
   * again.
   */
  private checkRoom(): void {
    const { element, body } = this;
    element.classList.toggle('vq-scrolls', body.scrollWidth > element.clientWidth);
  }
}

registerType('buttonscrollpanel', ButtonScrollingPanel);
publish('vq.panel.ButtonScrollingPanel', ButtonScrollingPanel);
