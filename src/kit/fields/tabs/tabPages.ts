/*
 * Keeps two parallel lists, the heads and the pages of the tabs, in which the same index means the
 * same tab. Adding and removing therefore change both lists, then let the strip rearrange itself
 * and measure again whether the heads fit. A tap on a head goes through the strip to the callback
 * of the owner, which decides whether to call open.
 */
import { focusQuietly } from '#core/events/quietFocus';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { tabLabelOf } from '#forms/tabs/tabSettings';
import { element } from '../../document/element';
import { sizeWatcher } from '../../document/elements/sizeWatcher';
import { $ } from '../../document/jquery';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { TabStrip } from '../../responsive/tabStrip';
import type { Field } from '../base/field';
import './tabPages.css';

/** Draws a head and a page for each tab. Where the heads don't fit side by side, each stands above its page. */
export class TabPages {
  readonly holder = element('div', { class: 'vq-tabs' });
  readonly pages: HTMLElement;
  private readonly heads = element('ul', { class: 'resp-tabs-list' });
  private readonly strip: TabStrip;
  private width = 0;

  constructor(
    private readonly panel: Field,
    choose: (index: number) => void,
  ) {
    this.pages = element('div', {
      id: panel.pageIds.of(`${panel.itemId}_CONTAINER`),
      class: 'resp-tabs-container',
    });
    this.pages.parentCt = panel;
    const layer = element('div', { class: 'respTabListLayer' }, this.heads);
    this.holder.append(layer, this.pages);
    this.strip = new TabStrip(panel, this.holder, { onChoose: choose });
    sizeWatcher(panel, () => this.followWidth()).observe(this.holder);
  }

  /** Returns the page, which is still empty. */
  add(tab: ItemConfig): HTMLElement {
    const { pageIds } = this.panel;
    const headId = pageIds.of(`${tab.formId}_CHILD_LIST`);
    const label = element('span');
    // A label may contain markup, so it passes through cleanMarkup before innerHTML parses it.
    label.innerHTML = cleanMarkup(tabLabelOf(tab));
    this.heads.append(element('li', { id: headId }, label));
    const page = element('div', {
      id: pageIds.of(`${tab.formId}_INNER_PANEL`),
      class: 'vq-tabs__page',
      role: 'tabpanel',
      'aria-labelledby': headId,
    });
    this.pages.append(page);
    this.strip.arrange();
    this.fit();
    return page;
  }

  remove(index: number): void {
    // Removal through jQuery also drops the handlers and data that jQuery keeps for these
    // elements.
    $([this.heads.children[index], this.pages.children[index]] as Element[]).remove();
    this.strip.arrange();
    this.fit();
  }

  open(index: number): void {
    this.strip.open(index);
  }

  /** The next step is read from its start, also by a screen reader, which says its name first. */
  readFromStart(index: number): void {
    const page = this.pages.children[index] as HTMLElement;
    // A div takes focus from a script only with a tabindex, and -1 keeps it out of the Tab key
    // order.
    page.tabIndex = -1;
    focusQuietly(page);
    this.heads.children[index]?.scrollIntoView({ block: 'nearest' });
  }

  setEnabled(index: number, isEnabled: boolean): void {
    this.heads.children[index]?.setAttribute('aria-disabled', String(!isEnabled));
  }

  isEnabled(index: number): boolean {
    // A head counts as enabled until setEnabled has marked it otherwise.
    return this.heads.children[index]?.getAttribute('aria-disabled') !== 'true';
  }

  private followWidth(): void {
    const { clientWidth } = this.holder;
    // Switching the layout can change the height of the holder and wake the watcher again. Only a
    // new width calls for another measurement.
    if (clientWidth === this.width) return;
    this.width = clientWidth;
    this.fit();
  }

  private fit(): void {
    const { holder, heads } = this;
    // The heads are measured without the accordion class, so that an earlier result doesn't
    // influence the new one. Heads that need 700 pixels in a list 600 wide bring the class back.
    holder.classList.remove('onlyAccordion');
    holder.classList.toggle('onlyAccordion', heads.scrollWidth > heads.clientWidth);
  }
}
