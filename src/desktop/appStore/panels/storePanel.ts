import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings, StoreModel, StoreRelay, WorkingPanel } from '../storeTypes';
import './storePanel.css';

/** Is what the five panels of the store have in common. Each is a panel of the toolkit, and draws into itself. */
export class StorePanel extends Panel implements WorkingPanel {
  declare dataModel: StoreModel;
  declare varnel: StoreRelay;

  constructor(settings: PanelSettings) {
    super(settings);
  }

  protected override derive(_settings: PanelSettings): object {
    return { cls: 'vq-store-panel', border: true, autoScroll: true };
  }

  getPanel(): this {
    return this;
  }

  /** Other panels reach this one by its place in the window, and call what they find here. */
  get holder(): this {
    return this;
  }

  /** Is called for a layout that the store doesn't know. */
  dummyMethod(): void {}
}
