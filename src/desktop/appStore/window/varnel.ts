import { publish } from '#core/registries/publish';
import type { Component } from '../../toolkit/base/component';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings as ToolkitPanelSettings } from '../../toolkit/panel/panelTypes';
import type { DataModel } from '../model/dataModel';
import { AvailableWidgetPanel } from '../panels/availableWidgetPanel';
import { CategoryPanel } from '../panels/categoryPanel';
import { LayoutListPanel } from '../panels/layoutListPanel';
import { PropertyPanel } from '../panels/propertyPanel';
import { SelectedWidgetPanel } from '../panels/selectedWidgetPanel';
import type {
  LayoutData,
  PanelName,
  StorePanelSettings,
  StoreRelay,
  WorkingPanel,
} from '../storeTypes';
import './varnel.css';

interface VarnelSettings extends ToolkitPanelSettings {
  dataModel: DataModel;
}

/** The data of a workspace in the format of the server. */
interface SaveInfo {
  CHILD_LAYOUTS: LayoutData[];
  WORKSPACE_DISPLAY_NM: string;
  WORKSPACE_LAYOUT: 'STACK';
  /** Only a stored workspace has an id and a version. */
  WORKSPACE_ID?: string;
  VERSION?: string;
}

type PanelType = new (settings: StorePanelSettings) => WorkingPanel;

/** A panel of the store has a `holder` with the methods for the other panels. Other components have none. */
type Held = Component & { holder?: Record<string, (given?: unknown[]) => unknown> };

/** The panels by column. The last of each column takes the remaining height, and scrolls. */
const panels: { name: PanelName; Type: PanelType; height(): number; flex?: number }[] = [
  { name: 'propertyPanel', Type: PropertyPanel, height: () => 100 },
  { name: 'categoryPanel', Type: CategoryPanel, height: () => Math.trunc(innerHeight / 2) - 30 },
  { name: 'LayoutListPanel', Type: LayoutListPanel, height: () => 250, flex: 1 },
  { name: 'availableWidgetPanel', Type: AvailableWidgetPanel, height: () => 150 },
  {
    name: 'selectedWidgetPanel',
    Type: SelectedWidgetPanel,
    height: () => innerHeight - 250,
    flex: 1,
  },
];

/** Contains the five panels of the store, and passes on the calls between them. */
export class Varnel extends Panel implements StoreRelay {
  declare dataModel: DataModel;

  constructor(settings: VarnelSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      cls: 'vq-store',
      layout: 'row',
      layoutConfig: { align: 'stretch' },
    };
  }

  override initComponent(): void {
    const column = (flex: number, ...positions: number[]) => ({
      layout: 'pile',
      flex,
      items: positions.map((position) => this.createItems(position)),
    });
    Object.assign(this, { items: [column(1, 1, 2, 3), column(3, 4, 5)] });
    super.initComponent();
  }

  /** A request that saves the workspace names the store, and so locks this part of the page. */
  getFormView(): this {
    return this;
  }

  /** Makes the panel with this number, counted from 1. */
  createItems(position: number): Component {
    const { name, Type, height, flex } = panels[position - 1] as (typeof panels)[number];
    const settings = { dataModel: this.dataModel, varnel: this, height: height() };
    return Object.assign(new Type(settings).getPanel(), { itemId: name, flex });
  }

  getPropertyPanel(): Component | undefined {
    return this.panel('propertyPanel');
  }

  getCategoryPanel(): Component | undefined {
    return this.panel('categoryPanel');
  }

  getLayoutListPanel(): Component | undefined {
    return this.panel('LayoutListPanel');
  }

  getAvailableWidgetPanel(): Component | undefined {
    return this.panel('availableWidgetPanel');
  }

  getSelectedWidgetPanel(): Component | undefined {
    return this.panel('selectedWidgetPanel');
  }

  communicate(name: PanelName, operation: string, given?: unknown[]): unknown {
    return this.panel(name)?.holder?.[operation]?.(given);
  }

  getsaveInfo(): SaveInfo {
    const { dataModel } = this;
    return {
      CHILD_LAYOUTS: [this.communicate('selectedWidgetPanel', 'getLayoutData') as LayoutData],
      WORKSPACE_DISPLAY_NM: this.communicate('propertyPanel', 'getWorkspaceName') as string,
      WORKSPACE_LAYOUT: 'STACK',
      ...dataModel.getStoredMarks(),
    };
  }

  private panel(name: PanelName): Held | undefined {
    return this.find('itemId', name)[0] as Held | undefined;
  }
}

publish('varnel.appstore.Varnel', Varnel);
