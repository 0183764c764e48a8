import '../../toolkit/layouts/flowLayouts';
import type { ButtonSettings } from '../../toolkit/buttons/button';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { Widget } from '../../widgets/widget';
import { showChild } from '../childWidget';
import type { FrameTools } from '../passCalls';
import { passToOwner, passToWidget } from '../passCalls';
import '../childSlot.css';
import type { BarItem } from './mergeButtons';

/** The panel stands in a layout with these. */
interface Index extends Panel {
  loadWidget(widgetId: string): Widget;
  mergeBottomBarButtons(ofChild?: ButtonSettings[]): BarItem[];
  showBottomBarButtons(items: BarItem[]): void;
}

/** Shows the chosen child, and stands for it to all around. */
export class ChildPanel extends Panel {
  declare owner?: Index;
  /** Grids look here for the widget that they stand in. */
  declare widgetInPanel?: Widget;

  protected override derive(settings: PanelSettings): object {
    return {
      ...super.derive(settings),
      region: 'center',
      header: false,
      cls: 'indexedPanel vq-child-place',
      layout: 'fit',
    };
  }

  override initComponent(): void {
    passToOwner(this, ['showToolIcon']);
    passToWidget(this, () => this.items[0] as FrameTools | undefined);
    super.initComponent();
  }

  loadWidgetInPanel(widgetId: string): void {
    const { owner } = this;
    if (!owner) return;
    // The buttons of the last child would do their work on what is no longer there.
    this.showBottomBarButtons();
    showChild(this, () => {
      this.widgetInPanel = owner.loadWidget(widgetId);
      return this.widgetInPanel;
    });
    // A child that has its view already has told of its tools and buttons before it came here.
    this.widgetInPanel?.mv.updateOwner?.();
  }

  showBottomBarButtons(ofChild?: ButtonSettings[]): void {
    const { owner } = this;
    owner?.showBottomBarButtons(owner.mergeBottomBarButtons(ofChild));
  }
}
