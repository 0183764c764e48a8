import { isObject } from '#core/values/kinds';
import type { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import { ListUtility } from '../lists/listUtility';
import type { ListViewOptions } from '../lists/listViews';
import { TouchView } from './touchView';

/** The base class of views whose drawing is built by the list utility. */
export abstract class UtilityView<Drawing = unknown> extends TouchView {
  declare widgetID: string;
  workspaceID?: string;
  /** The view forwards calls of business code to its drawing. */
  drawing?: Drawing;

  protected override start(): void {
    this.widgetID = this.widgetId;
    this.workspaceID = this.workspaceId;
    new ListUtility({ listObj: this });
  }
}

type DrawingClass = new (options: ListViewOptions) => FactoryWidget<ListViewOptions>;

/** Returns the class that the list utility instantiates. The drawing ends with the view. */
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
