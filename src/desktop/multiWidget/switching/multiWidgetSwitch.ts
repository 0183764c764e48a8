/*
 * Shows one child at a time as a card and offers the views of the children in a menu. The slots
 * are made at the start, but the widget in a slot is built when its card opens and destroyed when
 * the user leaves it. Calls of the child go up through this layout to the owner, and calls of the
 * frame's tools go down to the child on show. Choosing a menu entry either switches the view in
 * the header of the shown child or stores the view and changes the card.
 */
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import { leave } from '#kit/leaving/leave';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import type { CardLayout } from '../../toolkit/layouts/cardLayout';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { stateStore } from '../../toolkit/state/stateStore';
import { headerIdOf } from '../../widgets/header/headerId';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';
import type { WidgetOwner } from '../../widgets/owner';
import type { WidgetPanel } from '../../widgets/widget';
import type { ChildSlot } from '../childSlot';
import { registerWidgetLayout } from '../layouts';
import { OneChild, type OneChildLayout } from '../oneChild';
import { passToOwner, passToWidget } from '../passCalls';
import { type SwitchOptions, switchMenu, switchOptions } from './switchMenu';
import './switchMenu.css';

/** Shows one child of a multi-widget, which fills the frame. The user opens the others by a menu. */
export class MultiWidgetSwitch extends Panel implements OneChildLayout {
  declare layout: CardLayout;
  declare childWidgets: ChildWidget[];
  applyParentHeight?: boolean;
  additionalConfig?: object;
  /** The key of the bundle with the names of saved views. */
  declare bundle: string;
  declare showToolIcon: NonNullable<WidgetOwner['showToolIcon']>;
  declare private child: OneChild;

  protected override derive(settings: PanelSettings): object {
    const bundle = VRB.getFWBundleKey();
    return { ...super.derive(settings), header: false, layout: 'card', bundle };
  }

  override initComponent(): void {
    const passes: ChildSlot['passes'] = [
      'setTitle',
      'showToolIcon',
      'setCurrency',
      'showCurrencyInd',
    ];
    // Must exist before createItems, which makes the slots with it. No tabs take up room here, so
    // the strip is 0 and the child gets the full height.
    this.child = new OneChild(this, {
      name: 'SWITCH',
      strip: 0,
      passes,
      error: 'issue in Loading the app',
    });
    passToOwner(this, passes);
    // Looks up the child at each call, so the tools reach the one on show. With none on show the
    // calls return undefined.
    passToWidget(this, () => this.getActiveChild());
    this.addClass('list-view');
    this.items = this.createItems();
    super.initComponent();
  }

  createItems(): Component[] {
    // A child whose slot can't be made is logged and left out, so that the others can still open.
    return this.childWidgets.flatMap((child) => {
      try {
        return [this.child.createSlot(child)];
      } catch (error) {
        LOGGER.error(`Error launching ${child.WIDGET_ID} : ${error}`);
        return [];
      }
    });
  }

  getActiveChild(): WidgetPanel | undefined {
    return this.child.panel;
  }

  tabSelectionHandler(slot: ChildSlot): void {
    this.child.open(slot);
  }

  tabDeSelectionHandler(slot: ChildSlot): void {
    this.child.leave(slot);
  }

  updateHeight(height: number): void {
    this.child.updateHeight(height);
  }

  getMenuOptions(header?: MultiViewHeader): SwitchOptions {
    const shownViewId = header?.getSelectedViewMd()?.VIEW_MD?.VIEW_ID;
    const open = (widgetId: string, viewId: string) => {
      // The shown child is looked up when the entry is chosen, not when the menu is made.
      if (widgetId === this.shownId) header?.switchPreference(viewId);
      else this.switchWiget(widgetId, viewId);
    };
    // The user may keep what they have entered in the child on show.
    return switchOptions(this.childWidgets, this.bundle, shownViewId, (...chosen) =>
      leave(() => open(...chosen), this.element, true),
    );
  }

  getSwitchMenu(header?: MultiViewHeader): object[] {
    return switchMenu(this.getMenuOptions(header), this.shownId);
  }

  /** Opens a view of a child. The view is stored as the last choice, with which the child opens. */
  switchWiget(widgetId: string, viewId: string): void {
    // Comes before the change of card, because the child is built as its slot opens and would
    // otherwise start with the view stored earlier.
    stateStore.set(headerIdOf(widgetId), { _mvhOpt: { sel_vw: viewId } });
    this.layout.showChild(widgetId);
  }

  /**
   * Slots carry the widget's id as their itemId, so this compares directly with the ids in the
   * menu.
   */
  private get shownId(): string | undefined {
    return this.layout.getActiveChild()?.itemId;
  }
}

registerWidgetLayout('SWITCH', MultiWidgetSwitch);
publish('vq.widget.MultiWidgetSwitch', MultiWidgetSwitch);
