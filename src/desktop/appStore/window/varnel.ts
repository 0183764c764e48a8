import { publish } from '#core/registries/publish';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings as ToolkitPanelSettings } from '../../toolkit/panel/panelTypes';
import type { DataModel } from '../model/dataModel';
import { AvailableWidgetPanel } from '../panels/availableWidgetPanel';
import { CategoryPanel } from '../panels/categoryPanel';
import { LayoutListPanel } from '../panels/layoutListPanel';
import { PropertyPanel } from '../panels/propertyPanel';
import { SelectedWidgetPanel } from '../panels/selectedWidgetPanel';
import type { LayoutData, PanelName, StoreRelay } from '../storeTypes';

interface VarnelSettings extends ToolkitPanelSettings {
  dataModel: DataModel;
}

/** The server stores this of a workspace. */
interface SaveInfo {
  CHILD_LAYOUTS: LayoutData[];
  WORKSPACE_DISPLAY_NM: string;
  WORKSPACE_LAYOUT: 'STACK';
  /** Only a workspace that is being changed has an id. */
  WORKSPACE_ID?: string;
}

/** A panel's own object, which answers the calls of the others. */
type Holder = Record<string, (given?: unknown[]) => unknown>;

/** The last panel of each column takes the height that the others leave, and no more than this. */
const panels = [
  { Type: PropertyPanel, height: () => 100 },
  { Type: CategoryPanel, height: () => Math.trunc(innerHeight / 2) - 30 },
  { Type: LayoutListPanel, height: () => 250, flex: 1 },
  { Type: AvailableWidgetPanel, height: () => 150 },
  { Type: SelectedWidgetPanel, height: () => innerHeight - 250, flex: 1 },
];

/** Has the five panels of the store, and passes on the calls between them. */
export class Varnel extends Panel implements StoreRelay {
  declare dataModel: DataModel;

  constructor(settings: VarnelSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), layout: 'row', layoutConfig: { align: 'stretch' } };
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

  /** Makes the panel at a position, counted from 1. */
  createItems(position: number): Component {
    const { Type, height, flex } = panels[position - 1] as (typeof panels)[number];
    const settings = { dataModel: this.dataModel, varnel: this, height: height() };
    return Object.assign(new Type(settings).getPanel(), { flex });
  }

  getPropertyPanel(): Component | undefined {
    return this.panelAt(0, 0);
  }

  getCategoryPanel(): Component | undefined {
    return this.panelAt(0, 1);
  }

  getLayoutListPanel(): Component | undefined {
    return this.panelAt(0, 2);
  }

  getAvailableWidgetPanel(): Component | undefined {
    return this.panelAt(1, 0);
  }

  getSelectedWidgetPanel(): Component | undefined {
    return this.panelAt(1, 1);
  }

  communicate(name: PanelName, operation: string, given?: unknown[]): unknown {
    const panel = {
      propertyPanel: this.getPropertyPanel(),
      categoryPanel: this.getCategoryPanel(),
      LayoutListPanel: this.getLayoutListPanel(),
      availableWidgetPanel: this.getAvailableWidgetPanel(),
      selectedWidgetPanel: this.getSelectedWidgetPanel(),
    }[name] as { holder: Holder } | undefined;
    return panel?.holder[operation]?.(given);
  }

  getsaveInfo(): SaveInfo {
    const { dataModel } = this;
    return {
      CHILD_LAYOUTS: [this.communicate('selectedWidgetPanel', 'getLayoutData') as LayoutData],
      WORKSPACE_DISPLAY_NM: this.communicate('propertyPanel', 'getWorkspaceName') as string,
      WORKSPACE_LAYOUT: 'STACK',
      ...(dataModel.isUpdate() && { WORKSPACE_ID: dataModel.getWorkspaceId() }),
    };
  }

  private panelAt(column: number, position: number): Component | undefined {
    return (this.items[column] as Container | undefined)?.items[position];
  }
}

publish('varnel.appstore.Varnel', Varnel);
