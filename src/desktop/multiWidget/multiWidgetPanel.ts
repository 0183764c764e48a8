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

/** Stands for a multi-widget in its frame, between that and the layout. */
export class MultiWidgetPanel extends Panel implements WidgetPanel {
  declare mwc?: MultiWidgetLayout;
  declare isParentPortlet?: boolean;
  declare applyParentHeight?: boolean;
  declare titleText?: string;
  declare private menu?: Menu;

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), header: false, layout: 'fit' };
  }

  override initComponent(): void {
    passToOwner(this, ['showBottomBarButtons', 'setCurrency', 'showCurrencyInd']);
    passToWidget(this, () => this.mwc);
    super.initComponent();
    this.own(() => this.menu?.destroy());
  }

  /** Inside another widget, the frame around both has the title of that. */
  override setTitle(title: string): void {
    super.setTitle(title);
    if (this.isParentPortlet !== false) (this.owner as WidgetOwner | undefined)?.setTitle?.(title);
  }

  /** The frame is closed at the start or not at all, never by a child that the user opens. */
  showToolIcon(flags: ToolFlags): void {
    const frame = this.owner as WidgetOwner | undefined;
    frame?.showToolIcon?.({ ...flags, INIT_COLLAPSED: false });
  }

  /** The menu is made for one opening, since its entries depend on the view. */
  getSwitchMenu(): Menu | undefined {
    const { mwc } = this;
    const header = mwc?.getActiveChild?.()?.mvh as MultiViewHeader | undefined;
    const entries = mwc?.getSwitchMenu?.(header);
    this.menu?.destroy();
    // The last entry is a separator, after which others could follow.
    this.menu = entries && new Menu({ once: true, items: entries.slice(0, -1) });
    return this.menu;
  }
}
