import { isObject } from '#core/values/kinds';
import type { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import { ListUtility } from '../lists/listUtility';
import type { ListViewOptions } from '../lists/listViews';
import { TouchView } from './touchView';

/** A view whose drawing the list utility builds, as it does for lists. */
export abstract class UtilityView<Drawing = unknown> extends TouchView {
  declare widgetID: string;
  declare workspaceID?: string;
  /** The view hands calls of business code on to its drawing. */
  declare drawing?: Drawing;

  protected override start(): void {
    this.widgetID = this.widgetId;
    this.workspaceID = this.workspaceId;
    new ListUtility({ listObj: this });
  }
}

type DrawingClass = new (options: ListViewOptions) => FactoryWidget<ListViewOptions>;

/** Returns the class that the list utility builds. Its drawing ends with the view. */
export const startDrawing = (Drawing: DrawingClass) =>
  class {
    constructor(options?: ListViewOptions) {
      if (!isObject(options)) return;
      const view = options.utilityScope.config as unknown as UtilityView;
      const drawing = new Drawing(options);
      view.drawing = drawing;
      view.own(() => drawing.destroy());
    }
  };
