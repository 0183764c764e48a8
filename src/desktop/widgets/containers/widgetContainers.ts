/*
 * Defines the containers with one, two and three columns and makes each available twice: by an
 * xtype for create, and under a vq.layout name through publish. The classes mainly supply fixed
 * values, while the work is done in WidgetColumns. Registration happens on import, so code that
 * uses an xtype has to load this module first.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import { RColumnLayout } from '../../toolkit/layouts/rcolumnLayout';
import type { WidgetContainerSettings } from '../widgetContainer';
import './portalSizing';
import { WidgetColumns } from './widgetColumns';

class StackedWidgets extends WidgetColumns {
  /**
   * The fixed values come after the spread, so they win over those derived from the settings.
   */
  protected override derive(settings: WidgetContainerSettings): object {
    return { ...super.derive(settings), widgetMargin: 10, titlesFrames: false };
  }

  override initComponent(): void {
    // Set before the base class initialises, so that it finds a single column.
    Object.assign(this, { border: false, totalColumns: 1 });
    this.addClass('vq-widgetContainer-stack');
    super.initComponent();
  }

  /** Adds a widget. Business code that rebuilds a layout from its data calls this for each. */
  addItems(item: Item): void {
    this.addItem(item);
  }
}

class TwoColumns extends WidgetColumns {
  protected override derive(settings: WidgetContainerSettings): object {
    return { ...super.derive(settings), widgetMargin: 10, totalColumns: 2 };
  }
}

class ThreeColumns extends WidgetColumns {
  protected override derive(settings: WidgetContainerSettings): object {
    return { ...super.derive(settings), widgetMargin: 10, totalColumns: 3 };
  }
}

registerType('quorvel-stack', StackedWidgets);
registerType('quorvel-twocolumn', TwoColumns);
registerType('quorvel-threecolumn', ThreeColumns);
publish('vq.layout.RColumnLayout', RColumnLayout);
publish('vq.layout.stack', StackedWidgets);
publish('vq.layout.twocolumn', TwoColumns);
publish('vq.layout.threecolumn', ThreeColumns);
