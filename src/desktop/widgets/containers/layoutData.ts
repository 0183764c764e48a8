import { publish } from '#core/registries/publish';
import type { Component } from '../../toolkit/base/component';

interface Columns {
  /** The type name of the container. */
  layoutType?: string;
  leftColumnWidth?: number | string;
  centerColumnWidth?: number | string;
  rightColumnWidth?: number | string;
  leftColumns: Component[];
  centerColumns: Component[];
  rightColumns: Component[];
}

/** The data of a container of widgets. Business code can build the container again from this. */
export class LayoutData {
  constructor(columns: Columns) {
    Object.assign(this, columns);
  }
}

publish('vq.layout.data', LayoutData);
