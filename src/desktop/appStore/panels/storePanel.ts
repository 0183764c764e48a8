import { Panel } from '../../toolkit/panel/panel';
import type { StoreModel, StorePanelSettings, StoreRelay, WorkingPanel } from '../storeTypes';
import './storePanel.css';

/** The base of the five panels in the store. */
export class StorePanel extends Panel implements WorkingPanel {
  declare dataModel: StoreModel;
  declare varnel: StoreRelay;

  constructor(settings: StorePanelSettings) {
    super(settings);
  }

  protected override derive(_settings: StorePanelSettings): object {
    return { cls: 'vq-store-panel', border: true, autoScroll: true };
  }

  getPanel(): this {
    return this;
  }

  /** The window finds this panel's methods here, which the other panels call. */
  get holder(): this {
    return this;
  }

  /** Called for a layout that the store doesn't know. */
  dummyMethod(): void {}
}
