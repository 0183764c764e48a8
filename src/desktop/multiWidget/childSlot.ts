import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';
import type { WidgetOwner } from '../widgets/owner';
import type { OneChildLayout } from './oneChild';
import { passToOwner } from './passCalls';

interface SlotSettings extends PanelSettings {
  metadata: ChildWidget;
  myTab: OneChildLayout;
  /** The methods that pass calls of the child on to the owner. */
  passes: Exclude<keyof WidgetOwner, 'getToolsMap'>[];
}

/**
 * The panel for one child. It is empty until the user opens the child, which is destroyed after the user has left it.
 */
export class ChildSlot extends Panel {
  declare metadata: ChildWidget;
  declare myTab: OneChildLayout;
  declare passes: SlotSettings['passes'];

  constructor(settings: SlotSettings) {
    super(settings);
  }

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), layout: 'fit' };
  }

  override initComponent(): void {
    const { myTab, passes } = this;
    // A child that the user has left exists a moment longer, and must not report its tools any more.
    passToOwner(this, passes, () => myTab.layout.getActiveChild() === this);
    super.initComponent();
    this.on('activate', () => myTab.tabSelectionHandler(this));
    this.on('deactivate', () => myTab.tabDeSelectionHandler(this));
  }
}
