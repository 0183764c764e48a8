import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { Container } from '../../toolkit/base/container';
import '../../toolkit/layouts/borderLayout';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { setWidgetHeight } from '../../widgets/containers/setWidgetHeight';
import type { WidgetPanel } from '../../widgets/widget';
import '../childSlot.css';
import { childName } from '../childNames';
import { createChild } from '../childWidget';
import { type LayoutSettings, type MultiWidgetLayout, registerWidgetLayout } from '../layouts';
import './explorer.css';

/** The numbers by which the metadata gives the position of a child. */
const positions = { start: '1', centre: '2', end: '3', foot: '4' };

/** The height of the bar between the centre and the lower region. */
const splitBar = 5;

/** Shows up to four widgets: one in the centre, one at each side of it, and one below. */
export class MultiWidgetExplorer extends Panel implements MultiWidgetLayout {
  declare childWidgets: ChildWidget[];
  additionalConfig?: object;
  appMVRegistry?: AppMVRegistry;

  constructor(settings: LayoutSettings) {
    super(settings);
  }

  override initComponent(): void {
    Object.assign(this, this.getConfig());
    super.initComponent();
  }

  getConfig(): PanelSettings {
    const lower = this.shareOf(25);
    const listeners = { expand: () => this.expandPanel(), collapse: () => this.collapsePanel() };
    return {
      header: false,
      layout: 'border',
      items: [
        this.createSide(positions.start, 75, {
          region: 'west',
          ...{ width: 175, minWidth: 175, maxWidth: 400 },
        }),
        {
          region: 'center',
          header: false,
          cls: 'vq-child-place',
          layout: 'fit',
          items: this.createItems(positions.centre, 75),
        },
        this.createSide(positions.end, 75, {
          region: 'east',
          ...{ width: 200, minWidth: 200, maxWidth: 200 },
        }),
        this.createSide(positions.foot, 20, {
          region: 'south',
          ...{ height: lower, minHeight: lower, maxHeight: lower },
          listeners,
        }),
      ],
    };
  }

  /** Makes the child at a position, or an empty container if there is none. */
  createItems(position: string, percentage: number): (WidgetPanel | Container)[] {
    const child = this.findChild(position);
    if (!child) return [new Container()];
    return [createChild('EXPLORER', this, child, Math.floor(this.shareOf(percentage))).mv];
  }

  getWidgetId(position: string): string | undefined {
    return this.findChild(position)?.WIDGET_ID;
  }

  /** Says whether a position is free. */
  getAvailability(position: string): boolean {
    return !this.findChild(position);
  }

  expandPanel(): void {
    this.resizeUpper(this.openHeight);
  }

  collapsePanel(): void {
    this.resizeUpper(this.openHeight + Math.floor(this.shareOf(25)) - splitBar);
  }

  /** Does not change the heights of the children. */
  updateHeight(height: number): void {
    this.setHeight(height);
  }

  private get openHeight(): number {
    return Math.floor(this.shareOf(75)) - splitBar;
  }

  private shareOf(percentage: number): number {
    return (this.getHeight() * percentage) / 100;
  }

  /** Returns the child at a position. One without a position is in the centre. */
  private findChild(position: string): ChildWidget | undefined {
    return this.childWidgets.find(
      ({ POSITION }) => String(POSITION || positions.centre) === position,
    );
  }

  /**
   * Returns the settings of a side or of the lower region. Its title is the name of its child, also while it is
   * collapsed.
   */
  private createSide(position: string, percentage: number, settings: PanelSettings): PanelSettings {
    const child = this.findChild(position);
    return {
      ...{ collapsible: true, split: true },
      cls: 'vq-explorer-side vq-child-place',
      layout: 'fit',
      title: child && childName(child),
      hidden: this.getAvailability(position),
      items: this.createItems(position, percentage),
      ...settings,
    };
  }

  /** After an error with one child, the others still get their heights. */
  private resizeUpper(height: number): void {
    for (const region of this.items.slice(0, 3) as Panel[]) {
      const [child] = region.items;
      if (!(child instanceof Panel)) continue;
      try {
        setWidgetHeight(child as WidgetPanel, height);
      } catch (error) {
        LOGGER.error('issue in Updating the app height', error);
      }
    }
  }
}

registerWidgetLayout('EXPLORER', MultiWidgetExplorer);
publish('vq.widget.MultiWidgetExplorer', MultiWidgetExplorer);
