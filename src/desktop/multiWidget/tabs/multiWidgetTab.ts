/*
 * Puts each child in a slot behind its own tab, builds the child when its tab opens and destroys
 * it when the user moves on. Tool flags and currency calls go from the child to the owner, and the
 * frame's tool calls come back to the child on show. Subclasses can change the layout name, the
 * titles and the passed calls by overriding methods that run during the set-up.
 */
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { Tabs } from '../../toolkit/tabs/tabs';
import type { WidgetOwner } from '../../widgets/owner';
import type { WidgetPanel } from '../../widgets/widget';
import { keepInput } from '../../workspaces/keepInput';
import { childName } from '../childNames';
import type { ChildSlot } from '../childSlot';
import { type LayoutName, registerWidgetLayout } from '../layouts';
import { OneChild, type OneChildLayout } from '../oneChild';
import { passToOwner, passToWidget } from '../passCalls';

/** The height of the strip of tabs. */
const strip = 29;

/** Shows each child of a multi-widget on a tab, and its tools in the frame. */
export class MultiWidgetTab extends Tabs implements OneChildLayout {
  declare childWidgets: ChildWidget[];
  applyParentHeight?: boolean;
  additionalConfig?: object;
  /** The key of the bundle with the names of children that have no views. */
  declare bundle: string;
  declare layoutName: LayoutName;
  declare showToolIcon: NonNullable<WidgetOwner['showToolIcon']>;
  declare protected child: OneChild;

  protected override derive(settings: PanelSettings): object {
    const bundle = VRB.getFWBundleKey();
    return { ...super.derive(settings), header: false, bundle, layoutName: 'TAB' };
  }

  override initComponent(): void {
    // Reads layoutName, which derive has set by now, so a subclass that derives another name has
    // its children created under that one.
    this.child = new OneChild(this, {
      name: this.layoutName,
      strip,
      passes: ['showToolIcon', 'setCurrency', 'showCurrencyInd'],
      error: 'issue in initiating apps',
    });
    this.passCalls();
    this.items = this.createItems();
    super.initComponent();
    keepInput(this);
  }

  createItems(): Component[] {
    return this.childWidgets.map((child) => this.child.createSlot(child, this.nameOf(child)));
  }

  getActiveChild(): WidgetPanel | undefined {
    return this.child.panel;
  }

  tabSelectionHandler(slot: ChildSlot): void {
    // The frame fits its height to the records of the child.
    this.child.open(slot, ({ mv }) => {
      // Added to each child as it is built, while the owner is looked up when the event fires.
      mv.on('resizeafterdatacall', (count) => this.owner?.fireEvent('resizeafterdatacall', count));
    });
  }

  tabDeSelectionHandler(slot: ChildSlot): void {
    // Clears the tool flags of the frame before the child is destroyed, so that no tools stay
    // behind for it.
    this.child.leave(slot);
  }

  updateHeight(height: number): void {
    // With a height of 500 the layout and its slots get 500, and the child on show gets 471, since
    // the tabs take 29.
    this.child.updateHeight(height);
  }

  protected nameOf(child: ChildWidget): string {
    return childName(child, this.bundle);
  }

  protected passCalls(): void {
    passToOwner(this, ['showToolIcon', 'setCurrency', 'showCurrencyInd']);
    passToWidget(this, () => this.getActiveChild());
  }
}

registerWidgetLayout('TAB', MultiWidgetTab);
publish('vq.widget.MultiWidgetTab', MultiWidgetTab);
