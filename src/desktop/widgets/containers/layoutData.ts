import { publish } from '#core/registries/publish';
import type { Component } from '../../toolkit/base/component';

interface Columns {
  /** Is the type name of the container. */
  layoutType?: string;
  leftColumnWidth?: number | string;
  centerColumnWidth?: number | string;
  rightColumnWidth?: number | string;
  leftColumns: Component[];
  rightColumns: Component[];
}

/** Describes a container of widgets to business code, which can build it again from this. */
export class LayoutData {
  constructor(columns: Columns) {
    Object.assign(this, columns);
  }
}

publish('vq.layout.data', LayoutData);
