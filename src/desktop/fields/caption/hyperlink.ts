/*
 * Turns a `Caption` into a focusable link whose click or Enter key raises a form event. Both
 * routes meet in `handleClickEvent`. The text on screen can change later, but `getValue` keeps
 * answering with the text read at initialisation.
 */
import { publish } from '#core/registries/publish';
import { bundleText } from '#core/texts/bundleText';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { PageIds } from '#kit/document/elements/pageIds';
import { ownFieldTaps } from '#kit/document/gestures/ownFieldTaps';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { registerType } from '../../toolkit/base/component';
import { bundleOf } from '../base/markerRules';
import { Caption } from './caption';

/** Shows a link that leads nowhere. A click raises CLICK, and the form's handler does the work. */
export class Hyperlink extends Caption {
  /** Stays as it was at the start. */
  declare linkText: string;

  /**
   * A plain label wins over the key. With the key "SAVE" alone, the bundle is asked for
   * "LBL_SAVE", and if it has no text the link reads "?SAVE?".
   */
  override captionOf(item: ItemConfig): string {
    const { plainLbl, displayNmKey } = item;
    if (plainLbl || !displayNmKey) return htmlDecode(plainLbl);
    return bundleText(bundleOf(item), `LBL_${displayNmKey}`) || `?${displayNmKey}?`;
  }

  override initComponent(): void {
    super.initComponent();
    this.id = new PageIds(this).of(this.getName());
    // Has to follow the call to super, which sets the value that `text` depends on.
    this.linkText = this.text;
    this.addClass('wux-formfw-hyperlink');
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    // Without an address, the browser makes no link of it, nor lets the keyboard reach it.
    this.element = document.createElement('a');
    this.element.role = 'link';
    this.element.tabIndex = 0;
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    const isOwnTap = ownFieldTaps(this);
    this.listen(
      this.element,
      'click',
      everyTap((event) => {
        if (isOwnTap(event)) this.handleClickEvent();
      }),
    );
    // The browser turns Enter into a click only for a link with an address, so the key needs its
    // own listener.
    this.listen(this.element, 'keydown', ({ key }) => {
      if (key === 'Enter') this.handleClickEvent();
    });
  }

  /**
   * The check stands here so that it covers the mouse and the keyboard alike.
   */
  handleClickEvent(): void {
    if (!this.disabled) this.raiseFormEvent(VFEC.CLICK);
  }

  override getValue(): string {
    return this.linkText;
  }

  /**
   * Gives the raw value, without falling back to the label as `Caption` does.
   */
  override getScreenViewData(): unknown {
    return this.value;
  }
}

registerType('wux-hyperlink', Hyperlink);
publish('varnel.formElement.wuxHyperlink', Hyperlink);
