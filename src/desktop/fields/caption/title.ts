/*
 * Renders the text of a `Caption` as an `h3` element, created before the inherited rendering runs.
 */
import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import { Caption } from './caption';

const nonBreakingSpace = '\u00a0';

/** Shows a heading in a form. It keeps its line without a text, too. */
export class Title extends Caption {
  /**
   * An explicit `hidden` wins, even when false: `visibleInd` "N" hides the title only if `hidden`
   * is null or undefined.
   */
  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), hidden: item.hidden ?? item.visibleInd === 'N' };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('h3');
    this.element.className = 'x-form-title';
    super.onRender(parent, before);
  }

  protected override writeContent(): void {
    // An empty heading would collapse to no height, so a non-breaking space fills it.
    this.element.textContent = this.text || nonBreakingSpace;
  }
}

registerType('wux-title', Title);
publish('varnel.formElement.wuxTitle', Title);
