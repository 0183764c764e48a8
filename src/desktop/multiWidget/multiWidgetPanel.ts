import { Menu } from '../toolkit/menu/menu';
import { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';
import type { MultiViewHeader } from '../widgets/header/headerTypes';
import type { WidgetOwner } from '../widgets/owner';
import type { ToolFlags } from '../widgets/tools/toolTable';
import type { WidgetPanel } from '../widgets/widget';
import type { MultiWidgetLayout } from './layouts';
import { passToOwner, passToWidget } from './passCalls';
import './multiWidget.css';

/** The panel of a multi-widget, which stands between its frame and its layout. */
export class MultiWidgetPanel extends Panel implements WidgetPanel {
  mwc?: MultiWidgetLayout;
  isParentPortlet?: boolean;
  applyParentHeight?: boolean;
  titleText?: string;
  private menu?: Menu;

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), header: false, layout: 'fit' };
  }

  override initComponent(): void {
    passToOwner(this, ['showBottomBarButtons', 'setCurrency', 'showCurrencyInd']);
    passToWidget(this, () => this.mwc);
    super.initComponent();
    this.own(() => this.menu?.destroy());
  }

  /** Also sets the title of the frame, unless that belongs to another widget around this one. */
  override setTitle(title: string): void {
    super.setTitle(title);
    if (this.isParentPortlet !== false) (this.owner as WidgetOwner | undefined)?.setTitle?.(title);
  }

  /** Never collapses the frame, which only happens at the start, and not when the user opens a child. */
  showToolIcon(flags: ToolFlags): void {
    const frame = this.owner as WidgetOwner | undefined;
    frame?.showToolIcon?.({ ...flags, INIT_COLLAPSED: false });
  }

  /** Makes the menu again for each opening, since its entries depend on the view. */
  getSwitchMenu(): Menu | undefined {
    const { mwc } = this;
    const header = mwc?.getActiveChild?.()?.mvh as MultiViewHeader | undefined;
    const entries = mwc?.getSwitchMenu?.(header);
    this.menu?.destroy();
    // Leaves out the last entry, which is a separator.
    this.menu = entries && new Menu({ once: true, items: entries.slice(0, -1) });
    return this.menu;
  }
}
