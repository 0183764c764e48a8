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

/** The layout around the panel. */
interface Index extends Panel {
  loadWidget(widgetId: string): Widget;
  mergeBottomBarButtons(ofChild?: ButtonSettings[]): BarItem[];
  showBottomBarButtons(items: BarItem[]): void;
}

/** Shows the chosen child, and passes calls between it and the layout. */
export class ChildPanel extends Panel {
  override owner?: Index;
  /** The child widget, which grids search for here. */
  widgetInPanel?: Widget;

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
    // Removes the buttons of the last child, which would act on a widget that has gone.
    this.showBottomBarButtons();
    showChild(this, () => {
      this.widgetInPanel = owner.loadWidget(widgetId);
      return this.widgetInPanel;
    });
    // A child whose view was already there has reported its tools and buttons before it was added here.
    this.widgetInPanel?.mv.updateOwner?.();
  }

  showBottomBarButtons(ofChild?: ButtonSettings[]): void {
    const { owner } = this;
    owner?.showBottomBarButtons(owner.mergeBottomBarButtons(ofChild));
  }
}
