import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';
import type { WidgetOwner } from '../widgets/owner';
import type { OneChildLayout } from './oneChild';
import { passToOwner } from './passCalls';

interface SlotSettings extends PanelSettings {
  metadata: ChildWidget;
  myTab: OneChildLayout;
  /** The place hands these calls of its child on. */
  passes: Exclude<keyof WidgetOwner, 'getToolsMap'>[];
}

/** Is empty until the user turns to its child, which ends when he turns away. */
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
    // The child that was left still stands for a moment, and may report its tools only now.
    passToOwner(this, passes, () => myTab.layout.getActiveChild() === this);
    super.initComponent();
    this.on('activate', () => myTab.tabSelectionHandler(this));
    this.on('deactivate', () => myTab.tabDeSelectionHandler(this));
  }
}
