import { vq } from '#core/root';
import { registerBuilder } from '../shell/builders';
import { Tabs } from '../toolkit/tabs/tabs';
import type { WidgetContainer } from '../widgets/widgetContainer';
import { keepInput } from './keepInput';
import type { LayoutBox, LayoutPanel } from './layouts';

declare global {
  interface VqLib {
    getExtTabLayoutContainer: typeof buildTabLayouts;
  }
}

/** Shows the layouts of a workspace one at a time. */
export class TabLayouts extends Tabs implements LayoutBox {
  protected override derive(settings: object): object {
    return { ...super.derive(settings), activeTab: 0, cls: 'layoutTab vq-layout-wrapper-tab' };
  }

  override initComponent(): void {
    super.initComponent();
    keepInput(this);
  }

  override getActiveTab(): LayoutPanel | undefined {
    return super.getActiveTab() as LayoutPanel | undefined;
  }

  /** Opens the first layout again, which then shows its widgets. */
  renderWidgets(): void {
    const [first] = this.items;
    if (!first) return;
    if (first === this.getActiveTab()) this.getActiveTab()?.renderWidgets();
    else this.setActiveTab(first);
  }

  removeWidgets(): void {
    this.getActiveTab()?.removeWidgets();
  }

  getWidgetContainer(): WidgetContainer | undefined {
    return this.getActiveTab()?.items[0] as WidgetContainer | undefined;
  }
}

/**
 * Makes the layouts, without a strip of tabs if another part of the page opens them. Business code replaces this
 * function, so it isn't a class.
 */
export const buildTabLayouts = (settings?: { hideHeader?: boolean }): TabLayouts =>
  new TabLayouts(settings?.hideHeader ? { headerCfg: { cls: 'hide-header' } } : {});

registerBuilder({ COMPONENT: 'LAYOUT_CONTAINER', LAYOUT: 'TAB' }, buildTabLayouts);
vq.lib.getExtTabLayoutContainer = buildTabLayouts;
