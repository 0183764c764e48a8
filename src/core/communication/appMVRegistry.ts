import { Observable } from '../events/observable';
import { vq } from '../root';
import { isEmpty } from '../values/kinds';

declare global {
  interface VqCore {
    communication: { appMVRegistry: typeof AppMVRegistry; constants: typeof constants };
  }
}

export const constants = { HIERARCHY_DELEMETER: '::' };

export interface WidgetInterface {
  commManager?: AppMVRegistry;
}

/** The registry with which the apps of one widget container find each other. */
export class AppMVRegistry extends Observable {
  declare apiDirectory: Record<string, WidgetInterface | undefined>;

  constructor() {
    super();
    this.apiDirectory = Object.create(null);
  }

  registerWidget(id: string, widget: WidgetInterface): boolean {
    this.apiDirectory[id] = widget;
    try {
      widget.commManager = this;
      return true;
    } catch {
      return false;
    }
  }

  /** After the delimiter, an id may also name parts inside the widget. */
  getWidget(id?: string): WidgetInterface | undefined {
    const [widgetId = ''] = id?.split(constants.HIERARCHY_DELEMETER) ?? [];
    const widget = this.apiDirectory[widgetId];
    return isEmpty(widget) ? undefined : widget;
  }
}

vq.core.communication = { appMVRegistry: AppMVRegistry, constants };
